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

  /** Counts one more and gives 0, or gives the milliseconds until that is possible. */
  take(key: string, { atOnce, everyMs }: Pace): number {
    const time = performance.now();
    const restedAt = Math.max(time, this.restedAt.get(key) ?? 0) + everyMs;
    const waitMs = restedAt - time - atOnce * everyMs;
    if (waitMs > 0 && !this.isOff) return waitMs;
    if (this.restedAt.size >= MAX_IDLE_KEYS) this.forgetRested(time);
    this.restedAt.set(key, restedAt);
    return 0;
  }

  /** Counts a person's call, or refuses it when they are too fast. */
  check<Call extends string>(userId: string, call: Call, { calls, others, refusal }: CallPaces<Call>): void {
    if (this.take(`${userId} ${call}`, calls[call] ?? others) > 0) throw new Refusal(429, refusal);
  }

  private forgetRested(time: number): void {
    for (const [key, at] of this.restedAt) if (at <= time) this.restedAt.delete(key);
  }
}
