/** How much of the disk uploads may take, so that one person can't fill it and messages can always be saved. */
import { statfs } from 'node:fs/promises';
import { Refusal } from './refusal';
import type { World } from './state';

/** Of all the room for uploads, nobody alone gets more than this. */
const SHARE_OF_ONE = 1 / 2;
/** What stays free on the disk for everything else: this share of it, but no more than the bytes below. */
const SHARE_KEPT_FREE = 1 / 5;
const MAX_KEPT_FREE_BYTES = 1024 ** 3;

interface Claim {
  bytes: number;
  /** Says why there are no more. */
  refusal: Refusal;
}

export class UploadRoom {
  /** For uploads that are still on their way, by their owners. */
  private readonly claims = new Map<Claim, string>();

  constructor(
    private readonly world: World,
    private readonly folder: string,
    private readonly totalBytes: number,
  ) {}

  /** Sets room aside while an upload runs: as much as is wanted, or what there is. */
  async claim<T>(ownerId: string, wantedBytes: number, upload: (claim: Claim) => Promise<T>): Promise<T> {
    const { bavail, blocks, bsize } = await statfs(this.folder);
    const keptFree = Math.min(MAX_KEPT_FREE_BYTES, blocks * bsize * SHARE_KEPT_FREE);
    let stored = 0;
    let storedByOwner = 0;
    for (const { size, ownerId: uploader } of this.world.uploads.values()) {
      stored += size;
      if (uploader === ownerId) storedByOwner += size;
    }
    let claimed = 0;
    for (const [{ bytes }, claimant] of this.claims) {
      claimed += bytes;
      if (claimant === ownerId) storedByOwner += bytes;
    }
    const forAll = Math.min(this.totalBytes - stored, bavail * bsize - keptFree) - claimed;
    const forOwner = this.totalBytes * SHARE_OF_ONE - storedByOwner;
    const words =
      forAll < forOwner ? 'There is no room left for this file.' : 'You have no room left for this file.';
    const claim: Claim = {
      bytes: Math.max(0, Math.floor(Math.min(wantedBytes, forAll, forOwner))),
      refusal: new Refusal(507, words),
    };
    this.claims.set(claim, ownerId);
    try {
      return await upload(claim);
    } finally {
      this.claims.delete(claim);
    }
  }
}
