import type { DenLayout } from '@/core/wire/den';

/** The Den with one photo of a board at another place among the others there. */
export function movePin(den: DenLayout, board: number, from: number, to: number): DenLayout {
  const items = den.items.map((item, index) => {
    const pins = [...(item.pins ?? [])];
    const [moved] = index === board ? pins.splice(from, 1) : [];
    if (!moved) return item;
    pins.splice(to, 0, moved);
    return { ...item, pins };
  });
  return { ...den, items };
}
