/** Reading and writing messages, in channels and (for the hub methods) in direct conversations alike. */
import { setImmediate as nextTurn } from 'node:timers/promises';
import { messageWords } from '@/core/messages/messageWords';
import { oneOf } from '@/core/wire/input/fields';
import { type ChatMessage, HISTORY_PAGE_SIZE } from '@/core/wire/messages';
import { Permission } from '@/core/wire/permissions';
import { channelFor, channelsOf, may, serverFor } from '../access';
import type { Area, Call, HubCaller } from '../area';
import type { Draft } from '../chat';
import { admit } from '../door';
import { FairQueue } from '../fairQueue';
import { Pauses } from '../pauses';
import { forbidden, notFound, Refusal, TOO_QUICK } from '../refusal';
import { searchWords } from '../searchWords';
import type { UserRecord } from '../state';
import { chatMessage } from '../views';

/**
 * Reads, searches and changes messages, with routes for history, pins, threads and receipts, and
 * hub methods for what happens live. Places are resolved for the calling user before their
 * messages are read or written, through channelFor or chat.place. The writing itself is left to
 * chat, and a loop registers the same methods once for channels and once for direct conversations.
 * Searches alone are held back, by a limit for each user and a queue.
 */
const MAX_RESULTS = 100;
/** Every search looks through all that was ever written on a server. */
const SEARCHING = { atOnce: 10, everyMs: 1000 };

const receiptScope = oneOf('Scope', ['channel', 'direct']);

