/*
 * Presents one direct conversation in the general shape that the chat views work with. Reading,
 * loading and sending are bound to the id given here, and the state stays in the social store.
 * Nothing is cached: current reads the store at the moment of the call, while useCurrent is a hook
 * and follows it.
 */
import { useShallow } from 'zustand/shallow';
import type { ConversationSource } from '@/chat/conversation/ConversationSource';
import { settledDelivery } from '@/core/messages/assuredDelivery';
import { directDelivery, directHistory } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import type { DirectMessage } from '@/core/wire/social';

/** The messages of a direct conversation. */
export function directSource(id: string): ConversationSource<DirectMessage> {
  const social = useSocialStore.getState;
  // Makes a new object at every call, which is why useCurrent compares it with useShallow; without
  // that, each store change would look like a new state. Messages are undefined until some are
  // loaded.
  const stateIn = ({ dmMessages, dmHistoryComplete }: ReturnType<typeof social>) => ({
    messages: dmMessages[id],
    complete: dmHistoryComplete[id] ?? false,
  });
  return {
    id,
    scope: 'direct',
    current: () => stateIn(social()),
    useCurrent: () => useSocialStore(useShallow(stateIn)),
    loadFirst: () => social().loadDmHistory(id),
    loadOlder: () => social().loadOlderDm(id),
    unread: () => social().openUnread[id] ?? 0,
    history: directHistory(id),
    changeLists: (change) =>
      useSocialStore.setState(({ dmMessages }) => ({ dmMessages: change(dmMessages) })),
    scheduleTarget: { conversationId: id },
    deliver: directDelivery(id),
    notifyTyping: () => social().notifyDmTyping(id),
    // A poll takes the same way as a message, with its first argument standing as the text, but
    // the sender given here calls createDmPoll with the full set of arguments.
    createPoll: (...poll) =>
      directDelivery(id, settledDelivery, () => social().createDmPoll(id, ...poll))(poll[0], null, null),
    pollActions: { vote: social().voteDmPoll, addOption: social().addDmPollOption, end: social().endDmPoll },
    edit: social().editDm,
    remove: (messageId) => social().deleteDm(id, messageId),
    react: social().toggleDmReaction,
    pin: social().pinDm,
    markUnread: (messageId) => social().markDmUnread(id, messageId),
  };
}
