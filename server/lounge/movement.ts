/** Walking, sitting down and what people do with their bodies in a room. */
import type { LoungeHubEvents, LoungeHubMethods, RoomAvatar } from '@/core/wire/lounge';
import type { Hub } from '../hub/hubOpener';
import { forbidden, notFound } from '../refusal';
import type { Room } from './room';
import type { Rooms } from './rooms';

/** From where somebody stands to the seat they take. */
const REACH_M = 2.5;

export type LoungeHub = Hub<LoungeHubMethods, LoungeHubEvents>;

/**
 * Clamps to a range that is the same on both sides of zero: with a limit of 5, 7 becomes 5, -9
 * becomes -5 and 3 stays 3.
 */
const within = (value: number, limit: number): number => Math.max(-limit, Math.min(limit, value));

/** Whether the seat is there, near and free. */
function canSit(room: Room, avatar: RoomAvatar, seat: number, x: number, z: number): boolean {
  // A seat number the room doesn't have gives undefined here, which the check below turns into a
  // plain no. With a seat at (3, 0), somebody at (1, 0) is 2 m away and may sit; from (0, 0) it is
  // 3 m, too far.
  const at = room.place.seats.seats[seat];
  return !!at && Math.hypot(at[0] - x, at[1] - z) <= REACH_M && room.isFreeFor(avatar.userId, seat);
}

export function movementMethods({ method }: LoungeHub, rooms: Rooms): void {
  method('MoveAt', ({ connection }, givenX, givenZ, heading, seat, sentAt) => {
    const { room, visitor } = rooms.visit(connection);
    const { bounds } = room.place.seats;
    const x = within(givenX, bounds.x);
    const z = within(givenZ, bounds.z);
    // Kept so that the old seat can still be compared once the avatar has been replaced.
    const before = visitor.avatar;
    // Null tells the caller that the move was refused; the avatar stays as it was and nobody else
    // hears of it. Standing up needs no check, and whoever already sits there passes, since a seat
    // counts as free for its own holder.
    if (seat !== null && !canSit(room, before, seat, x, z)) return null;
    visitor.avatar = { ...before, x, z, heading, seat, sentAt };
    // The mover gets the same avatar as the return value, so the event goes to the others only.
    room.toOthers(visitor, 'AvatarChanged', visitor.avatar);
    // This can start a game at a table, so walking about without a change of seat leaves it out.
    if (seat !== before.seat) rooms.seatsChanged(room);
    return visitor.avatar;
  });

  method('SetTablet', ({ connection }, usingTablet) => {
    const { room, visitor } = rooms.visit(connection);
    visitor.avatar = { ...visitor.avatar, usingTablet };
    room.toOthers(visitor, 'AvatarChanged', visitor.avatar);
  });
  method('SetDecorating', ({ connection, user }, decorating) => {
    const { room, visitor } = rooms.visit(connection);
    if (room.place.ownerId !== user.id) throw forbidden();
    visitor.avatar = { ...visitor.avatar, decorating };
    room.toOthers(visitor, 'AvatarChanged', visitor.avatar);
  });
  method('RemoveFromRoom', ({ connection, user }, userId) => {
    const { room } = rooms.visit(connection);
    // Rooms of voice channels carry no owner, so there this refuses everybody. An owner can't
    // remove themselves either.
    if (room.place.ownerId !== user.id || userId === user.id) throw forbidden();
    rooms.sendAway(userId, room);
  });

  method('Emote', ({ connection }, emote) => {
    const { room } = rooms.visit(connection);
    room.toAll('RoomEmote', { connectionId: connection.id, emote });
  });
  method('React', ({ connection }, emoji) => {
    const { room } = rooms.visit(connection);
    room.toAll('RoomReaction', { connectionId: connection.id, emoji });
  });

  method('PetAction', ({ connection }, ownerId, kind) => {
    const { room } = rooms.visit(connection);
    const owner = room.visitorOf(ownerId)?.avatar;
    if (!owner?.appearance?.pet) throw notFound('That pet');
    const { connectionId } = owner;
    room.toAll('PetAction', { connectionId, kind });
  });
  method('PetTrick', ({ connection }, kind) => {
    const { room } = rooms.visit(connection);
    room.toAll('PetTrick', { connectionId: connection.id, kind });
  });
  method('PetFollow', ({ connection }, userId) => {
    const { room } = rooms.visit(connection);
    // Null stays null, while undefined can only mean that the person isn't in this room.
    const followed = userId === null ? null : room.visitorOf(userId)?.avatar.userId;
    if (followed === undefined) throw notFound('That person');
    room.toAll('PetFollow', { connectionId: connection.id, userId: followed });
  });
}
