import '@/core/ui/styles/index.css';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { DEN_ITEM_CATALOG, type DenItemType } from '@/core/den/itemCatalog';
import { defaultDen, makeItem } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';
import { DenEditor } from '@/den/editor/DenEditor';

// The editor alone, without the 3D room beside it, on the largest Den with as much in it as anybody would want.

const kinds = Object.keys(DEN_ITEM_CATALOG) as DenItemType[];

const fullDen = (): DenLayout => ({
  ...defaultDen(),
  size: 24,
  items: Array.from({ length: 300 }, (_, n) =>
    makeItem(kinds[n % kinds.length] ?? 'sofa', (n % 20) * 1.15 - 11, Math.floor(n / 20) * 1.5 - 11, n % 4),
  ),
  walls: Array.from({ length: 80 }, (_, n) => {
    const [x, z] = [(n % 10) * 2 - 11, Math.floor(n / 10) * 2.5 - 11];
    return { x1: x, z1: z, x2: x + 1, z2: z };
  }),
});

function Lab() {
  const [den, setDen] = useState(fullDen);
  const nothing = () => undefined;
  return (
    <DenEditor data={den} onChange={setDen} onSave={nothing} onCancel={nothing} saving={false} error="" />
  );
}

const root = document.body.appendChild(document.createElement('div'));
root.style.cssText = 'position: fixed; inset: 0; --live-width: 392px; --live-height: 226px; --live-top: 68px';
createRoot(root).render(<Lab />);
