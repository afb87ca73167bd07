import { useEffect, useState } from 'react';
import { keptTiles } from './keptTiles';
import { type Slot, syncOkeyRack } from './rackSlots';

const arrangements = keptTiles<readonly Slot[]>('velmora:racks');

/** The order on the rack. A key stands for one player's rack in one game, and stays the same for a component. */
export function useRackSlots(key: string, tiles: readonly number[]) {
  const [kept, setKept] = useState(() => arrangements.get(key) ?? []);
  const slots = syncOkeyRack(kept, tiles);
  // Kept at once: a tile that found its place must not move when another one leaves.
  if (slots !== kept) setKept(slots);
  useEffect(() => {
    arrangements.set(key, slots);
  }, [key, slots]);
  return [slots, setKept] as const;
}
