import { deviceValues } from '@/core/state/storedValues';

const STORED_AS = 'velmora:steamRegion';

/** The regions of the store that prices can come from; the first is the usual one. */
export const STORE_REGIONS = [
  ['de', 'EUR · Germany'],
  ['us', 'USD · United States'],
  ['gb', 'GBP · United Kingdom'],
] as const;
export type StoreRegion = (typeof STORE_REGIONS)[number][0];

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
