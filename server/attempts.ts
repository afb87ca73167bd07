/** Limits how often something may be tried, so that secrets can't be found by guessing. */
import { Refusal } from './refusal';

const WINDOW_MS = 15 * 60_000;
const MAX_KEYS = 10_000;

export class Attempts {
  private readonly lately = new Map<string, { count: number; until: number }>();

  constructor(private readonly allowed: number) {}

  /** Counts before the outcome is known: many attempts at once must not pass as the first. */
  count(key: string): void {
    const entry = this.lately.get(key);
    const count = entry && entry.until > performance.now() ? entry.count : 0;
    if (count >= this.allowed) throw new Refusal(429, 'Too many attempts. Try again in 15 minutes.');
    this.lately.delete(key);
    this.lately.set(key, { count: count + 1, until: performance.now() + WINDOW_MS });
    const [oldest] = this.lately.keys();
    if (this.lately.size > MAX_KEYS && oldest !== undefined) this.lately.delete(oldest);
  }

  /** Forgets them after a success. */
  clear(key: string): void {
    this.lately.delete(key);
  }
}
