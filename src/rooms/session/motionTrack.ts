import type { RoomAvatar } from '@/core/wire/lounge';
import { pushMotionSample } from './motion';
import type { MotionSample } from './sceneSession';

/** Lets the smallest delay seen follow clocks that run apart. */
const DRIFT_MS = 0.5;

/** Where everybody was when, on this page's clock. */
export class MotionTrack {
  readonly samples = new Map<string, MotionSample[]>();
  private readonly clockOffsets = new Map<string, number>();

  add({ connectionId, x, z, heading, sentAt }: RoomAvatar): void {
    const samples = this.samples.get(connectionId) ?? [];
    this.samples.set(connectionId, samples);
    pushMotionSample(samples, { t: this.timeOf(connectionId, sentAt), x, z, heading });
  }

  forget(connectionId: string): void {
    this.samples.delete(connectionId);
    this.clockOffsets.delete(connectionId);
  }

  clear(): void {
    this.samples.clear();
  }

  /** Movers tell their own time, which takes out how unevenly their messages arrive. */
  private timeOf(connectionId: string, sentAt: number | undefined): number {
    const now = performance.now();
    if (!Number.isFinite(sentAt)) return now;
    const delay = now - (sentAt as number);
    const offset = Math.min(
      (this.clockOffsets.get(connectionId) ?? Number.POSITIVE_INFINITY) + DRIFT_MS,
      delay,
    );
    this.clockOffsets.set(connectionId, offset);
    return (sentAt as number) + offset;
  }
}
