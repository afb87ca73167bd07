/** What people write to each other inside a room. It is kept for the next evening. */
import type { RoomChatMessage } from '@/core/wire/lounge';
import { forbidden, notFound } from '../refusal';
import { now, type RoomMessageRecord, type World } from '../state';
import type { LoungeHub } from './movement';
import type { Rooms } from './rooms';

/**
 * Keeps an index of message ids for each room beside the stored messages, and answers the chat
 * calls from both. The index is built from the stored messages once, at registration; from then on
 * sending and deleting must change the two together. Newcomers are sent the latest page on
 * entering and can ask for older ones by id. The handlers first look up the caller's room, so ids
 * from elsewhere are either refused or passed over.
 */
const PAGE = 50;

/**
 * Leaves out the room and the list of who has seen the message; that list reaches only the author,
 * through the receipts.
 */
const shown = ({ id, userId, content, sentAt }: RoomMessageRecord): RoomChatMessage => ({
  id,
  userId,
  content,
  sentAt,
});

export function roomChatMethods({ method }: LoungeHub, rooms: Rooms, world: World): void {
  /** The ids of each room's messages, oldest first. */
  const idsByRoom = new Map<string, number[]>();
  // Ids are counted across all rooms and go on after the highest stored one: with 4 and 9 in the
  // records, the next message gets 10.
  let lastId = 0;
  for (const { id, roomId } of world.roomMessages.values()) {
    idsOf(roomId).push(id);
    lastId = Math.max(lastId, id);
  }

  function idsOf(roomId: string): number[] {
    const ids = idsByRoom.get(roomId) ?? [];
    // Stores a new list at once, so that an id pushed onto the result is really in the index.
    idsByRoom.set(roomId, ids);
    return ids;
  }

  function page(roomId: string, before = Number.POSITIVE_INFINITY): RoomChatMessage[] {
    // With ids 1 to 120 and no limit given, the page holds 71 to 120; asking again with 71 gives
    // 21 to 70. The limit itself is left out, so pages don't overlap.
    const older = idsOf(roomId).filter((id) => id < before);
    return older.slice(-PAGE).flatMap((id) => {
      const message = world.roomMessages.get(id);
      return message ? [shown(message)] : [];
    });
  }

  /** Those of the ids that are messages of the room the caller is in. */
  function messagesIn(roomId: string, ids: number[]): RoomMessageRecord[] {
    return ids.flatMap((id) => {
      const message = world.roomMessages.get(id);
      return message?.roomId === roomId ? [message] : [];
    });
  }

  rooms.onEnter((room, visitor) => room.toOne(visitor, 'RoomChatHistory', page(room.place.id)));

  method('GetRoomChatHistory', ({ connection }, beforeId) =>
    page(rooms.visit(connection).room.place.id, beforeId),
  );
  method('SendChat', ({ connection, user }, content) => {
    const { room } = rooms.visit(connection);
    const message = world.roomMessages.add({
      id: ++lastId,
      roomId: room.place.id,
      userId: user.id,
      content,
      sentAt: now(),
      seenBy: [],
    });
    idsOf(room.place.id).push(message.id);
    room.toAll('RoomChat', shown(message));
  });
  method('DeleteRoomChat', ({ connection, user }, id) => {
    const { room } = rooms.visit(connection);
    const message = world.roomMessages.get(id);
    // An unknown id fails here too, because its missing room id can't equal this one. Messages of
    // other rooms therefore look just like ones that don't exist.
    if (message?.roomId !== room.place.id) throw notFound('That message');
    if (message.userId !== user.id) throw forbidden();
    world.roomMessages.delete(message.id);
    idsByRoom.set(
      room.place.id,
      idsOf(room.place.id).filter((one) => one !== message.id),
    );
    room.toAll('RoomChatDeleted', message.id);
  });

  method('GetRoomReceipts', ({ connection, user }, ids) =>
    messagesIn(rooms.visit(connection).room.place.id, ids)
      .filter(({ userId }) => userId === user.id)
      .flatMap(({ id, seenBy }) =>
        seenBy.map((userId) => ({
          messageId: id,
          userId,
          displayName: world.users.get(userId)?.displayName ?? 'Member',
        })),
      ),
  );
  method('MarkRoomMessagesSeen', ({ connection, user }, ids) => {
    for (const message of messagesIn(rooms.visit(connection).room.place.id, ids)) {
      // Authors don't count as readers of their own messages, and reporting a message twice adds
      // no second entry.
      if (message.userId !== user.id && !message.seenBy.includes(user.id)) message.seenBy.push(user.id);
    }
  });
}
