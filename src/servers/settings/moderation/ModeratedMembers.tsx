/*
 * Lists the members other than the owner and the viewer, and lets each be timed out, removed or
 * banned. A timeout is sent as soon as it is chosen, whereas removing and banning first turn the
 * row into a question. The list holds which row asks and what, while each row keeps the progress
 * and error of its own requests. These all go through act, which has the caller refresh its data
 * afterwards.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useAction } from '@/core/ui/hooks/useAction';
import { useMinute } from '@/core/ui/hooks/useMinute';
import { SelectBox } from '@/core/ui/SelectBox';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerMember } from '@/core/wire/servers';
import { PersonRow } from '../members/PersonRow';
import { useFocusBack } from '../useFocusBack';
import { useGradualList } from '../useGradualList';
import { moderationFailure } from './moderationFailure';

/**
 * Marks the entry that only labels the box and sends nothing. It has to differ from every number
 * of minutes, 0 included, because 0 clears a timeout.
 */
const ASK = '';
/** In minutes. The first entry is always the one shown. */
const TIMEOUTS: readonly (readonly [number | typeof ASK, string])[] = [
  [ASK, 'Timeout…'],
  [0, 'Clear timeout'],
  [10, '10 minutes'],
  [60, '1 hour'],
  [1440, '1 day'],
  [10080, '1 week'],
];

interface ModeratedMembersProps {
  serverId: string;
  members: ServerMember[];
  currentUserId: string;
  /** Whose row the page begins at. */
  personId?: string;
  onRemove: (userId: string) => Promise<void>;
  refresh: () => Promise<void>;
}

export function ModeratedMembers(props: ModeratedMembersProps) {
  const { serverId, members, currentUserId, personId, onRemove, refresh } = props;
  // Null while no row asks. A question in another row replaces this one, so two are never open
  // together.
  const [asking, setAsking] = useState<Question | null>(null);
  // The owner and the viewer are filtered out only after this, so there can be fewer rows than the
  // hook has let through.
  const shown = useGradualList(members);
  return (
    <SettingsCard
      title="Members"
      hint="A timeout stops someone posting for a while. A ban removes them and blocks them from rejoining."
    >
      <ul>
        {shown
          .filter(({ id, isOwner }) => !isOwner && id !== currentUserId)
          .map((person) => (
            <Member
              key={person.id}
              serverId={serverId}
              person={person}
              isSought={person.id === personId}
              asks={asking?.id === person.id ? asking.what : undefined}
              setAsking={setAsking}
              onRemove={onRemove}
              refresh={refresh}
            />
          ))}
      </ul>
    </SettingsCard>
  );
}

/** Of one row at a time. */
interface Question {
  id: string;
  what: 'remove' | 'ban';
}

interface MemberProps extends Pick<ModeratedMembersProps, 'serverId' | 'onRemove' | 'refresh'> {
  person: ServerMember;
  isSought: boolean;
  /**
   * Undefined in rows that do not ask. A plain string compares by value, so memo can skip the rows
   * whose question has not changed.
   */
  asks: Question['what'] | undefined;
  setAsking: (question: Question | null) => void;
}

const Member = memo(function Member(props: MemberProps) {
  const { serverId, person, isSought, asks, setAsking, onRemove, refresh } = props;
  const { busy, error, run } = useAction();
  // Both buttons are gone while the row asks. Each has a flag and a ref of its own, so the
  // question about a ban is tied to the Ban button and not to its neighbour.
  const removeButton = useFocusBack(asks === 'remove');
  const banButton = useFocusBack(asks === 'ban');
  const row = useRef<HTMLLIElement>(null);
  const { id, displayName, timeoutUntil } = person;

  // Runs when the row appears or becomes the sought one, not on every render, so a refresh of the
  // members does not pull the page back to it.
  useEffect(() => {
    if (!isSought) return;
    row.current?.scrollIntoView({ block: 'center' });
    // Takes the first button in the row. The scrolling is already done, and preventScroll keeps
    // the focus from moving the page again.
    row.current?.querySelector('button')?.focus({ preventScroll: true });
  }, [isSought]);

  // The one way for a row to send a request. An error passes through the finally block to run and
  // is then shown in the row, worded by moderationFailure.
  const act = (request: () => Promise<void>) =>
    void run(
      async () => {
        try {
          await request();
        } finally {
          // Also after a failure, when the list may no longer match the server. Without an await,
          // busy does not depend on how long the refresh takes.
          void refresh();
        }
      },
      moderationFailure,
      `Moderating ${displayName} did not work`,
    );

  if (asks) {
    return (
      <PersonRow person={person} question={displayName}>
        <Button autoFocus size="s" variant="quiet" onClick={() => setAsking(null)}>
          Cancel
        </Button>
        <Button
          size="s"
          variant="danger"
          onClick={() => {
            // Closes the question before sending, because only the ordinary row shows an error and
            // disables its buttons while busy. That state survives the switch, as both forms are
            // rendered by the same Member.
            setAsking(null);
            act(() => (asks === 'ban' ? api.banMember(serverId, id) : onRemove(id)));
          }}
        >
          {asks === 'ban' ? 'Ban' : 'Remove'} {displayName}
        </Button>
      </PersonRow>
    );
  }
  return (
    <PersonRow
      ref={row}
      person={person}
      isSought={isSought}
      error={error}
      note={timeoutUntil && <TimeLeft until={Date.parse(timeoutUntil)} />}
    >
      <SelectBox
        label={`Timeout ${displayName}`}
        options={TIMEOUTS}
        value={ASK}
        acts
        disabled={busy}
        onChange={(minutes) => minutes !== ASK && act(() => api.timeoutMember(serverId, id, minutes))}
      />
      <Button
        ref={removeButton}
        size="s"
        variant="quiet"
        aria-label={`Remove ${displayName}`}
        disabled={busy}
        onClick={() => setAsking({ id, what: 'remove' })}
      >
        Remove
      </Button>
      <Button
        ref={banButton}
        size="s"
        variant="quiet"
        aria-label={`Ban ${displayName}`}
        disabled={busy}
        onClick={() => setAsking({ id, what: 'ban' })}
      >
        Ban
      </Button>
    </PersonRow>
  );
});

const HOUR_MINUTES = 60;
const DAY_MINUTES = 24 * HOUR_MINUTES;

/** Of a time-out, in the largest unit that still says enough. */
function TimeLeft({ until }: { until: number }) {
  // Called for the renders it causes and not for a value. The clock is read only while rendering,
  // so the time left would otherwise stand still.
  useMinute();
  // Rounded up, so the last 30 seconds still read as 1 min and 0 is reached only when the time is
  // over.
  const minutes = Math.ceil((until - Date.now()) / 60_000);
  // The member may still carry a timeoutUntil that has passed, until the list is loaded again. The
  // tag disappears without waiting for that.
  if (minutes <= 0) return null;
  // Moves to a larger unit only above two of it, and rounds up: 120 minutes stay "120 min", 121
  // become "3 hours", 2880 are "48 hours" and 2881 are "3 days". The text can overstate the time
  // left but never understates it.
  const left =
    minutes > 2 * DAY_MINUTES
      ? `${Math.ceil(minutes / DAY_MINUTES)} days`
      : minutes > 2 * HOUR_MINUTES
        ? `${Math.ceil(minutes / HOUR_MINUTES)} hours`
        : `${minutes} min`;
  return (
    <span className="tag" title={`Until ${formatDayTime(until)}`}>
      Timed out · {left} left
    </span>
  );
}
