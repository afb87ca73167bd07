/*
 * Keeps one number, news, in the room store: the badge count plus invitations, buzzes, calls and
 * requests to enter.
 */
import { useChatStore } from '@/core/chat/chatStore';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { useBuzzStore } from '@/social/buzzStore';
import { ringOf } from '@/voice/callState';
import { useCallStore } from '@/voice/callStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { follow } from './follow';
import { badgeCount } from './unread';

/** Counts for people in a 3D room what waits for them outside. */
export function startTabletNews(): () => void {
  // The list names the stores that the count reads, including those behind badgeCount. Whatever is
  // incoming adds 1 each: a badge of 3, a ringing call and 2 entry requests make 6.
  return follow(
    [
      useChatStore,
      useSocialStore,
      useSettingsStore,
      useVoiceInviteStore,
      useBuzzStore,
      useCallStore,
      useRoomStore,
    ],
    () =>
      badgeCount() +
      Number(!!useVoiceInviteStore.getState().incoming) +
      Number(!!useBuzzStore.getState().incoming) +
      Number(!!ringOf(useCallStore.getState())?.isIncoming) +
      useRoomStore.getState().entryRequestCount,
    (news) => useRoomStore.setState({ news }),
  );
}
