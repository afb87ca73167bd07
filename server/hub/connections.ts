/** Who is connected to the chat hub, and the ways to reach them. */
import type { ChatHubEvents, HubEventName } from '@/core/wire/hub';
import { encodeEvent, type HubSocket } from './protocol';

export interface HubConnection {
  userId: string;
  sessionId: string;
  socket: HubSocket;
  away: boolean;
  channelIds: Set<string>;
}

type Payload<E extends HubEventName> = Parameters<ChatHubEvents[E]>;

export class HubConnections {
  private readonly byUser = new Map<string, Set<HubConnection>>();
  private readonly byChannel = new Map<string, Set<HubConnection>>();

  add(connection: HubConnection): void {
    insert(this.byUser, connection.userId, connection);
  }

  remove(connection: HubConnection): void {
    for (const channelId of connection.channelIds) erase(this.byChannel, channelId, connection);
    erase(this.byUser, connection.userId, connection);
  }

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

  of(userId: string): HubConnection[] {
    return [...(this.byUser.get(userId) ?? [])];
  }

  joined(channelId: string): HubConnection[] {
    return [...(this.byChannel.get(channelId) ?? [])];
  }

  send<E extends HubEventName>(to: Iterable<HubConnection>, event: E, ...payload: Payload<E>): void {
    const encoded = encodeEvent(event, payload);
    for (const { socket } of new Set(to)) socket.send(encoded);
  }

  toAll<E extends HubEventName>(event: E, ...payload: Payload<E>): void {
    this.send(this.all(), event, ...payload);
  }

  toUsers<E extends HubEventName>(userIds: Iterable<string>, event: E, ...payload: Payload<E>): void {
    this.send(
      [...userIds].flatMap((id) => this.of(id)),
      event,
      ...payload,
    );
  }

  toChannel<E extends HubEventName>(channelId: string, event: E, ...payload: Payload<E>): void {
    this.send(this.joined(channelId), event, ...payload);
  }

  /** Ends the connections that a finished session left open. */
  closeSession(sessionId: string): void {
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
  if (group?.size === 0) groups.delete(key);
}
