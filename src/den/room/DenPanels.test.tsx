/*
 * Opens one of two photo boards, swaps their order in the layout and expects the same board to
 * stay open.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { DenPanels } from './DenPanels';

afterEach(cleanup);

test('an open photo board stays the same one when its owner furnishes on another device', async () => {
  const boardWith = (caption: string, x: number): DenItem => ({
    ...{ type: 'photoBoard', x, z: 0, rot: 0 },
    pins: [{ imageUrl: `/files/${caption}.jpg`, caption }],
  });
  const [lake, boat] = [boardWith('Lake', 1), boardWith('Boat', 5)];
  const panelsFor = (...items: DenItem[]) => {
    // The cast lets the test pass just the props needed to show a photo board.
    const shared = { den: { items } as DenLayout, open: boat, isOwner: false, ownerId: 'ada' };
    return <DenPanels {...(shared as unknown as Parameters<typeof DenPanels>[0])} />;
  };
  const { rerender } = render(panelsFor(lake, boat));
  await screen.findByText('Boat');
  // Boat moves from index 1 to 0. A panel that held on to the index would now show Lake.
  rerender(panelsFor(boat, lake));
  expect(screen.queryByText('Boat')).toBeTruthy();
});
