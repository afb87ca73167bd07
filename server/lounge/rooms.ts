/** Who is inside which 3D room, from coming in to leaving. */
import { chosenFields } from '@/core/characters/normaliseAppearance';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { HubConnection, HubConnections } from '../hub/connections';
import { forbidden } from '../refusal';
import type { World } from '../state';
import { type LoungeHubConnections, Room, type Visitor } from './room';
import type { RoomPlace } from './roomPlace';

const MAX_VISITORS = 12;
/** Somebody who returns this soon, after a lost connection, finds their place again. */
const PLACE_KEPT_MS = 30_000;

interface KeptPlace {
  roomId: string;
  plan: string;
  avatar: RoomAvatar;
  until: number;
}

type RoomListener = (room: Room, visitor: Visitor) => void;

export class Rooms {
  private readonly open = new Map<string, Room>();
  private readonly kept = new Map<string, KeptPlace>();
  private readonly entered: RoomListener[] = [];
  private readonly moved: ((room: Room) => void)[] = [];
  private readonly sentAway: ((room: Room, userId: string) => void)[] = [];
  private readonly ended: ((userId: string, roomId: string) => void)[] = [];
  private readonly rebuilt: ((room: Room) => void)[] = [];

  constructor(
    private readonly world: World,
    private readonly lounge: LoungeHubConnections,
    private readonly chatHub: HubConnections,
  ) {}

  /** Runs before the newcomer's page hears that it is inside. */
  onEnter(run: RoomListener): void {
    this.entered.push(run);
  }

  /** Runs when people came, left or changed seats. */
  onSeatsChanged(run: (room: Room) => void): void {
    this.moved.push(run);
  }

  /** Runs when a room has other walls or seats than before, or is gone. */
  onRebuilt(run: (room: Room) => void): void {
    this.rebuilt.push(run);
  }

  /** Runs when somebody's visit was ended for them. */
  onEnded(run: (userId: string, roomId: string) => void): void {
    this.ended.push(run);
  }

  /** Runs when one person has sent another away. */
  onSentAway(run: (room: Room, userId: string) => void): void {
    this.sentAway.push(run);
  }

  all(): Room[] {
    return [...this.open.values()];
  }

  byId(roomId: string): Room | undefined {
    return this.open.get(roomId);
  }

  /** The room of a place, which is open from then on. */
  opened(place: RoomPlace): Room {
    const room = this.open.get(place.id) ?? new Room(place, this.lounge);
    this.open.set(place.id, room);
    return room;
  }

  enter(connection: HubConnection, place: RoomPlace): RoomAvatar[] {
    const room = this.opened(place);
    const { userId } = connection;
    // Whoever plays has their place, or others could take it while they are away, and with it the game.
    const expected = new Set([...room.userIds(), ...room.players.values()]);
    if (!expected.has(userId) && expected.size >= MAX_VISITORS) throw forbidden('This room is full.');
    for (const other of this.all()) {
      const before = other.visitorOf(userId);
      if (!before) continue;
      if (before.connection !== connection) other.toOne(before, 'LoungeSessionReplaced');
      this.leave(before.connection);
    }
    const visitor: Visitor = { connection, avatar: this.arriving(room, connection) };
    room.visitors.set(connection.id, visitor);
    room.toOthers(visitor, 'AvatarChanged', visitor.avatar);
    for (const run of this.entered) run(room, visitor);
    this.changed(room);
    return room.avatars();
  }

  /** Takes a connection out of its room; its page knows, or is told apart from this. */
  leave(connection: HubConnection): void {
    const room = this.all().find(({ visitors }) => visitors.has(connection.id));
    const visitor = room?.visitors.get(connection.id);
    if (!room || !visitor) return;
    room.visitors.delete(connection.id);
    this.kept.set(connection.userId, {
      roomId: room.place.id,
      plan: room.place.plan,
      avatar: visitor.avatar,
      until: performance.now() + PLACE_KEPT_MS,
    });
    room.toAll('AvatarLeft', connection.id);
    this.changed(room);
  }

  /** Ends somebody's visit to a room, if they are there. */
  end(userId: string, roomId: string): void {
    const room = this.open.get(roomId);
    const visitor = room?.visitorOf(userId);
    if (!room || !visitor) return;
    room.toOne(visitor, 'LoungeSessionEnded');
    this.leave(visitor.connection);
    for (const run of this.ended) run(userId, roomId);
  }

