/** Limits how often something may be tried, so that secrets can't be found by guessing. */
import { Refusal } from './refusal';

const WINDOW_MS = 15 * 60_000;

export class Attempts {
  /** The latest last. None is dropped early: whoever could fill the list would wipe out what was counted before. */
  private readonly lately = new Map<string, { count: number; until: number }>();

  constructor(private readonly allowed: number) {}

  /**
   * Counts before the outcome is known: many attempts at once must not pass as the first. It is for what is truly
   * tried, so passwords count when their turn to be checked has come. That also keeps the list short.
   */
  count(key: string): void {
    const time = performance.now();
    for (const [old, { until }] of this.lately) {
      if (until > time) break;
      this.lately.delete(old);
    }
    const count = this.lately.get(key)?.count ?? 0;
    if (count >= this.allowed) throw new Refusal(429, 'Too many attempts. Try again in 15 minutes.');
    this.lately.delete(key);
    this.lately.set(key, { count: count + 1, until: time + WINDOW_MS });
  }

  /** Forgets them after a success. */
  clear(key: string): void {
    this.lately.delete(key);
  }
}
