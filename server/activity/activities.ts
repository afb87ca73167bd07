/** What people play and hear, and who gets to know. */
import type { ActivitySharing, SpotifyActivity } from '@/core/wire/activity';
import { areFriends, memberKey } from '../access';
import type { HubConnection, HubConnections } from '../hub/connections';
import type { UserRecord, World } from '../state';
import { PlayHistory } from './playHistory';

const EVERY_FRIEND: ActivitySharing = { enabled: true, friends: true, serverIds: [] };

export const sharingOf = (user: UserRecord): ActivitySharing => user.activitySharing ?? EVERY_FRIEND;

interface Doing {
  game?: string | null;
  music?: SpotifyActivity | null;
}

export class Activities {
  readonly history: PlayHistory;
  /** As each device tells it, for as long as it is connected: who plays on a computer may have a phone as well. */
  private readonly doing = new Map<HubConnection, Doing>();
  /** What each connection heard last: a change concerns few of them. */
  private readonly told = new WeakMap<HubConnection, string>();

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
  ) {
    this.history = new PlayHistory(world);
  }

  set(device: HubConnection, change: Doing): void {
    const before = this.doing.get(device);
    const doing = { ...before, ...change };
    // Clients repeat themselves now and then.
    if (JSON.stringify(doing) === JSON.stringify(before)) return;
    this.doing.set(device, doing);
    this.changed(device.userId);
  }

  /** The device has gone. */
  end(device: HubConnection): void {
    if (this.doing.delete(device)) this.changed(device.userId);
  }

  /** The person does something else, or lets others know of it. */
  changed(userId: string): void {
    const user = this.world.users.get(userId);
    const { enabled, friends, serverIds } = user ? sharingOf(user) : { ...EVERY_FRIEND, enabled: false };
    const isShared = enabled && (friends || serverIds.length > 0);
    const played = [...this.doing].find(([device, { game }]) => device.userId === userId && game);
    this.history.follow(userId, (isShared && played?.[1].game) || null);
    this.publish();
  }

  /** Tells everyone for whom something has changed; also after people became friends or members, or ceased to be. */
  publish(): void {
    for (const connection of this.hub.all()) this.tell(connection, false);
  }

  sendTo(connection: HubConnection): void {
    this.tell(connection, true);
  }

  /** Whether a person lets another know what they play, hear and watch. */
  lets(userId: string, viewerId: string): boolean {
    if (userId === viewerId) return true;
    const user = this.world.users.get(userId);
    if (!user) return false;
    const { enabled, friends, serverIds } = sharingOf(user);
    const inServer = (id: string) =>
      [userId, viewerId].every((member) => this.world.members.has(memberKey(id, member)));
    return enabled && ((friends && areFriends(this.world, userId, viewerId)) || serverIds.some(inServer));
  }

  private tell(connection: HubConnection, again: boolean): void {
    const { games, music } = this.seenBy(connection.userId);
    const news = JSON.stringify([games, music]);
    if (!again && this.told.get(connection) === news) return;
    this.told.set(connection, news);
    this.hub.send([connection], 'ActivityChanged', games);
    this.hub.send([connection], 'SpotifyActivityChanged', music);
  }

  private seenBy(viewerId: string) {
    const games: Record<string, string> = {};
    const music: Record<string, SpotifyActivity> = {};
    const add = (id: string, doing: Doing) => {
      if ((!doing.game && !doing.music) || !this.lets(id, viewerId)) return;
      if (doing.game) games[id] = doing.game;
      if (doing.music) music[id] = doing.music;
    };
    for (const { id, scene } of this.world.users.values()) if (scene) add(id, scene);
    for (const [{ userId }, doing] of this.doing) add(userId, doing);
    return { games, music };
  }
}
