/** Who is around, away or busy, and what people play and hear; sent as whole snapshots. */
import type { GameActivityRecord, SpotifyActivity } from '@/core/wire/activity';
import { areFriends, memberKey } from '../access';
import type { World } from '../state';
import type { HubConnection, HubConnections } from './connections';

/** How long people of the demo world have played the game they are seen with. */
const SCENE_MINUTES = 380;

interface Doing {
  game?: string | null;
  music?: SpotifyActivity | null;
}

export class Presence {
  private last = { online: '', away: '', dnd: '' };
  /** What connected people play and hear, by user id. */
  private readonly doing = new Map<string, Doing>();

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
  ) {}

  /** Everything at once, for someone who has just connected or asks again. */
  sendTo(connection: HubConnection): void {
    const { online, away, dnd } = this.lists();
    const { games, music } = this.activities(connection.userId);
    const to = [connection];
    this.hub.send(to, 'PresenceChanged', online);
    this.hub.send(to, 'AwayChanged', away);
    this.hub.send(to, 'DndChanged', dnd);
    this.hub.send(to, 'DenPresenceState', []);
    this.hub.send(to, 'ActivityChanged', games);
    this.hub.send(to, 'SpotifyActivityChanged', music);
    this.hub.send(to, 'LoungePresenceState', []);
  }

  /** Tells everyone about the lists that differ from what they were told last. */
  publish(): void {
    const { online, away, dnd } = this.lists();
    const next = { online: online.join(), away: away.join(), dnd: dnd.join() };
    if (next.online !== this.last.online) this.hub.toAll('PresenceChanged', online);
    if (next.away !== this.last.away) this.hub.toAll('AwayChanged', away);
    if (next.dnd !== this.last.dnd) this.hub.toAll('DndChanged', dnd);
    this.last = next;
  }

  /** Someone has come or gone. */
  connectionsChanged(userId: string): void {
    this.publish();
    if (this.hub.of(userId).length === 0 && this.doing.delete(userId)) this.publishActivities();
  }

  setDoing(userId: string, change: Doing): void {
    const before = this.doing.get(userId);
    const doing = { ...before, ...change };
    // Clients repeat themselves now and then.
    if (JSON.stringify(doing) === JSON.stringify(before)) return;
    this.doing.set(userId, doing);
    this.publishActivities();
  }

  /** Each person is told of those who let them know. */
  publishActivities(): void {
    for (const connection of this.hub.all()) {
      const { games, music } = this.activities(connection.userId);
      this.hub.send([connection], 'ActivityChanged', games);
      this.hub.send([connection], 'SpotifyActivityChanged', music);
    }
  }

  private lets(userId: string, viewerId: string): boolean {
    if (userId === viewerId) return true;
    const sharing = this.world.users.get(userId)?.activitySharing;
    if (!sharing) return areFriends(this.world, userId, viewerId);
    const inServer = (id: string) =>
      [userId, viewerId].every((member) => this.world.members.has(memberKey(id, member)));
    return (
      sharing.enabled &&
      ((sharing.friends && areFriends(this.world, userId, viewerId)) || sharing.serverIds.some(inServer))
    );
  }

  gamesOf(userIds: string[]): GameActivityRecord[] {
    return userIds.flatMap((userId) => {
      const scene = this.world.users.get(userId)?.scene;
      // People of the demo world are at it whenever one looks.
      const lastPlayedAt = new Date().toISOString();
      return scene?.game ? [{ userId, game: scene.game, minutes: SCENE_MINUTES, lastPlayedAt }] : [];
    });
  }

  private lists() {
    const online: string[] = [];
    const away: string[] = [];
    const dnd: string[] = [];
    for (const user of this.world.users.values()) {
      const connections = this.hub.of(user.id);
      const scene = user.scene?.presence ?? 'offline';
      if (connections.length === 0 && scene === 'offline') continue;
      online.push(user.id);
      const status = connections.length === 0 ? scene : user.status;
      if (status === 'dnd') dnd.push(user.id);
      if (status === 'idle' || (connections.length > 0 && connections.every((one) => one.away))) {
        away.push(user.id);
      }
    }
    return { online, away, dnd };
  }

  private activities(viewerId: string) {
    const games: Record<string, string> = {};
    const music: Record<string, SpotifyActivity> = {};
    for (const { id, scene } of this.world.users.values()) {
      if (scene?.game) games[id] = scene.game;
      if (scene?.music) music[id] = scene.music;
    }
    for (const [id, doing] of this.doing) {
      if (!this.lets(id, viewerId)) continue;
      if (doing.game) games[id] = doing.game;
      if (doing.music) music[id] = doing.music;
    }
    return { games, music };
  }
}
