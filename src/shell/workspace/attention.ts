/*
 * Works out what the person has in front of them and passes it on to the notification flags, the
 * chat store and the social store. look() reads the stores together with window focus, page covers
 * and the phone layout, and reduces them to six flat values. follow() runs it at the start and
 * after each change of a source, and reacts only when one of those values differs. Calling the
 * function that startAttention returns ends this.
 */
import { useChatStore } from '@/core/chat/chatStore';
import {
  setDmViewEmbedded,
  setDmViewVisible,
  setForceDesktopNotifications,
  setWatchedPlace,
} from '@/core/notifications/coverFlags';
import { isWindowFocused, onWindowFocusChange } from '@/core/notifications/windowFocus';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { isPageHidden, onPageCovered } from '@/core/ui/hooks/useCoversPage';
import { onMediaChange, PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useCallStore } from '@/voice/callStore';
import { follow } from './follow';
import { selectedChannelId, useWorkspaceStore } from './workspaceStore';

type CallView = Pick<ReturnType<typeof useCallStore.getState>, 'status' | 'minimized' | 'docked'>;
type RoomView = Pick<ReturnType<typeof useRoomStore.getState>, 'room' | 'tabletOpen'>;

/** The call's view fills the window. */
export const isFullCallShown = ({ status, minimized, docked }: CallView) =>
  status === 'active' && !minimized && !docked;

/** No 3D room lies over the workspace. */
const isWorkspaceVisible = ({ room, tabletOpen }: RoomView) => !room || tabletOpen;

/**
 * Gives the selected channel only if the current server's layout lists it as a text channel. A
 * voice channel, or an id the layout does not hold, gives null and so becomes neither the active
 * chat nor the watched place.
 */
function selectedTextChannelId(): string | null {
  const channelId = selectedChannelId();
  const { channels } = serverLayout.get(useServersStore.getState().currentId).value;
  return channels.find(({ id }) => id === channelId)?.type === 'Text' ? channelId : null;
}

/** Tells the stores what the person can see, which decides what counts as read and where news is announced. */
export function startAttention(): () => void {
  // The result stays flat because follow() compares it with shallow: an object built anew inside
  // it would differ on every look and set off the reaction each time.
  function look() {
    const call = useCallStore.getState();
    const callCovers = isFullCallShown(call);
    const { room, tabletOpen } = useRoomStore.getState();
    const visible = isWorkspaceVisible({ room, tabletOpen });
    const { homeShown, homeDetail, navOpen, membersOpen } = useWorkspaceStore.getState();
    const isPhone = matchMedia(PHONE_LAYOUT).matches;
    // On phones, a conversation that was opened beside a call may lie behind Home's list.
    const isHomeRead = homeShown && (homeDetail || !isPhone);
    // Many go elsewhere from a drawer or the settings, and into the room from a Den's door: what came below would be
    // missed.
    const isAtDoor = !!useDenVisitStore.getState().open && !room;
    // The drawers count only on phones; in a wider layout the same flags leave the place watched.
    const isBelow = isPageHidden() || isAtDoor || (isPhone && (navOpen || membersOpen));
    const watched = isWindowFocused() && visible && !callCovers && !isBelow;
    const { activeConvoId } = useSocialStore.getState();
    // The call's chat has to belong to the active conversation, because activeConvoId is what gets
    // marked as seen below.
    const isInCall = callCovers && call.showChat && call.conversationId === activeConvoId;
    const isCallChatShown = isInCall && !isPageHidden();
    // There are two ways to read a conversation: in Home, or in the chat beside a full call.
    // During such a call watched is false because callCovers is true, yet with focus and no page
    // cover the active conversation still counts as read.
    const isRead = (watched && isHomeRead) || (isCallChatShown && isWindowFocused());
    // isDmViewOpen ignores drawers and covers while dmViewVisible heeds them. With the settings
    // open over a conversation in Home, the first stays true, so the view is not left, and the
    // second turns false.
    return {
      isInCall,
      covered: callCovers || !visible,
      isDmViewOpen: isInCall || (isHomeRead && visible),
      dmViewVisible: isCallChatShown || (isHomeRead && visible && !isBelow),
      channelId: watched && !homeShown ? selectedTextChannelId() : null,
      conversationId: isRead ? activeConvoId : null,
    };
  }

  // A source that look() reads has to be in this list, or its change goes unnoticed until another
  // source changes.
  const stop = follow(
    [
      useWorkspaceStore,
      useServersStore,
      serverLayout.useStore,
      useSocialStore,
      useCallStore,
      useRoomStore,
      useDenVisitStore,
      { subscribe: onWindowFocusChange },
      { subscribe: onPageCovered },
      { subscribe: (listener) => onMediaChange(PHONE_LAYOUT, listener) },
    ],
    look,
    ({ isInCall, covered, isDmViewOpen, dmViewVisible, channelId, conversationId }) => {
      setForceDesktopNotifications(covered);
      setDmViewVisible(dmViewVisible);
      setDmViewEmbedded(isInCall);
      // At most one of the two is set: a channel needs homeShown to be false and no full call, a
      // conversation needs Home or a full call.
      setWatchedPlace(channelId ?? conversationId);
      if (!isDmViewOpen) useSocialStore.getState().leaveConvoView();
      // The reaction may have been caused by another value, and then the same channel is not set
      // again.
      if (useChatStore.getState().activeChannelId !== channelId) {
        useChatStore.getState().setActiveChannel(channelId);
      }
      if (conversationId) useSocialStore.getState().markConvoSeen(conversationId);
    },
  );
  return () => {
    // Comes first, so that no later change of a store can overwrite the resets below.
    stop();
    // Nothing is seen, or read, while the workspace is away.
    setForceDesktopNotifications(false);
    setDmViewVisible(false);
    setWatchedPlace(null);
    useChatStore.getState().setActiveChannel(null);
  };
}
