import { deviceValues } from '@/core/state/storedValues';
import type { StoreRegion } from '@/core/wire/media';

const STORED_AS = 'velmora:steamRegion';

/** The regions of the store that prices can come from; the first is the usual one. */
export const STORE_REGIONS: readonly (readonly [StoreRegion, string])[] = [
  ['de', 'EUR · Germany'],
  ['us', 'USD · United States'],
  ['gb', 'GBP · United Kingdom'],
];

let region: StoreRegion | undefined;

export function getSteamRegion(): StoreRegion {
  const stored = deviceValues.read(STORED_AS);
  region ??= STORE_REGIONS.find(([name]) => name === stored)?.[0] ?? 'de';
  return region;
}

export function setSteamRegion(next: StoreRegion): void {
  region = next;
  deviceValues.write(STORED_AS, next);
}
