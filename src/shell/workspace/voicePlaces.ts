import { enterConversation, isFocusTaken } from '@/chat/composer/enterConversation';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { onPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverLayout } from '@/core/servers/serverLists';
import { ownPermissions } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { isSecondClick } from '@/core/ui/secondPress';
import { onWriting } from '@/core/ui/writesDuring';
import type { ServerEvent } from '@/core/wire/events';
import { hasPermission, Permission } from '@/core/wire/permissions';
import type { OwnGame } from '@/core/wire/rooms';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useEventsStore } from '@/servers/events/eventsStore';
import { useCallStore } from '@/voice/callStore';
import { joinChannel } from '@/voice/joinChannel';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { follow } from './follow';
import { dockFullCall } from './navigation';
import { closeOverlay, openOverlay, useOverlaysStore } from './overlaysStore';
import {
  closeDrawers,
  firstTextChannel,
  openChannel,
  selectChannel,
  selectedChannelId,
  useWorkspaceStore,
} from './workspaceStore';

const currentId = () => useServersStore.getState().currentId;
const channels = () => serverLayout.get(currentId()).value.channels;

let leftVoiceAt = Number.NEGATIVE_INFINITY;
// The buttons that leave a call, or end a ring, lie in the same place.
useCallStore.subscribe(({ status }, before) => {
  if (before.status !== 'idle' && status === 'idle') leftVoiceAt = performance.now();
});

/** Opens a channel of the current server that the person picked: whoever picks a voice channel is in it. */
export function pickChannel(channelId: string, isAgreed?: boolean): void {
  // Once "Disconnect" has gone, a channel lies in its place.
  if (isSecondClick(leftVoiceAt)) return;
  // The events window opens over a call, too, and leads here.
  dockFullCall();
  openChannel(channelId);
  enterConversation();
  const channel = channels().find(({ id }) => id === channelId);
  if (channel?.type !== 'Voice') return;
  joinChannel(channel, isAgreed);
  // Its view takes the keyboard as it opens. One that was open already would leave it to the pressed row.
  requestAnimationFrame(() => {
    if (!isFocusTaken())
      document.querySelector<HTMLElement>('[data-voice-view]')?.focus({ preventScroll: true });
  });
}

/** Opens a channel known by its id alone, which may belong to another server than the current one. */
export function openChannelAnywhere(channelId: string): void {
  const voice = useVoiceStore.getState();
  const isOwn = voice.channelId === channelId;
  // A Den belongs to no server: its room is all there is to see, behind the tablet.
  if (isOwn && !voice.serverId) useRoomStore.getState().closeTablet();
  else openChannel(channelId, isOwn ? voice.serverId : useChatStore.getState().channelServer[channelId]);
}

/** Moves on from a voice channel that the person has left. */
export function afterLeavingVoice(): void {
  leftVoiceAt = performance.now();
  const selected = selectedChannelId();
  const channel = channels().find(({ id }) => id === selected);
  if (selected && channel?.type !== 'Voice') return;
  // From Home, nothing is to be seen of it.
  if (!useWorkspaceStore.getState().homeShown) selectChannel(firstTextChannel(channels())?.id ?? null);
  closeDrawers();
}

function leaveVoice(): void {
  void useVoiceStore.getState().leave();
  afterLeavingVoice();
}

/** Leaves voice, after offering to end the live event there to those who may. */
export function requestLeaveVoice(): void {
  const event = liveEventToEnd();
  if (event) openOverlay('leaveEvent', { event });
  else leaveVoice();
}

/** The events of the server in which the person talks, as they were when they went on to look at another one. */
let eventsLeft: ServerEvent[] = [];
useEventsStore.subscribe(({ serverId }, before) => {
  if (serverId !== before.serverId && before.serverId === useVoiceStore.getState().serverId)
    eventsLeft = before.events;
});

function liveEventToEnd(): ServerEvent | undefined {
  const { channelId, serverId } = useVoiceStore.getState();
  const open = useEventsStore.getState();
  const events = serverId && serverId !== open.serverId ? eventsLeft : open.events;
  const userId = useAuthStore.getState().user?.id;
  if (!channelId || !userId) return undefined;
  const live = events.filter((event) => event.status === 'Active' && event.channelId === channelId);
  // One that nobody has ended may still run beside it.
  const own = live.findLast(({ creator }) => creator.id === userId);
  return own ?? (hasPermission(ownPermissions(serverId), Permission.ManageEvents) ? live.at(-1) : undefined);
}

export function leaveEventRunning(): void {
  closeOverlay('leaveEvent');
  leaveVoice();
}

