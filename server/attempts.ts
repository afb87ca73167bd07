/** Counts failures per key, so that secrets can't be found by trying. */
import { Refusal } from './refusal';

const WINDOW_MS = 15 * 60_000;
const MAX_KEYS = 10_000;

export class Attempts {
  private readonly failures = new Map<string, { count: number; until: number }>();

  constructor(private readonly allowed: number) {}

  /** Refuses when too many attempts have failed lately. */
  check(key: string): void {
    const entry = this.failures.get(key);
    if (entry && entry.until < Date.now()) this.failures.delete(key);
    else if (entry && entry.count >= this.allowed) {
      throw new Refusal(429, 'Too many attempts. Try again in 15 minutes.');
    }
  }

  fail(key: string): void {
    const count = (this.failures.get(key)?.count ?? 0) + 1;
    this.failures.delete(key);
    this.failures.set(key, { count, until: Date.now() + WINDOW_MS });
    if (this.failures.size > MAX_KEYS) {
      const [oldest] = this.failures.keys();
      if (oldest !== undefined) this.failures.delete(oldest);
    }
  }

  clear(key: string): void {
    this.failures.delete(key);
  }
}
