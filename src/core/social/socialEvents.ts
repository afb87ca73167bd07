/*
 * Connects the hub's events to the social store. What concerns messages, counts, typing and
 * reactions goes to the message core under its conversation id, while changes of a conversation
 * itself go to the store's burst. Friend events reload the lists or show a notification.
 */
import type { StoreApi } from 'zustand';
import { getHubConnection } from '@/core/hub/hub';
import { plainWords } from '@/core/messages/marks';
import type { MessageCore } from '@/core/messages/messageCore';
import { notify } from '@/core/notifications/notify';
import type { DirectMessage } from '@/core/wire/social';
import { dmTarget } from './directAttention';
import type { SocialStore } from './socialStore';

/** What the hub pushes about friends and conversations. */
export function attachSocialEvents(store: StoreApi<SocialStore>, core: MessageCore<DirectMessage>): void {
  const hub = getHubConnection();
  const { getState: get } = store;

  // The event is used as a bare signal, so everything is fetched anew. `load` catches its
  // failures, so its promise may be dropped.
  hub.on('FriendsChanged', () => void get().load());
  hub.on('FriendRequestReceived', ({ displayName }) =>
    notify({
      title: 'Friend request',
      body: `${displayName} sent you a friend request.`,
      kind: 'notify',
      target: { type: 'friend-request' },
    }),
  );

  hub.on('DirectMessageReceived', core.arrived);
  // The whole message serves as the change; reactions and polls below pass on one field alone.
  hub.on('DirectMessageEdited', (message) => core.changed(message.conversationId, message.id, message));
  hub.on('DirectMessageDeleted', ({ conversationId, messageId }) => core.deleted(conversationId, messageId));
  hub.on('DirectReactionsUpdated', ({ conversationId, messageId, reactions }) =>
    core.changed(conversationId, messageId, { reactions }),
  );
  hub.on('DirectPollUpdated', ({ conversationId, messageId, poll }) =>
    core.changed(conversationId, messageId, { poll }),
  );
  hub.on('DirectPinChanged', ({ conversationId, messageId, isPinned }) =>
    core.pinChanged(conversationId, messageId, isPinned),
  );
  // The user id stays empty because the store's `setTyping` keeps one flag per conversation and
  // ignores it.
  hub.on('DirectTyping', ({ conversationId }) => core.typed(conversationId, ''));
  hub.on('DirectUnreadChanged', ({ conversationId, count }) => core.unreadChanged(conversationId, count));
  hub.on('DirectMessageReactionNotification', ({ conversationId, reactorName, emoji, preview }) =>
    core.reacted(conversationId, {
      title: `${reactorName} reacted ${emoji}`,
      body: preview ? plainWords(preview) : 'Reacted to your message',
      kind: 'notify',
      target: dmTarget(conversationId),
    }),
  );
  // Taken from the store once, so an action replaced later would not be called here.
  hub.on('ConversationUpdated', get().updateConversation);

  // SignalR reports a loss it tries to mend here, and a final one through `onclose`.
  hub.onreconnecting(core.history.interrupted);
  hub.onclose(core.history.interrupted);
}
