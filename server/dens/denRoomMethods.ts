/** What happens inside Dens besides what happens in every room: doors, effects, and who is at home. */
import { closedDoorWalls, isDoorWall } from '@/core/den/denParts';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import { isSameWall } from '@/core/den/walls';
import type { DenWall } from '@/core/wire/den';
import { areFriends } from '../access';
import type { Area } from '../area';
import type { HubConnection } from '../hub/connections';
import type { LoungeHub } from '../lounge/movement';
import type { Room } from '../lounge/room';
import type { Rooms } from '../lounge/rooms';
import { Pauses } from '../pauses';
import { badRequest, notFound, Refusal, TOO_QUICK } from '../refusal';
import { denOf, denRoom } from './denRoom';
import { changeFame, fameOf } from './fame';
import { requireGuest } from './guests';

/** Of each piece; more would fill the room with paper and noise. */
const EFFECTS = { atOnce: 2, everyMs: 500 };

/**
 * Registers the hub methods and room listeners. knownDoors, atHome and pauses live in this
 * closure, so they exist in memory alone, begin empty with each call and are shared by the
 * handlers below.
 */
export function denRoomMethods(area: Area, { method }: LoungeHub, rooms: Rooms): void {
  const { world, hub, presence } = area;
  /** Of each Den that was entered: its walls, and which of them are closed doors. */
  const knownDoors = new Map<string, { walls: readonly DenWall[]; closed: Set<number> }>();
  /** Owners inside their own Dens. */
  const atHome = new Set<string>();

  method('JoinDen', ({ connection, user }, ownerId) => {
    requireGuest(world, user.id, ownerId);
    const place = denRoom(world, ownerId);
    if (!place) throw notFound('That Den');
    countVisit(user.id, ownerId);
    return rooms.enter(connection, place);
  });

  // hasEntered lets one visit count once: whoever walks out and joins again during the same visit
  // finds it set and adds nothing.
  function countVisit(visitorId: string, ownerId: string): void {
    for (const visit of world.denVisits.values()) {
      if (visit.visitorId !== visitorId || visit.ownerId !== ownerId || visit.hasEntered) continue;
      visit.hasEntered = true;
      const fame = fameOf(world, ownerId);
      changeFame(area, { ...fame, visits: fame.visits + 1 });
    }
  }

  /** The Den in which the caller is. */
  function denWith(connection: HubConnection) {
    const { room } = rooms.visit(connection);
    const { ownerId } = room.place;
    if (!ownerId) throw badRequest('That is only possible in a Den.');
    return { room, den: denOf(world, ownerId) };
  }
  // Hands out the stored set itself, not a copy, so what SetDoor adds or deletes stays. Say the
  // walls were [A] with door A open, and a save makes them [B, A]. If closedDoorWalls names 0 and
  // 1, wasOpen finds A among the old walls and not closed, and the new set is {0}: B starts
  // closed, A stays open as number 1.
  function doorsOf({ place }: Room): Set<number> {
    const den = denOf(world, place.id);
    const walls = den.walls ?? [];
    const before = knownDoors.get(place.id);
    // Doors stay as they are while walls come and go, which gives them other numbers.
    const wasOpen = (wall: DenWall) => {
      const index = before?.walls.findIndex((old) => isDoorWall(old) && isSameWall(old, wall)) ?? -1;
      return index >= 0 && !before?.closed.has(index);
    };
    // A save puts a new layout in the record, while denOf passes its walls on uncopied, so the
    // same array means that the numbers still hold.
    if (before?.walls === walls) return before.closed;
    const closed = new Set([...closedDoorWalls(den)].filter((index) => !wasOpen(walls[index] as DenWall)));
    knownDoors.set(place.id, { walls, closed });
    return closed;
  }
  rooms.onEnter((room, visitor) => {
    if (room.place.ownerId) room.toOne(visitor, 'DoorsChanged', [...doorsOf(room)]);
  });
  rooms.onRebuilt((room) => {
    if (!room.place.ownerId) return;
    room.toAll('DoorsChanged', [...doorsOf(room)]);
  });
  method('Doors', ({ connection }) => [...doorsOf(denWith(connection).room)]);
  method('SetDoor', ({ connection }, index, closed) => {
    const { room, den } = denWith(connection);
    // The index is whatever the client sent. A number without a wall, or a wall without a door,
    // ends here before the set can take it in.
    const wall = den.walls?.[index];
    if (!wall || !isDoorWall(wall)) throw notFound('That door');
    // Called before the change, so that the set matches the present walls and the index means the
    // same in both.
    const doors = doorsOf(room);
    if (closed) doors.add(index);
    else doors.delete(index);
    room.toAll('DoorsChanged', [...doors]);
    return [...doors];
  });

  const pauses = new Pauses();
  method('DenEffect', ({ connection }, kind, index) => {
    const { room, den } = denWith(connection);
    const action = DEN_ITEM_ACTIONS[den.items[index]?.type ?? '']?.action;
    if (action !== kind) throw badRequest('That does nothing of the kind.');
    // The key is owner and piece, not person, so two people at one cannon share its limit, while
    // the piece beside it has its own.
    if (pauses.take(`${room.place.ownerId} ${index}`, EFFECTS) > 0) {
      throw new Refusal(429, TOO_QUICK);
    }
    room.toAll('DenEffect', { kind, index });
  });

  const friendsOf = (userId: string) =>
    [...world.users.keys()].filter((id) => id === userId || areFriends(world, id, userId));
  rooms.onSeatsChanged((room) => {
    const { ownerId } = room.place;
    if (!ownerId) return;
    const inMyRoom = room.userIds().includes(ownerId);
    // Seats change for other people's comings and goings too; friends hear of it just when the
    // owner's being at home flips.
    if (inMyRoom === atHome.has(ownerId)) return;
    if (inMyRoom) atHome.add(ownerId);
    else atHome.delete(ownerId);
    hub.toUsers(friendsOf(ownerId), 'DenPresenceChanged', { userId: ownerId, inMyRoom });
  });
  const sendHomes = (connection: HubConnection) => {
    const { userId } = connection;
    const homes = [...atHome].filter((id) => id === userId || areFriends(world, id, userId));
    hub.send([connection], 'DenPresenceState', homes);
  };
  presence.onSend(sendHomes);
  area.method('RequestDenPresence', ({ connection }) => sendHomes(connection));
}
