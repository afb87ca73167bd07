import type { DenLayout } from '@/core/wire/den';
import { moveEntry } from '../boards/moveEntry';

/** The Den with one photo of a board at another place among the others there. */
export function movePin(den: DenLayout, board: number, from: number, to: number): DenLayout {
  const items = den.items.map((item, index) =>
    index === board && item.pins ? { ...item, pins: moveEntry(item.pins, from, to) } : item,
  );
  return { ...den, items };
}
