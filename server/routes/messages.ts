/** Reading and writing messages, in channels and (for the hub methods) in direct conversations alike. */
import { Permission } from '@/core/wire/permissions';
import { channelFor, channelsOf, serverFor } from '../access';
import type { Area, HubCaller } from '../area';
import { attachment, flag, messageIdList, oneOf, optionalText, queryNumber, text, whole } from '../checks';
import { markRead } from '../reads';
import { notFound, Refusal } from '../refusal';
import { chatMessage } from '../views';

export const PAGE_SIZE = 50;
const MAX_RESULTS = 100;
const MAX_LENGTH = 4000;

export const messageText = (value: unknown) => text(value, 'The message', { max: MAX_LENGTH });
const emojiText = (value: unknown) => text(value, 'Emoji', { min: 1, max: 64 });
const placeId = (value: unknown) => text(value, 'Place', { min: 1, max: 100 });

export function messageRoutes({ handle, method, world, hub, chat }: Area): void {
  handle('history', ({ user, params, query }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    const page = world.messages.page(id, queryNumber(query.before, 'before'), PAGE_SIZE);
    return page.map((entry) => chatMessage(world, entry));
  });

  handle('channelPins', ({ user, params }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    const pinned = world.messages.in(id).filter((entry) => entry.isPinned);
    return pinned.reverse().map((entry) => chatMessage(world, entry));
  });

  handle('thread', ({ user, params }) => {
    const { id } = channelFor(world, user, params.channelId, Permission.ReadMessageHistory);
    const rootId = Number(params.messageId);
    if (world.messages.get(rootId)?.placeId !== id) throw notFound('That message');
    const thread = world.messages.in(id).filter((entry) => entry.id === rootId || entry.replyToId === rootId);
    return thread.map((entry) => chatMessage(world, entry));
  });

  handle('markChannelRead', ({ user, params, body }) => {
    const { id } = channelFor(world, user, params.channelId);
    markRead(world, user.id, id, whole(body.messageId, 'Message id'));
  });

  handle('searchMessages', ({ user, params, query }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, Permission.ReadMessageHistory);
    const wanted = (optionalText(query.q, 'Search text', 200) ?? '').toLowerCase();
    const from = (optionalText(query.from, 'Author', 64) ?? '').toLowerCase().replace(/^@/, '');
    const channelId = optionalText(query.channelId, 'Channel', 100);
    const isFrom = (authorId: string) => {
      const author = world.users.get(authorId);
      return [author?.userName, author?.displayName].some((name) => name?.toLowerCase().includes(from));
    };
    return channelsOf(world, serverId)
      .filter(({ id }) => !channelId || id === channelId)
      .flatMap(({ id }) => world.messages.in(id))
      .filter(
        (entry) =>
          !entry.systemType &&
          (!wanted || `${entry.content}\n${entry.attachment?.name ?? ''}`.toLowerCase().includes(wanted)) &&
          (!from || isFrom(entry.authorId)) &&
          (query.hasAttachment !== 'true' || entry.attachment !== null),
      )
      .sort((a, b) => b.id - a.id)
      .slice(0, MAX_RESULTS)
      .map((entry) => chatMessage(world, entry));
  });

  const receiptPlace = (call: Parameters<Parameters<typeof handle<'getReceipts'>>[1]>[0]) => {
    const scope = oneOf(call.params.scope, 'Scope', ['channel', 'direct']);
    return chat.place(call.user, scope === 'direct', call.params.scopeId);
  };
  const entriesIn = (id: string, messageIds: unknown) =>
    messageIdList(messageIds)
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
      if (entry.authorId !== call.user.id && !entry.seenBy.includes(call.user.id))
        entry.seenBy.push(call.user.id);
    }
  });

  method('JoinChannel', ({ user, connection }, channelId) => {
    hub.join(connection, channelFor(world, user, placeId(channelId)).id);
  });
  method('LeaveChannel', ({ connection }, channelId) => hub.leave(connection, placeId(channelId)));

  /**
   * The screens do not wait for edits, reactions and the like, so a refusal in a channel is also told as an
   * event, which appears under the composer.
   */
  function inChannel(caller: HubCaller, channelId: () => string | undefined, act: () => void): void {
    const place = channelId();
    try {
      act();
    } catch (error) {
      if (place && error instanceof Refusal) {
        hub.send([caller.connection], 'MessageRejected', { channelId: place, reason: error.message });
      }
      throw error;
    }
  }

  method('SendMessage', (caller, channelId, content, file, replyToId) =>
    inChannel(
      caller,
      () => placeId(channelId),
      () => {
        chat.post(chat.place(caller.user, false, placeId(channelId)), caller.user, {
          content: messageText(content),
          attachment: attachment(file),
          replyToId: replyToId == null ? null : whole(replyToId, 'Reply'),
        });
      },
    ),
  );
  method('SendDirectMessage', ({ user }, conversationId, content, file, replyToId) => {
    chat.post(chat.place(user, true, placeId(conversationId)), user, {
      content: messageText(content),
      attachment: attachment(file),
      replyToId: replyToId == null ? null : whole(replyToId, 'Reply'),
    });
  });

  const forward =
    (direct: boolean) =>
    ({ user }: HubCaller, id: unknown, content: unknown, file: unknown, authorName: unknown) => {
      chat.post(chat.place(user, direct, placeId(id)), user, {
        content: messageText(content),
        attachment: attachment(file),
        forwardedFromName: optionalText(authorName, 'Author', 64),
      });
    };
  method('ForwardToChannel', forward(false));
  method('ForwardToDirect', forward(true));
  method('ShareWatchMessage', ({ user }, kind, id, content) => {
    const direct = oneOf(kind, 'Kind', ['dm', 'channel']) === 'dm';
    chat.post(chat.place(user, direct, placeId(id)), user, { content: messageText(content) });
  });

  /** Registers a change to an existing message under its channel name and its direct name. */
  function change<Rest extends unknown[]>(
    act: (caller: HubCaller, direct: boolean, messageId: number, ...rest: Rest) => void,
  ) {
    return [false, true].map((direct) => (caller: HubCaller, messageId: unknown, ...rest: Rest) => {
      const id = whole(messageId, 'Message id');
      const channelId = () => (direct ? undefined : world.messages.get(id)?.placeId);
      inChannel(caller, channelId, () => act(caller, direct, id, ...rest));
    }) as [ChangeOf<Rest>, ChangeOf<Rest>];
  }

  const [edit, editDirect] = change(({ user }, direct, id, content: unknown) =>
    chat.edit(user, direct, id, messageText(content)),
  );
  method('EditMessage', edit);
  method('EditDirectMessage', editDirect);

  const [remove, removeDirect] = change(({ user }, direct, id) => chat.remove(user, direct, id));
  method('DeleteMessage', (caller, _channelId, messageId) => remove(caller, messageId));
  method('DeleteDirectMessage', (caller, _conversationId, messageId) => removeDirect(caller, messageId));

  const [react, reactDirect] = change(({ user }, direct, id, emoji: unknown) =>
    chat.react(user, direct, id, emojiText(emoji), true),
  );
  method('AddReaction', react);
  method('AddDirectReaction', reactDirect);

  const [unreact, unreactDirect] = change(({ user }, direct, id, emoji: unknown) =>
    chat.react(user, direct, id, emojiText(emoji), false),
  );
  method('RemoveReaction', unreact);
  method('RemoveDirectReaction', unreactDirect);

  const [pin, pinDirect] = change(({ user }, direct, id, pinned: unknown) =>
    chat.pin(user, direct, id, flag(pinned, 'Pinned')),
  );
  method('PinMessage', pin);
  method('PinDirectMessage', pinDirect);

  method('Typing', ({ user, connection }, id) => {
    const place = chat.place(user, false, placeId(id));
    const others = chat.audience(place).filter((one) => one.userId !== connection.userId);
    hub.send(others, 'UserTyping', { channelId: place.id, userId: user.id });
  });
  method('DirectTyping', ({ user }, id) => {
    const place = chat.place(user, true, placeId(id));
    const others = chat.audience(place).filter((one) => one.userId !== user.id);
    hub.send(others, 'DirectTyping', { conversationId: place.id });
  });
}

type ChangeOf<Rest extends unknown[]> = (caller: HubCaller, messageId: unknown, ...rest: Rest) => void;
