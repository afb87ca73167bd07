/** How much of the disk uploads may take, so that one person can't fill it and messages can always be saved. */
import { statfs } from 'node:fs/promises';
import { Refusal } from './refusal';
import type { World } from './state';

/** Of all the room for uploads, nobody alone gets more than this. */
const SHARE_OF_ONE = 1 / 2;
/** What stays free on the disk for everything else: this share of it, but no more than the bytes below. */
const SHARE_KEPT_FREE = 1 / 5;
const MAX_KEPT_FREE_BYTES = 1024 ** 3;
/** In between, what arrives is counted: asking for each piece would slow uploads down. */
const LOOK_EVERY_MS = 1000;

/** An upload that is still on its way, with the bytes that have come. */
interface Arrival {
  ownerId: string;
  bytes: number;
}

export class UploadRoom {
  private readonly arrivals = new Set<Arrival>();
  /** Bytes of the finished uploads by their owners, until there is another. */
  private stored: Map<string | null, number> | undefined;
  private freeOnDisk = 0;
  private lookedAt = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly world: World,
    private readonly folder: string,
    private readonly totalBytes: number,
  ) {
    world.uploads.onChange(() => {
      this.stored = undefined;
    });
  }

  /**
   * Runs an upload, which asks for room with each piece that comes. What was only announced takes none, as it may
   * never come; but what can't fit is refused before it is sent for nothing.
   */
  async receive<T>(
    ownerId: string,
    announcedBytes: number,
    upload: (take: (bytes: number) => Promise<void>) => Promise<T>,
  ): Promise<T> {
    await this.lookAtDisk();
    this.check(ownerId, announcedBytes);
    const arrival: Arrival = { ownerId, bytes: 0 };
    this.arrivals.add(arrival);
    try {
      return await upload(async (bytes) => {
        await this.lookAtDisk();
        try {
          this.check(ownerId, bytes);
        } catch (refusal) {
          // Its room is for the others at once. Otherwise two that compete for the last of it would both fail.
          this.arrivals.delete(arrival);
          throw refusal;
        }
        arrival.bytes += bytes;
        this.freeOnDisk -= bytes;
      });
    } finally {
      this.arrivals.delete(arrival);
      // A broken upload has given its room back.
      this.lookedAt = Number.NEGATIVE_INFINITY;
    }
  }

  /** What is taken of the room that there is for all together. */
  async status(): Promise<{ usedBytes: number; maxBytes: number }> {
    await this.lookAtDisk();
    const { used, room } = this.measure(null);
    return { usedBytes: used, maxBytes: room };
  }

  private async lookAtDisk(): Promise<void> {
    if (performance.now() - this.lookedAt < LOOK_EVERY_MS) return;
    const { bavail, blocks, bsize } = await statfs(this.folder);
    const keptFree = Math.min(MAX_KEPT_FREE_BYTES, blocks * bsize * SHARE_KEPT_FREE);
    this.freeOnDisk = Math.max(0, bavail * bsize - keptFree);
    this.lookedAt = performance.now();
  }

  private measure(ownerId: string | null): { used: number; usedByOwner: number; room: number } {
    this.stored ??= this.sumUp();
    let used = 0;
    for (const size of this.stored.values()) used += size;
    let usedByOwner = this.stored.get(ownerId) ?? 0;
    for (const arrival of this.arrivals) {
      used += arrival.bytes;
      if (arrival.ownerId === ownerId) usedByOwner += arrival.bytes;
    }
    return { used, usedByOwner, room: Math.min(this.totalBytes, used + this.freeOnDisk) };
  }

  private check(ownerId: string, bytes: number): void {
    const { used, usedByOwner, room } = this.measure(ownerId);
    const forAll = room - used;
    // On a small disk, the share of one is that of the room there really is.
    const forOwner = room * SHARE_OF_ONE - usedByOwner;
    if (bytes <= Math.min(forAll, forOwner)) return;
    throw new Refusal(
      507,
      forAll < forOwner ? 'There is no room left for this file.' : 'You have no room left for this file.',
    );
  }

  private sumUp(): Map<string | null, number> {
    const sums = new Map<string | null, number>();
    for (const { ownerId, size } of this.world.uploads.values()) {
      sums.set(ownerId, (sums.get(ownerId) ?? 0) + size);
    }
    return sums;
  }
}
