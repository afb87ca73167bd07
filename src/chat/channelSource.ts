/*
 * Presents one channel of the shared chat store as a conversation source. What is shown is read
 * through `stateIn`, while actions call the store's methods by way of `unlessRefused`, which turns
 * a refusal told only by an event into a rejection. Actions whose outcome matters to the caller
 * pass that rejection on; the ones run through `quietly` drop it.
 */
import { useShallow } from 'zustand/shallow';
import { type ChatStore, useChatStore } from '@/core/chat/chatStore';
import { settledDelivery } from '@/core/messages/assuredDelivery';
import type { ChatMessage } from '@/core/wire/messages';
import { channelDelivery, channelHistory, unlessRefused } from './channelDelivery';
import type { ConversationSource } from './conversation/ConversationSource';

function unreadWhenOpened(channelId: string): number {
  // For the active channel the count kept at its opening holds: with 3 in `unreadAtOpening` and 0
  // in `unread` the result is 3. A channel without an entry counts as 0.
  const { activeChannelId, unread, unreadAtOpening } = useChatStore.getState();
  return (activeChannelId === channelId ? unreadAtOpening[channelId] : unread[channelId]) ?? 0;
}

/** The messages of a channel. */
export function channelSource(id: string): ConversationSource<ChatMessage> {
  const chat = useChatStore.getState;
  const stateIn = ({ messages, historyComplete, sendNotice }: ChatStore) => ({
    messages: messages[id],
    complete: historyComplete[id] ?? false,
    notice: sendNotice?.channelId === id ? sendNotice.text : null,
  });
  /** For what nobody waits for. Its refusal must not be taken for that of a message sent right after it. */
  const quietly = (act: () => Promise<void>) => unlessRefused(id, act).catch(() => undefined);
  return {
    id,
    scope: 'channel',
    current: () => stateIn(chat()),
    // `stateIn` builds a new object at each call, so a plain selector would see a change every
    // time. The shallow comparison looks at `messages`, `complete` and `notice` one by one; a
    // notice for another channel reads as `null` and wakes nobody here.
    useCurrent: () => useChatStore(useShallow(stateIn)),
    loadFirst: () => chat().loadHistory(id),
    loadOlder: () => chat().loadOlder(id),
    unread: () => unreadWhenOpened(id),
    history: channelHistory(id),
    changeLists: (change) => useChatStore.setState(({ messages }) => ({ messages: change(messages) })),
    scheduleTarget: { channelId: id },
    deliver: channelDelivery(id),
    notifyTyping: () => chat().notifyTyping(id),
    // The delivery expects a message, so the poll's first argument serves as its text. The
    // function that posts ignores that message and creates the poll from all the arguments.
    createPoll: (...poll) =>
      channelDelivery(id, settledDelivery, () => chat().createPoll(id, ...poll))(poll[0], null, null),
    pollActions: {
      // Even a dropped refusal has to pass through `unlessRefused`: without its own entry among
      // the calls under way, its notice would be put down to the next call of this channel.
      vote: (...choice) => quietly(() => chat().votePoll(...choice)),
      addOption: (...option) => unlessRefused(id, () => chat().addPollOption(...option)),
      end: (pollId) => quietly(() => chat().endPoll(pollId)),
      edit: (...poll) => unlessRefused(id, () => chat().editPoll(...poll)),
    },
    edit: (messageId, content) => unlessRefused(id, () => chat().edit(messageId, content)),
    remove: (messageId) => unlessRefused(id, () => chat().remove(id, messageId)),
    react: (messageId, emoji, mine) =>
      unlessRefused(id, () =>
        mine ? chat().removeReaction(messageId, emoji) : chat().addReaction(messageId, emoji),
      ),
    pin: (messageId, pinned) => quietly(() => chat().pin(messageId, pinned)),
  };
}