/** Leaves in any case. Rejects when the event could not be ended: the dialog then stays to say so. */
export async function endEventAndLeave(): Promise<void> {
  const asked = useOverlaysStore.getState().leaveEvent?.event;
  const { events, end } = useEventsStore.getState();
  // Somebody else may have ended it since the question was asked.
  const isLive = events.some(({ id, status }) => id === asked?.id && status === 'Active');
  // Whoever leaves is heard no longer, however late the answer comes.
  leaveVoice();
  if (asked && eventsLeft.includes(asked)) {
    // The open server's list neither says what has become of it since, nor has a place for it.
    if ((await api.getEvent(asked.id)).status === 'Active') await api.endEvent(asked.id);
  } else if (asked && isLive) await end(asked.id);
  closeOverlay('leaveEvent');
}

/**
 * A new name or theme of the channel reaches the people in it, whichever server they look at: else they would sit in
 * different rooms together.
 */
function followOwnChannel(): () => void {
  let stopWatching = () => {};
  const stopServer = follow(
    [useVoiceStore],
    () => useVoiceStore.getState().serverId,
    (serverId) => {
      stopWatching();
      stopWatching = serverId ? serverLayout.watch(serverId) : () => {};
    },
  );
  const stopChannel = follow(
    [useVoiceStore, serverLayout.useStore],
    () => {
      const { channelId, serverId } = useVoiceStore.getState();
      return serverLayout.get(serverId).value.channels.find(({ id }) => id === channelId);
    },
    (channel) => {
      if (channel) useVoiceStore.setState({ channelName: channel.name, roomTheme: channel.roomTheme });
    },
  );
  return () => {
    stopChannel();
    stopServer();
    stopWatching();
  };
}

/** Goes through the channel's voice into its room, or to the Den's door. */
function returnToGame({ roomId, name, serverId }: OwnGame): void {
  if (!serverId) return void useDenVisitStore.getState().visit(roomId, name);
  useRoomStore.setState({ autoEnterChannelId: roomId });
  useVoiceInviteStore.getState().go(serverId, roomId);
}

/** Follows the person's way through voice channels. */
export function startVoicePlaces(): () => void {
  const stores = [useVoiceStore, useServersStore, serverLayout.useStore, useVoiceInviteStore];
  const stopFollowing = followOwnChannel();
  const stopReturning = onPageEvent('velmora:return-to-game', returnToGame);
  /** The way into a channel on which the person has written last. */
  let writtenDuring: unknown;
  const stopHearing = onWriting(() => {
    writtenDuring = useVoiceInviteStore.getState().pendingJoin;
  });
  const stopJoin = follow(
    stores,
    () => {
      const { channelId, serverId } = useVoiceStore.getState();
      const { pendingJoin } = useVoiceInviteStore.getState();
      return [pendingJoin, channelId, serverId, channels(), currentId()] as const;
    },
    ([pending, channelId, serverId, known, openId]) => {
      if (!pending) return;
      const isThere = channelId === pending.channelId && serverId === pending.serverId;
      // Whoever has gone elsewhere meanwhile must not be heard in it when they are back one day.
      if (openId !== pending.serverId || (pending.activeOnly && !isThere)) {
        useVoiceInviteStore.getState().clearPending();
        return;
      }
      const channel = known.find(({ id }) => id === pending.channelId);
      if (!channel) return;
      useRoomStore.getState().openTablet();
      dockFullCall();
      // Whoever wrote on until it was known would start their camera there with the next "v".
      if (writtenDuring === pending) useVoiceInviteStore.setState({ invitedTo: channel.id });
      openChannel(channel.id);
      useVoiceInviteStore.getState().clearPending();
      if (!pending.activeOnly) joinChannel(channel);
    },
  );
  // The same for Home, which belongs to no server.
  const stopTurning = follow(
    [useWorkspaceStore, useSocialStore],
    () => {
      const { homeShown, homeSection } = useWorkspaceStore.getState();
      return [homeShown, homeSection, useSocialStore.getState().activeConvoId] as const;
    },
    ([homeShown]) => homeShown && useVoiceInviteStore.getState().clearPending(),
  );
  // Whoever has taken a call meanwhile must not be heard in the channel as well.
  const stopCalls = onPageEvent('velmora:talk-begins', (talk) => {
    if (talk === 'call') useVoiceInviteStore.getState().clearPending();
  });
  return () => {
    stopHearing();
    stopCalls();
    stopTurning();
    stopFollowing();
    stopReturning();
    stopJoin();
  };
}
