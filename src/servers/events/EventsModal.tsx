import { CalendarDays, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { LINE_LOST, probeHub } from '@/core/hub/hub';
import { showOnPage } from '@/core/notifications/pageNotices';
import { confirmRoomSwitch, useRoomStore } from '@/core/rooms/roomStore';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { settleMoved } from '@/core/ui/settleMoved';
import { WindowBody, WindowDialog, WindowHead } from '@/core/ui/window/WindowDialog';
import type { ServerEvent } from '@/core/wire/events';
import { useCallStore } from '@/voice/callStore';
import { isInCallElsewhere } from '@/voice/talksElsewhere';
import { useVoiceStore } from '@/voice/voiceStore';
import { EventCard } from './EventCard';
import { EventDetail } from './EventDetail';
import styles from './EventsModal.module.css';
import { useEventsStore } from './eventsStore';
import { ShareEventDialog } from './ShareEventDialog';
import { StartEventDialog } from './StartEventDialog';
import { EventWizard } from './wizard/EventWizard';

interface EventsModalProps {
  serverId: string;
  /** Its details stand open. */
  eventId?: string;
  voiceChannels: { id: string; name: string }[];
  currentUserId: string;
  canCreate: boolean;
  canManageEvents: boolean;
  onClose: () => void;
  /** `isAgreed` when the person has said already that they leave an open 3D room for it. */
  onGoToChannel: (channelId: string, isAgreed?: boolean) => void;
}

/** What stands over the list; a start is asked for over the detail that it was chosen in. */
interface Above {
  wizard?: { event?: ServerEvent };
  detailId?: string;
  starting?: ServerEvent;
  sharing?: ServerEvent;
}

function isInCall(): boolean {
  const call = useCallStore.getState();
  return call.status === 'active' || isInCallElsewhere(call);
}

/** What a server has planned: the list, and all that can be done with its events. */
export function EventsModal(props: EventsModalProps) {
  const { serverId, voiceChannels, currentUserId, canCreate, canManageEvents, onClose } = props;
  const { events, loading, error: loadError, load, ...store } = useEventsStore();
  const [above, setAbove] = useState<Above>({ detailId: props.eventId });
  const [busyId, setBusyId] = useState<string>();
  const [error, setError] = useState<string | null>(null);
  const createButton = useRef<HTMLButtonElement>(null);
  const isOpen = useIsOpen();

  const canManage = ({ creator }: ServerEvent) => canManageEvents || creator.id === currentUserId;
  const detail = events.find(({ id }) => id === above.detailId);

  /** Tells whether it worked; if not, the window says why. */
  async function act(id: string, task: () => Promise<unknown>, failure: string): Promise<boolean> {
    setBusyId(id);
    setError(null);
    try {
      await task();
      return true;
    } catch (reason) {
      const text = failureText(reason, failure);
      setError(text);
      if (!isOpen()) showOnPage({ title: 'The event was not changed', body: text });
      return false;
    } finally {
      setBusyId(undefined);
    }
  }

  const toggleInterest = ({ id, isInterested }: ServerEvent) =>
    act(id, () => store.toggleInterest(id, !isInterested), 'Could not update interest.');

  async function closeAfter(id: string, task: () => Promise<unknown>, failure: string) {
    // Whoever has gone on to another one meanwhile, or plans a new one, stays there.
    if (await act(id, task, failure)) setAbove((now) => (now.detailId === id ? {} : now));
  }

  function goToChannel(channelId: string, isAgreed?: boolean) {
    props.onGoToChannel(channelId, isAgreed);
    onClose();
  }

  async function start({ id, channelId: plannedId, channelName }: ServerEvent) {
    // Whoever would rather stay in the room they are in must not leave an event to its guests.
    if (plannedId && !(await confirmRoomSwitch(plannedId, channelName ?? 'the event'))) return;
    // Whoever does not get there after all is not taken into its 3D room by joining another day.
    const { autoEnterChannelId, room } = useRoomStore.getState();
    useRoomStore.setState({ autoEnterChannelId: null });
    const begin = async () => {
      const wasInCall = isInCall();
      // Requests may get through while nobody can join a channel: its guests would be there without their host.
      const isThere = !plannedId || useVoiceStore.getState().channelId === plannedId;
      if (!isThere && !(await probeHub())) throw new Error(LINE_LOST);
      const { locationType, channelId } = await store.start(id);
      setAbove({});
      // Whoever has taken a call meanwhile must not be heard in the channel as well.
      if (locationType !== 'Voice' || !channelId || (!wasInCall && isInCall())) return;
      useRoomStore.setState({ autoEnterChannelId });
      goToChannel(channelId, channelId === plannedId);
    };
    if (!plannedId || !room?.leaveFor || room.id === plannedId) return begin();
    // Unsaved changes there are decided on first, below this window. Whoever keeps editing begins nothing.
    let begun: Promise<unknown> | undefined;
    let isAsked = false;
    room.leaveFor(() => {
      begun = isAsked ? act(id, begin, 'Could not start the event.') : begin();
    });
    isAsked = true;
    if (!begun) onClose();
    await begun;
  }

  // The server's order, with what runs now before what is to come.
  const isLive = ({ status }: ServerEvent) => status === 'Active';
  const ordered = [...events.filter(isLive), ...events.filter((event) => !isLive(event))];

  return (
    <WindowDialog
      title="Events"
      mark="ev-overlay"
      widthPx={860}
      initialFocus={createButton}
      onClose={onClose}
    >
      <WindowHead onClose={onClose}>
        <CalendarDays aria-hidden />
        <h2>{events.length ? `${events.length} ${events.length === 1 ? 'Event' : 'Events'}` : 'Events'}</h2>
        {canCreate && (
          <>
            <span className={styles.rule} />
            <Button variant="quiet" size="s" ref={createButton} onClick={() => setAbove({ wizard: {} })}>
              <Plus className="s" aria-hidden />
              Create Event
            </Button>
          </>
        )}
      </WindowHead>
      <WindowBody className={styles.body}>
        {error && <ErrorNote>{error}</ErrorNote>}
        {loadError && (
          <ErrorNote onRetry={() => void load(serverId)} busy={loading}>
            {loadError}
          </ErrorNote>
        )}
        {events.length === 0 &&
          (loading ? (
            <Bones label="Loading events…" faces={false} />
          ) : (
            !loadError && (
              <EmptyState
                art={<CalendarDays className={styles.art} aria-hidden />}
                title="There are no upcoming events."
                text="Schedule an event for any planned activity in your server."
              />
            )
          ))}
        <div ref={settleMoved} className={styles.cards}>
          {ordered.map((event) => (
            <EventCard
              key={event.id}
              event={event}
              canManage={canManage(event)}
              busy={busyId === event.id}
              onOpen={() => setAbove({ detailId: event.id })}
              onShare={() => setAbove({ sharing: event })}
              onInterest={() => void toggleInterest(event)}
              onGoToChannel={goToChannel}
            />
          ))}
        </div>
      </WindowBody>

      {detail && (
        <EventDetail
          event={detail}
          canManage={canManage(detail)}
          busy={busyId === detail.id}
          error={error}
          onClose={() => setAbove({})}
          onInterest={() => void toggleInterest(detail)}
          onEdit={() => setAbove({ wizard: { event: detail } })}
          onCancelEvent={() =>
            void closeAfter(detail.id, () => store.remove(detail.id), 'Could not cancel the event.')
          }
          onStart={() => setAbove({ ...above, starting: detail })}
          onEnd={() => void closeAfter(detail.id, () => store.end(detail.id), 'Could not end the event.')}
        />
      )}
      {above.starting && (
        <StartEventDialog
          // Others may move it to another channel meanwhile, where whoever starts it is heard.
          event={detail ?? above.starting}
          onStart={() => start(detail ?? (above.starting as ServerEvent))}
          onClose={() => setAbove({ ...above, starting: undefined })}
        />
      )}
      {above.sharing && <ShareEventDialog event={above.sharing} onClose={() => setAbove({})} />}
      {above.wizard && (
        <EventWizard
          serverId={serverId}
          event={above.wizard.event}
          voiceChannels={voiceChannels}
          onClose={() => setAbove({})}
          onSaved={(saved) => setAbove(above.wizard?.event ? {} : { sharing: saved })}
        />
      )}
    </WindowDialog>
  );
}
