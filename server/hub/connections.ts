/** Who is connected to a hub, and the ways to reach them. */
import type { ChatHubEvents } from '@/core/wire/hub';
import { encodeEvent, type HubSocket } from './protocol';

export interface HubConnection {
  /** Known to others: they address calls and avatars by it. */
  id: string;
  userId: string;
  sessionId: string;
  socket: HubSocket;
  away: boolean;
  /**
   * The connection's own side of `byChannel`, so that `remove` finds its channels without
   * searching them all.
   */
  channelIds: Set<string>;
}

/**
 * Turns an event's signature into its argument list: `(a: string, b: number) => void` gives `[a:
 * string, b: number]`.
 */
type Payload<Event> = Event extends (...payload: infer P) => void ? P : never;

export class HubConnections<Events = ChatHubEvents> {
  private readonly byUser = new Map<string, Set<HubConnection>>();
  private readonly byChannel = new Map<string, Set<HubConnection>>();

  add(connection: HubConnection): void {
    insert(this.byUser, connection.userId, connection);
  }

  /** False if it was not listed. */
  remove(connection: HubConnection): boolean {
    // A second call for the same connection stops here, so a caller can act on the first removal
    // alone.
    if (!this.byUser.get(connection.userId)?.has(connection)) return false;
    // Only the index is cleared. `channelIds` keeps its entries, so whoever handles the disconnect
    // afterwards can still read them.
    for (const channelId of connection.channelIds) erase(this.byChannel, channelId, connection);
    erase(this.byUser, connection.userId, connection);
    return true;
  }

  /**
   * For listed connections only: `remove` returns early for others and would leave this entry
   * behind. Joining twice changes nothing, as both sides are sets.
   */
  join(connection: HubConnection, channelId: string): void {
    connection.channelIds.add(channelId);
    insert(this.byChannel, channelId, connection);
  }

  leave(connection: HubConnection, channelId: string): void {
    connection.channelIds.delete(channelId);
    erase(this.byChannel, channelId, connection);
  }

  all(): HubConnection[] {
    return [...this.byUser.values()].flatMap((connections) => [...connections]);
  }

  userIds(): string[] {
    return [...this.byUser.keys()];
  }

  /**
   * A copy, so connections may come and go while the caller loops over it; empty for someone who
   * is not connected.
   */
  of(userId: string): HubConnection[] {
    return [...(this.byUser.get(userId) ?? [])];
  }

  /** Whether the person has an active page open, where they are told things at once. */
  isActive(userId: string): boolean {
    return this.of(userId).some(({ away }) => !away);
  }

  joined(channelId: string): HubConnection[] {
    return [...(this.byChannel.get(channelId) ?? [])];
  }

  send<E extends keyof Events & string>(
    to: Iterable<HubConnection>,
    event: E,
    ...payload: Payload<Events[E]>
  ): void {
    const encoded = encodeEvent(event, payload);
    // The record is encoded once for everybody, and the set drops repeats: `toUsers(['a', 'a'],
    // …)` reaches each connection of a once.
    for (const { socket } of new Set(to)) socket.send(encoded);
  }

  toAll<E extends keyof Events & string>(event: E, ...payload: Payload<Events[E]>): void {
    this.send(this.all(), event, ...payload);
  }

  toUsers<E extends keyof Events & string>(
    userIds: Iterable<string>,
    event: E,
    ...payload: Payload<Events[E]>
  ): void {
    this.send(
      [...userIds].flatMap((id) => this.of(id)),
      event,
      ...payload,
    );
  }

  toChannel<E extends keyof Events & string>(
    channelId: string,
    event: E,
    ...payload: Payload<Events[E]>
  ): void {
    this.send(this.joined(channelId), event, ...payload);
  }

  /** Ends the connections that a finished session left open. */
  closeSession(sessionId: string): void {
    // This only starts the closing; the connection stays listed until its socket's close event
    // leads to `remove`. The person's other sessions are untouched.
    for (const { sessionId: id, socket } of this.all()) if (id === sessionId) socket.close();
  }
}

function insert(groups: Map<string, Set<HubConnection>>, key: string, connection: HubConnection): void {
  const group = groups.get(key);
  if (group) group.add(connection);
  else groups.set(key, new Set([connection]));
}

function erase(groups: Map<string, Set<HubConnection>>, key: string, connection: HubConnection): void {
  const group = groups.get(key);
  group?.delete(connection);
  // Empty groups are dropped, so `userIds` names only people with a connection. Of two
  // connections, erasing the first leaves the group at size 1, and erasing the second deletes the
  // key.
  if (group?.size === 0) groups.delete(key);
}
