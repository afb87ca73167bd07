/** How long people play each game, day by day, for the 30 days that others may look back on. */
import type { GameActivityRecord } from '@/core/wire/activity';
import type { World } from '../state';

const DAY_MS = 24 * 60 * 60_000;
const MINUTE_MS = 60_000;
export const HISTORY_DAYS = 30;

export const dayOf = (time: number): string => new Date(time).toISOString().slice(0, 10);
const oldestDay = (now = Date.now()): string => dayOf(now - HISTORY_DAYS * DAY_MS);

export class PlayHistory {
  /** What is played now and is not written down yet, by user id. */
  private readonly running = new Map<string, { game: string; since: number }>();

  constructor(private readonly world: World) {}

  /** What a person plays from now on, as far as others may know. */
  follow(userId: string, game: string | null): void {
    this.write(userId);
    if (game) this.running.set(userId, { game, since: performance.now() });
    else this.running.delete(userId);
  }

  /** Called now and then, so that a crash costs minutes and not evenings. */
  catchUp(): void {
    for (const userId of this.running.keys()) this.write(userId);
    const oldest = oldestDay();
    for (const { id, day } of this.world.playedGames.values()) {
      if (day < oldest) this.world.playedGames.delete(id);
    }
  }

  /** Each person's games, the latest first. */
  of(userIds: ReadonlySet<string>): GameActivityRecord[] {
    for (const userId of userIds) this.write(userId);
    const oldest = oldestDay();
    const totals = new Map<string, { userId: string; game: string; ms: number; lastPlayedAt: string }>();
    for (const { userId, game, day, ms, lastPlayedAt } of this.world.playedGames.values()) {
      if (!userIds.has(userId) || day < oldest) continue;
      const key = `${userId}:${game}`;
      const total = totals.get(key) ?? { userId, game, ms: 0, lastPlayedAt };
      total.ms += ms;
      if (lastPlayedAt > total.lastPlayedAt) total.lastPlayedAt = lastPlayedAt;
      totals.set(key, total);
    }
    return [...totals.values()]
      .map(({ ms, ...record }) => ({ ...record, minutes: Math.floor(ms / MINUTE_MS) }))
      .sort((a, b) => b.lastPlayedAt.localeCompare(a.lastPlayedAt));
  }

  private write(userId: string): void {
    const played = this.running.get(userId);
    if (!played) return;
    const { game, since } = played;
    played.since = performance.now();
    const now = Date.now();
    const day = dayOf(now);
    const id = `${userId}:${day}:${game}`;
    const record =
      this.world.playedGames.get(id) ??
      this.world.playedGames.add({ id, userId, game, day, ms: 0, lastPlayedAt: '' });
    record.ms += Math.round(played.since - since);
    record.lastPlayedAt = new Date(now).toISOString();
  }
}
