/**
 * Lets dear work run one piece at a time. Those who wait take turns by where they come from, and the newest of each
 * goes first: a crowd from one place holds up neither the others nor somebody who comes after it.
 */
import { Refusal } from './refusal';

/** A school class signs in from one address, and all of it has to get through before the pages give up. */
const MAX_WAITING_EACH = 100;

export class FairQueue {
  private readonly waiting = new Map<string, (() => Promise<void>)[]>();
  private isBusy = false;

  /** `refusal` is what somebody reads whose line is full. */
  constructor(private readonly refusal: string) {}

  run<T>(from: string, work: () => Promise<T>): Promise<T> {
    const line = this.waiting.get(from) ?? [];
    if (line.length >= MAX_WAITING_EACH) return Promise.reject(new Refusal(429, this.refusal));
    this.waiting.set(from, line);
    return new Promise((resolve, reject) => {
      line.push(() => work().then(resolve, reject));
      if (!this.isBusy) void this.goOn();
    });
  }

  private async goOn(): Promise<void> {
    this.isBusy = true;
    for (const [from, line] of this.waiting) {
      const next = line.pop();
      // Whoever had their turn goes to the end, where this loop comes to them again.
      this.waiting.delete(from);
      if (line.length > 0) this.waiting.set(from, line);
      await next?.();
    }
    this.isBusy = false;
  }
}
