/** One open 3D room and the people inside it. */
import type { LoungeHubEvents, RoomAvatar } from '@/core/wire/lounge';
import type { HubConnection, HubConnections } from '../hub/connections';
import type { RoomPlace } from './roomPlace';

/**
 * Keeps the visitors of a room, works out from them who holds which seat, and passes events on to
 * their connections. Rooms puts visitors in and takes them out, while the game tables replace the
 * map of players whenever a game may have started or ended. Both feed the answer to whether a seat
 * is free. The three public ways of sending differ only in whom they pick, and end in one private
 * method that hands the connections to the hub.
 */
export type LoungeHubConnections = HubConnections<LoungeHubEvents>;

export interface Visitor {
  connection: HubConnection;
  avatar: RoomAvatar;
}

type Payload<E extends keyof LoungeHubEvents> = Parameters<LoungeHubEvents[E]>;

export class Room {
  /**
   * Rooms keys this by connection id, not by user id, so a search for a person has to go through
   * the values.
   */
  readonly visitors = new Map<string, Visitor>();
  /** Whose game goes on at which seat. It stays theirs while they are away. */
  players: ReadonlyMap<number, string> = new Map();

  constructor(
    public place: RoomPlace,
    private readonly hub: LoungeHubConnections,
  ) {}

  avatars(): RoomAvatar[] {
    return [...this.visitors.values()].map(({ avatar }) => avatar);
  }

  userIds(): string[] {
    return this.avatars().map(({ userId }) => userId);
  }

  visitorOf(userId: string): Visitor | undefined {
    return [...this.visitors.values()].find(({ avatar }) => avatar.userId === userId);
  }

  /** Who sits on a seat. */
  sitter(seat: number): RoomAvatar | undefined {
    return this.avatars().find((avatar) => avatar.seat === seat);
  }

  isFreeFor(userId: string, seat: number): boolean {
    // Whoever sits there now comes before whoever plays there. If seat 3 is empty but belongs to
    // the game of "a", it is free for "a" and taken for "b".
    const holder = this.sitter(seat)?.userId ?? this.players.get(seat);
    return holder === undefined || holder === userId;
  }

  toAll<E extends keyof LoungeHubEvents>(event: E, ...payload: Payload<E>): void {
    this.send(this.visitors.values(), event, payload);
  }

  toOthers<E extends keyof LoungeHubEvents>(than: Visitor, event: E, ...payload: Payload<E>): void {
    // Compares the objects themselves, so the visitor has to be the one stored in the map, not a
    // copy of it.
    const others = [...this.visitors.values()].filter((one) => one !== than);
    this.send(others, event, payload);
  }

  toOne<E extends keyof LoungeHubEvents>(visitor: Visitor, event: E, ...payload: Payload<E>): void {
    this.send([visitor], event, payload);
  }

  private send<E extends keyof LoungeHubEvents>(to: Iterable<Visitor>, event: E, payload: Payload<E>): void {
    const connections = [...to].map(({ connection }) => connection);
    this.hub.send(connections, event, ...(payload as never));
  }
}
