/*
 * Renders the panel for an owner and checks that a drag in progress and an open photo both keep to
 * their picture when an earlier one leaves the list.
 */
import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { PhotoBoardPanel } from './PhotoBoardPanel';

afterEach(cleanup);

test('a photo that is dragged or open stays the same when another one is taken off the board', async () => {
  const onMove = vi.fn(async () => undefined);
  const boardOf = (...captions: string[]) => {
    const pins = captions.map((caption) => ({ imageUrl: `/files/${caption}.jpg`, caption }));
    return <PhotoBoardPanel owner {...{ pins, onMove }} onClose={() => undefined} />;
  };
  const { rerender } = render(boardOf('Lake', 'Fire', 'Boat', 'Moon'));
  const figureOf = (caption: string) => screen.getByText(caption).closest('figure') as HTMLElement;
  const start = createEvent.dragStart(figureOf('Boat'));
  // The panel's drag handler writes to `dataTransfer` as soon as a drag starts, so the event needs
  // an object there.
  Object.assign(start, { dataTransfer: { setData() {} } });
  fireEvent(figureOf('Boat'), start);
  // Boat moves from index 2 to 1 in mid-drag, so the drop on Fire has to report 1 to 0.
  rerender(boardOf('Fire', 'Boat', 'Moon'));
  fireEvent.drop(figureOf('Fire'));
  expect(onMove).toHaveBeenCalledExactlyOnceWith(1, 0);

  fireEvent.click(screen.getByRole('button', { name: 'View photo: Boat' }));
  const opened = await screen.findByRole('dialog');
  rerender(boardOf('Boat', 'Moon'));
  expect(opened.querySelector('img')?.src).toContain('Boat');
});