  sendAway(userId: string, room: Room): void {
    for (const run of this.sentAway) run(room, userId);
    this.end(userId, room.place.id);
  }

  /** The room that a connection is in, and its visitor there. */
  visit(connection: HubConnection): { room: Room; visitor: Visitor } {
    for (const room of this.open.values()) {
      const visitor = room.visitors.get(connection.id);
      if (visitor) return { room, visitor };
    }
    throw forbidden('You are not in a room.');
  }

  /** Rights or rooms may have changed: everybody sees it, and whoever may not stay is shown out. */
  refresh(): void {
    for (const room of this.all()) {
      const place = room.place.renewed();
      for (const userId of room.userIds()) if (!place?.admits(userId)) this.end(userId, room.place.id);
      if (!place) {
        this.open.delete(room.place.id);
        for (const run of this.rebuilt) run(room);
      } else if (place.plan === room.place.plan) room.place = place;
      else this.rebuild(room, place);
    }
  }

  /** Shows somebody's new look to those around them. */
  lookChanged(userId: string): void {
    for (const room of this.all()) {
      const visitor = room.visitorOf(userId);
      if (!visitor) continue;
      visitor.avatar = { ...visitor.avatar, appearance: this.appearanceOf(userId) };
      room.toAll('AvatarChanged', visitor.avatar);
    }
  }

  /** The places of those who may be back in a moment. */
  awaited(room: Room): RoomAvatar[] {
    return [...this.kept.values()].flatMap((kept) => (isKeptIn(room, kept) ? kept.avatar : []));
  }

  /** Those inside each room, as far as the viewer may know. */
  presenceFor(userId: string): { channelId: string; userIds: string[] }[] {
    return this.all()
      .filter(({ place, visitors }) => visitors.size > 0 && place.viewerIds().includes(userId))
      .map((room) => ({ channelId: room.place.id, userIds: room.userIds() }));
  }

  changed(room: Room): void {
    const presence = { channelId: room.place.id, userIds: room.userIds() };
    this.chatHub.toUsers(room.place.viewerIds(), 'LoungePresenceChanged', presence);
    this.seatsChanged(room);
  }

  seatsChanged(room: Room): void {
    for (const run of this.moved) run(room);
  }

  private rebuild(room: Room, place: RoomPlace): void {
    room.place = place;
    const placed: RoomAvatar[] = [];
    const moved: Visitor[] = [];
    for (const visitor of room.visitors.values()) {
      const { avatar } = visitor;
      const pose = place.stay?.(avatar, placed) ?? { ...place.startingPlace(placed), seat: null };
      if (pose.x !== avatar.x || pose.z !== avatar.z || pose.seat !== avatar.seat) {
        visitor.avatar = { ...avatar, ...pose, sentAt: undefined };
        moved.push(visitor);
      }
      placed.push(visitor.avatar);
    }
    for (const run of this.rebuilt) run(room);
    // Whoever may stay walks on undisturbed.
    for (const visitor of room.visitors.values()) {
      if (moved.includes(visitor)) room.toOne(visitor, 'RoomLayout', placed);
      else for (const { avatar } of moved) room.toOne(visitor, 'AvatarChanged', avatar);
    }
  }

  private arriving(room: Room, { id, userId }: HubConnection): RoomAvatar {
    const kept = this.kept.get(userId);
    this.kept.delete(userId);
    const place = kept && isKeptIn(room, kept) ? kept.avatar : chairOf(room, userId);
    const isFree = place && (place.seat === null || room.isFreeFor(userId, place.seat));
    const { x, z, heading, seat } = isFree
      ? place
      : { ...room.place.startingPlace(room.avatars()), seat: null };
    return {
      connectionId: id,
      userId,
      ...{ x, z, heading, seat },
      usingTablet: false,
      decorating: false,
      appearance: this.appearanceOf(userId),
    };
  }

  private appearanceOf(userId: string): RoomAvatar['appearance'] {
    const character = this.world.users.get(userId)?.character;
    return character ? chosenFields(character) : null;
  }
}

const isKeptIn = ({ place }: Room, { until, roomId, plan }: KeptPlace): boolean =>
  until > performance.now() && roomId === place.id && plan === place.plan;

/** Where somebody's game goes on. */
function chairOf({ place, players }: Room, userId: string) {
  const [seat] = [...players].find(([, player]) => player === userId) ?? [];
  const at = seat === undefined ? undefined : place.seats.seats[seat];
  return seat !== undefined && at && { x: at[0], z: at[1], heading: place.seats.heading(seat), seat };
}
