import type { StoreApi } from 'zustand';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import type { MessageHistory } from '@/core/messages/messageHistory';
import { changeMessage, receiveMessages, removeMessage } from '@/core/messages/messageLists';
import {
  getForceDesktopNotifications,
  isDmViewEmbedded,
  isDmViewVisible,
} from '@/core/notifications/coverFlags';
import { notify } from '@/core/notifications/notify';
import { previewText } from '@/core/notifications/previewText';
import { isWindowFocused } from '@/core/notifications/windowFocus';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { createBurst } from '@/core/state/burst';
import { createKeyedTimers } from '@/core/state/keyedTimers';
import { withEntry } from '@/core/state/records';
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { NavigationTarget } from '@/core/wire/navigation';
import type { DirectMessage } from '@/core/wire/social';
import { displayNameOr } from './displayNameOr';
import type { SocialStore } from './socialStore';

const TYPING_SHOWN_MS = 4000;

/** Whether the person is looking at the open conversation. */
export function isDmViewSeen(): boolean {
  const isCovered = getForceDesktopNotifications() && !isDmViewEmbedded();
  return isDmViewVisible() && isWindowFocused() && !isCovered;
}

const dmTarget = (conversationId: string): NavigationTarget => ({ type: 'dm', conversationId });

/** Merges what the hub pushes about friends and conversations, and announces it. */
export function attachSocialEvents(store: StoreApi<SocialStore>, history: MessageHistory): void {
  const hub = getHubConnection();
  const { getState: get, setState: set } = store;
  const arrivals = createBurst<DirectMessage>((messages) => receive(store, history, messages));
  const typingTimer = createKeyedTimers(TYPING_SHOWN_MS);

  const change = (conversationId: string, messageId: number, changes: Partial<DirectMessage>) => {
    arrivals.flush();
    history.changedLive(messageId);
    set((state) => {
      const list = state.dmMessages[conversationId];
      return list
        ? {
            dmMessages: withEntry(state.dmMessages, conversationId, changeMessage(list, messageId, changes)),
          }
        : state;
    });
  };

  hub.on('FriendsChanged', () => void get().load());
  hub.on('FriendRequestReceived', ({ displayName }) =>
    notify({
      title: 'Friend request',
      body: `${displayName} sent you a friend request.`,
      kind: 'notify',
      target: { type: 'friend-request' },
    }),
  );

  hub.on('DirectMessageReceived', arrivals.add);
  hub.on('DirectMessageEdited', (message) => change(message.conversationId, message.id, message));
  hub.on('DirectMessageDeleted', ({ conversationId, messageId }) => {
    arrivals.flush();
    history.changedLive(messageId, 'deleted');
    set((state) => {
      const list = state.dmMessages[conversationId];
      return list
        ? { dmMessages: withEntry(state.dmMessages, conversationId, removeMessage(list, messageId)) }
        : state;
    });
  });
  hub.on('DirectReactionsUpdated', ({ conversationId, messageId, reactions }) =>
    change(conversationId, messageId, { reactions }),
  );
  hub.on('DirectPollUpdated', ({ conversationId, messageId, poll }) =>
    change(conversationId, messageId, { poll }),
  );
  hub.on('DirectPinChanged', ({ conversationId, messageId, isPinned }) => {
    change(conversationId, messageId, { isPinned });
    if (get().dmPinned[conversationId]) void get().loadDmPins(conversationId);
  });

  const setTyping = (conversationId: string, isTyping: boolean) =>
    set((state) => ({ dmTyping: withEntry(state.dmTyping, conversationId, isTyping) }));
  hub.on('DirectTyping', ({ conversationId }) => {
    setTyping(conversationId, true);
    typingTimer(conversationId, () => setTyping(conversationId, false));
  });

  hub.on('DirectMessageReactionNotification', ({ conversationId, reactorName, emoji, preview }) => {
    const isSeen = conversationId === get().activeConvoId && isDmViewSeen();
    if (!useAuthStore.getState().user || !useSettingsStore.getState().reactionNotifications || isSeen) return;
    notify({
      title: `${reactorName} reacted ${emoji}`,
      body: preview || 'Reacted to your message',
      kind: 'notify',
      target: dmTarget(conversationId),
    });
  });
  hub.on('ConversationUpdated', ({ conversationId, backgroundUrl }) =>
    get().setBackgroundLocal(conversationId, backgroundUrl),
  );

  hub.onreconnecting(history.interrupted);
  hub.onclose(history.interrupted);
}

function receive(store: StoreApi<SocialStore>, history: MessageHistory, arrived: DirectMessage[]): void {
  for (const { id } of arrived) history.changedLive(id);
  store.setState((state) => {
    const { lists, complete } = receiveMessages(
      { lists: state.dmMessages, complete: state.dmHistoryComplete },
      arrived,
      (message) => message.conversationId,
      state.activeConvoId,
    );
    return { dmMessages: lists, dmHistoryComplete: complete };
  });

  const myId = useAuthStore.getState().user?.id;
  for (const { conversationId, authorId } of arrived) {
    if (authorId === myId || !store.getState().dmTyping[conversationId]) continue;
    store.setState(({ dmTyping }) => ({ dmTyping: withEntry(dmTyping, conversationId, false) }));
  }
  for (const message of arrived) if (message.authorId !== myId) draw(store, message);
  // The previews and the order follow the messages.
  void store.getState().loadConversations();
}

/** Draws the person's attention to a message of somebody else, unless they see it anyway. */
function draw(store: StoreApi<SocialStore>, message: DirectMessage): void {
  const { conversationId } = message;
  const { activeConvoId, keptUnreadId, conversations, markRead } = store.getState();
  const isActive = conversationId === activeConvoId;
  const isKeptUnread = conversationId === keptUnreadId;
  if (isActive && isDmViewSeen()) {
    if (isKeptUnread) countUnread(store, conversationId);
    else markRead(conversationId);
    return;
  }
  if (useSettingsStore.getState().mutedChannels.includes(conversationId)) return;

  // A buzz makes itself felt elsewhere.
  if (message.attachmentType !== BUZZ_TYPE && !message.systemType) {
    const other = conversations.find(({ id }) => id === conversationId)?.user;
    const name = displayNameOr('New message', other?.displayName);
    notify({
      title: name,
      body: previewText(message.content, !!message.attachmentUrl),
      kind: 'message',
      target: dmTarget(conversationId),
      groupKey: `dm:${conversationId}`,
      groupLabel: name,
    });
  }
  if (!isActive || !isDmViewVisible() || isKeptUnread) countUnread(store, conversationId);
}

function countUnread(store: StoreApi<SocialStore>, conversationId: string): void {
  store.setState(({ unread }) => ({
    unread: withEntry(unread, conversationId, (unread[conversationId] ?? 0) + 1),
  }));
}
