/** Lets people do something a few times at once, and from then on only at its pace. */
export interface Pace {
  atOnce: number;
  /** How long it takes until one more is possible. */
  everyMs: number;
}

const MAX_IDLE_KEYS = 10_000;

export class Pauses {
  /** When each key has its full allowance back. Not on the clock of the wall, which somebody may set. */
  private readonly restedAt = new Map<string, number>();

  /** Counts one more and gives 0, or gives the milliseconds until that is possible. */
  take(key: string, { atOnce, everyMs }: Pace): number {
    const time = performance.now();
    const restedAt = Math.max(time, this.restedAt.get(key) ?? 0) + everyMs;
    const waitMs = restedAt - time - atOnce * everyMs;
    if (waitMs > 0) return waitMs;
    if (this.restedAt.size >= MAX_IDLE_KEYS) this.forgetRested(time);
    this.restedAt.set(key, restedAt);
    return 0;
  }

  private forgetRested(time: number): void {
    for (const [key, at] of this.restedAt) if (at <= time) this.restedAt.delete(key);
  }
}
