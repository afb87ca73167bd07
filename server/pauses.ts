import { Refusal } from './refusal';

/** Lets people do something a few times at once, and from then on only at its pace. */
export interface Pace {
  atOnce: number;
  /** How long it takes until one more is possible. */
  everyMs: number;
}

/** The paces of a set of calls. Those that are not listed share one. */
export interface CallPaces<Call extends string> {
  calls: { readonly [C in Call]?: Pace };
  others: Pace;
  /** What somebody reads who is too fast. */
  refusal: string;
}

const MAX_IDLE_KEYS = 10_000;

export class Pauses {
  /** When each key has its full allowance back. Not on the clock of the wall, which somebody may set. */
  private readonly restedAt = new Map<string, number>();

  /** `isOff` never lets anybody wait. */
  constructor(private readonly isOff = false) {}

  /** Counts one more, or several, and gives 0; or gives the milliseconds until that is possible. */
  take(key: string, pace: Pace, count = 1): number {
    const { restedAt, waitMs } = this.after(key, pace, count);
    if (waitMs === 0) this.keep(key, restedAt);
    return waitMs;
  }

  /** Counts what has happened already, and gives the milliseconds to rest for it. */
  spend(key: string, pace: Pace, count: number): number {
    const { restedAt, waitMs } = this.after(key, pace, count);
    this.keep(key, restedAt);
    return waitMs;
  }

  /** Counts a person's call, or refuses it when they are too fast. */
  check<Call extends string>(userId: string, call: Call, { calls, others, refusal }: CallPaces<Call>): void {
    if (this.take(`${userId} ${call}`, calls[call] ?? others) > 0) throw new Refusal(429, refusal);
  }

  private after(key: string, { atOnce, everyMs }: Pace, count: number): { restedAt: number; waitMs: number } {
    const time = performance.now();
    const restedAt = Math.max(time, this.restedAt.get(key) ?? 0) + count * everyMs;
    // Fractions of a millisecond are left over from adding and subtracting, and nobody is to be refused for them.
    const waitMs = Math.max(0, Math.round(restedAt - time - atOnce * everyMs));
    return { restedAt, waitMs: this.isOff ? 0 : waitMs };
  }

  private keep(key: string, restedAt: number): void {
    if (this.restedAt.size >= MAX_IDLE_KEYS) this.forgetRested(performance.now());
    this.restedAt.set(key, restedAt);
  }

  private forgetRested(time: number): void {
    for (const [key, at] of this.restedAt) if (at <= time) this.restedAt.delete(key);
  }
}
