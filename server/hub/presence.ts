/** Who is around, away or busy; sent as whole snapshots. */
import type { Activities } from '../activity/activities';
import type { World } from '../state';
import type { HubConnection, HubConnections } from './connections';

export class Presence {
  private readonly more: ((connection: HubConnection) => void)[] = [];
  private last = { online: '', away: '', dnd: '' };

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
    private readonly activities: Activities,
  ) {}

  /** Adds something to what a newcomer is told about who is where. */
  onSend(run: (connection: HubConnection) => void): void {
    this.more.push(run);
  }

  /** Everything at once, for someone who has just connected or asks again. */
  sendTo(connection: HubConnection): void {
    const { online, away, dnd } = this.lists();
    const to = [connection];
    this.hub.send(to, 'PresenceChanged', online);
    this.hub.send(to, 'AwayChanged', away);
    this.hub.send(to, 'DndChanged', dnd);
    this.activities.sendTo(connection);
    for (const run of this.more) run(connection);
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
}
