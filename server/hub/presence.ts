/** Who is around, away or busy, and what people play and hear; sent as whole snapshots. */
import type { GameActivityRecord, SpotifyActivity } from '@/core/wire/records';
import type { World } from '../state';
import type { HubConnection, HubConnections } from './connections';

/** How long people of the demo world have played the game they are seen with. */
const SCENE_MINUTES = 380;

export class Presence {
  private last = { online: '', away: '', dnd: '' };

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
  ) {}

  /** Everything at once, for someone who has just connected or asks again. */
  sendTo(connection: HubConnection): void {
    const { online, away, dnd } = this.lists();
    const { games, music } = this.activities();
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

  private activities() {
    const games: Record<string, string> = {};
    const music: Record<string, SpotifyActivity> = {};
    for (const { id, scene } of this.world.users.values()) {
      if (scene?.game) games[id] = scene.game;
      if (scene?.music) music[id] = scene.music;
    }
    return { games, music };
  }
}
