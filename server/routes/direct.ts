/** Direct conversations. Their messages follow the rules of chat.ts. */
import { byNewestMessage } from '@/core/messages/byNewestMessage';
import { HISTORY_PAGE_SIZE } from '@/core/wire/messages';
import { areFriends, conversationFor, findConversation, openConversation, shareServer } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { conversationView, directMessage } from '../views';

/**
 * Lists, opens and reads the conversations between two people, and keeps their background and read
 * marks. Routes that name a conversation first resolve it for the calling user, through
 * conversationFor or chat.place, and then work with the id or record that comes back. Read marks
 * are handed on to chat, with true as the sign for a direct place.
 */
export function directRoutes({ handle, world, chat }: Area): void {
  handle('conversations', ({ user }) =>
    [...world.conversations.values()]
      .filter(({ userIds }) => userIds.includes(user.id))
      .flatMap((record) => conversationView(world, record, user.id) ?? [])
      .sort(byNewestMessage),
  );

  handle('openDm', ({ user, body }) => {
    const other = world.users.get(body.userId);
    if (!other) throw notFound('That person');
    if (other.id === user.id) throw badRequest('You can’t write to yourself.');
    // One of the three is enough, so two people who have a conversation can reopen it after their
    // friendship or last common server is gone.
    const isKnown =
      findConversation(world, user.id, other.id) ||
      areFriends(world, user.id, other.id) ||
      shareServer(world, user.id, other.id);
    if (!isKnown) throw forbidden('You can write to friends and to people of your servers.');
    const view = conversationView(world, openConversation(world, user.id, other.id), user.id);
    if (!view) throw notFound('That person');
    return view;
  });

  handle('dmHistory', ({ user, params, query }) => {
    const { id } = conversationFor(world, user, params.conversationId);
    const page = world.messages.page(id, query.before, HISTORY_PAGE_SIZE);
    return page.map((entry) => directMessage(world, entry));
  });

  handle('dmPins', ({ user, params }) => {
    const { id } = conversationFor(world, user, params.conversationId);
    const pinned = world.messages.in(id).filter((entry) => entry.isPinned);
    // The filter made a new array, so reversing it in place leaves the stored order alone.
    return pinned.reverse().map((entry) => directMessage(world, entry));
  });

  handle('setDmBackground', ({ user, params, body }) => {
    const conversation = conversationFor(world, user, params.conversationId);
    conversation.backgroundUrl = body.url;
    // Told after the record has changed, since the conversation itself is passed along.
    chat.tellState({ direct: true, id: conversation.id, conversation });
    return { backgroundUrl: conversation.backgroundUrl };
  });

  handle('markDirectRead', ({ user, params, body }) => {
    chat.read(user, chat.place(user, true, params.conversationId), body.messageId);
  });

  handle('markDirectUnread', ({ user, params, body }) => {
    chat.unread(user, chat.place(user, true, params.conversationId), body.messageId);
  });
}
