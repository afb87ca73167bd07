import { DEN_ITEM_CATALOG, type DenItemType } from '@/core/den/itemCatalog';
import { defaultDen, makeItem } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';

const kinds = Object.keys(DEN_ITEM_CATALOG) as DenItemType[];

/** The largest Den with as much in it as anybody would want. The first piece is a sofa. */
export const fullDen = (): DenLayout => ({
  ...defaultDen(),
  size: 24,
  items: Array.from({ length: 300 }, (_, n) =>
    makeItem(kinds[n % kinds.length] ?? 'sofa', (n % 20) - 9.5, Math.floor(n / 20) * 1.35 - 9.5, n % 4),
  ),
  walls: Array.from({ length: 80 }, (_, n) => {
    const [x, z] = [(n % 10) * 2 - 11, Math.floor(n / 10) * 2.5 - 11];
    return { x1: x, z1: z, x2: x + 1, z2: z };
  }),
});