export function messageRoutes({ handle, method, world, hub, chat }: Area): void {
  const pauses = new Pauses();
  const searches = new FairQueue(TOO_QUICK);

  handle('history', ({ user, params, query }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    const page = world.messages.page(id, query.before, HISTORY_PAGE_SIZE);
    return page.map((entry) => chatMessage(world, entry));
  });

  handle('channelPins', ({ user, params }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    // The filter gives a new array, so the reversal below does not touch the stored messages.
    const pinned = world.messages.in(id).filter((entry) => entry.isPinned);
    return pinned.reverse().map((entry) => chatMessage(world, entry));
  });

  handle('thread', ({ user, params }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    const rootId = Number(params.messageId);
    // The root has to be in the channel that was just checked. An id that is no number finds
    // nothing and ends here as well.
    if (world.messages.get(rootId)?.placeId !== id) throw notFound('That message');
    // Only the root and direct replies to it; a reply to a reply is left out.
    const thread = world.messages.in(id).filter((entry) => entry.id === rootId || entry.replyToId === rootId);
    return thread.map((entry) => chatMessage(world, entry));
  });

  handle('markChannelRead', ({ user, params, body }) => {
    chat.read(user, chat.place(user, false, params.channelId), body.messageId);
  });

  handle('searchMessages', (call) => {
    // A result above zero means that this user has to wait, and the search is refused before it
    // takes a place in the queue.
    if (pauses.take(call.user.id, SEARCHING) > 0) {
      throw new Refusal(429, TOO_QUICK);
    }
    // Queued under the user's id, so the queue can tell whose search is whose.
    return searches.run(call.user.id, async () => {
      // Between two searches, the messages have their turn.
      await nextTurn();
      return search(call);
    });
  });

  function search({ user, params, query }: Call<'searchMessages'>): ChatMessage[] {
    const { id: serverId } = serverFor(world, user, params.serverId, Permission.ReadMessageHistory);
    // Reading the history is not enough: the user also needs the right to see channels.
    if (!may(world, user.id, serverId, Permission.ViewChannels)) throw forbidden();
    const isWanted = searchWords(query.q ?? '');
    const from = (query.from ?? '').toLowerCase().replace(/^@/, '');
    const { channelId } = query;
    const isFrom = (authorId: string) => {
      const author = world.users.get(authorId);
      return [author?.userName, author?.displayName].some((name) => name?.toLowerCase().includes(from));
    };
    // Starts from this server's own channels, so a channelId from another server finds nothing.
    // The newest matches come first and are cut to the limit only after sorting.
    return channelsOf(world, serverId)
      .filter(({ id }) => !channelId || id === channelId)
      .flatMap(({ id }) => world.messages.in(id))
      .filter(
        (entry) =>
          !entry.systemType &&
          isWanted(`${entry.content}\n${entry.attachment?.name ?? ''}`) &&
          (!from || isFrom(entry.authorId)) &&
          (query.hasAttachment !== 'true' || entry.attachment !== null),
      )
      .sort((a, b) => b.id - a.id)
      .slice(0, MAX_RESULTS)
      .map((entry) => chatMessage(world, entry));
  }

  const receiptPlace = ({ user, params }: Call<'getReceipts' | 'recordReceipts'>) => {
    // The scope comes from the address as text, so it must be one of the two known words before it
    // picks the kind of place.
    const scope = admit(receiptScope, params.scope);
    return chat.place(user, scope === 'direct', params.scopeId);
  };
  // Unknown ids and those of messages elsewhere drop out silently, so a caller reaches receipts
  // only in the place that was checked.
  const entriesIn = (id: string, messageIds: number[]) =>
    messageIds
      .flatMap((messageId) => world.messages.get(messageId) ?? [])
      .filter((entry) => entry.placeId === id);

  handle('getReceipts', (call) =>
    entriesIn(receiptPlace(call).id, call.body.messageIds).flatMap((entry) =>
      entry.seenBy.map((userId) => ({
        messageId: entry.id,
        userId,
        displayName: world.users.get(userId)?.displayName ?? 'Former member',
      })),
    ),
  );

  handle('recordReceipts', (call) => {
    for (const entry of entriesIn(receiptPlace(call).id, call.body.messageIds)) {
      // Authors leave no receipt on their own messages, and a repeated call adds no second one.
      if (entry.authorId !== call.user.id && !entry.seenBy.includes(call.user.id))
        entry.seenBy.push(call.user.id);
    }
  });

  method('JoinChannel', ({ user, connection }, channelId) => {
    // The channel is looked up for this user before the connection joins, because members of the
    // group receive what is sent there.
    hub.join(connection, channelFor(world, user, channelId).id);
  });
  method('LeaveChannel', ({ connection }, channelId) => hub.leave(connection, channelId));

  /** Who wrote what somebody passes on. Nobody is named for words that are not theirs. */
  function authorOf(copy: Draft, reader: UserRecord, originalId?: number | null): string | null {
    const original = originalId && world.messages.get(originalId);
    if (!original) return null;
    // The result is not used: the call is there for its check that the reader may enter the place
    // of the original.
    chat.place(reader, original.direct, original.placeId);
    // Both words and attachment have to match. If the original was edited since, or the copy was
    // altered, the message goes out without a name.
    const isTheirs =
      messageWords(original).trim() === copy.content && original.attachment?.url === copy.attachment?.url;
    return (isTheirs && world.users.get(original.authorId)?.displayName) || null;
  }

  // Channels and direct conversations have the same methods under two names.
  for (const direct of [false, true]) {
    const post = (caller: HubCaller, place: string, draft: Draft) => {
      // The place is looked up inside the callback, so that a refusal there is told to the caller
      // just like one from posting.
      chat.tellRefusal(caller, direct ? undefined : place, () => {
        chat.post(chat.place(caller.user, direct, place), caller.user, draft);
      });
    };
    const change = (caller: HubCaller, id: number, act: (user: UserRecord, id: number) => void) => {
      // These methods get only a message id, so the channel for a refusal comes from the message,
      // and stays undefined once that is gone.
      const channelId = direct ? undefined : world.messages.get(id)?.placeId;
      chat.tellRefusal(caller, channelId, () => act(caller.user, id));
    };

    method(direct ? 'SendDirectMessage' : 'SendMessage', (caller, place, content, attachment, replyToId) =>
      post(caller, place, { content, attachment, replyToId }),
    );
    method(
      direct ? 'ForwardToDirect' : 'ForwardToChannel',
      (caller, place, content, attachment, _name, originalId?: number | null) => {
        const copy = { content, attachment };
        // The name that the client sends is ignored; the one shown is worked out from the original
        // message.
        post(caller, place, { ...copy, forwardedFromName: authorOf(copy, caller.user, originalId) });
      },
    );
    method(direct ? 'EditDirectMessage' : 'EditMessage', (caller, messageId, content) =>
      change(caller, messageId, (user, id) => chat.edit(user, direct, id, content)),
    );
    // The place that comes along is not used, since the message id is enough to find what to
    // delete.
    method(direct ? 'DeleteDirectMessage' : 'DeleteMessage', (caller, _place, messageId) =>
      change(caller, messageId, (user, id) => chat.remove(user, direct, id)),
    );
    // Adding and removing share chat.react, and the last argument tells them apart.
    method(direct ? 'AddDirectReaction' : 'AddReaction', (caller, messageId, emoji) =>
      change(caller, messageId, (user, id) => chat.react(user, direct, id, emoji, true)),
    );
    method(direct ? 'RemoveDirectReaction' : 'RemoveReaction', (caller, messageId, emoji) =>
      change(caller, messageId, (user, id) => chat.react(user, direct, id, emoji, false)),
    );
    method(direct ? 'PinDirectMessage' : 'PinMessage', (caller, messageId, pinned) =>
      change(caller, messageId, (user, id) => chat.pin(user, direct, id, pinned)),
    );
  }
  method('ShareWatchMessage', ({ user }, kind, id, content) => {
    const direct = kind === 'dm';
    // Any kind other than “dm” is taken as a channel.
    chat.post(chat.place(user, direct, id), user, { content });
  });

  method('Typing', ({ user }, id) => {
    const place = chat.place(user, false, id);
    // Whoever may not write in the channel can't show up as typing there either.
    chat.requireMayWrite(user, place);
    // Filtered by user and not by connection, so the typist's other devices are not told.
    const others = chat.audience(place).filter((one) => one.userId !== user.id);
    hub.send(others, 'UserTyping', { channelId: place.id, userId: user.id });
  });
  method('DirectTyping', ({ user }, id) => {
    const place = chat.place(user, true, id);
    // Leaves out the typist, so the event needs to carry only the conversation.
    const others = chat.audience(place).filter((one) => one.userId !== user.id);
    hub.send(others, 'DirectTyping', { conversationId: place.id });
  });
}
