/*
 * Renders the card with one title, swaps in others and presses "Mark watched" around the swaps,
 * counting how often saveProgress is called. The mock resolves at once and is never reset, so the
 * count of one from the first press has to hold to the end.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import '@/core/ui/secondPress';
import { ContinueCard } from './ContinueCard';
import { saveProgress } from './tracker/saveProgress';

vi.mock('./tracker/saveProgress', () => ({ saveProgress: vi.fn(async () => undefined) }));

test('a double click marks one title as watched, and not the next one as well', async () => {
  const collection = { id: 'evenings', name: 'Evenings' } as WatchCollection;
  const card = (title: string) => {
    const entry = { id: title, title, kind: 'movie', poster: null } as WatchEntry;
    return <ContinueCard pick={{ entry, collection }} reload={async () => undefined} onTrack={() => {}} />;
  };
  const { rerender } = render(card('Low Tide'));
  fireEvent.click(screen.getByText('Mark watched'), { detail: 1 });
  // Waits until the label is back from "Saving...", so that the next press is not held back merely
  // because the first save is still running.
  await screen.findByText('Mark watched');
  rerender(card('Moss'));
  fireEvent.click(screen.getByText('Mark watched'), { detail: 2 });
  expect(saveProgress).toHaveBeenCalledTimes(1);

  // Nor does a press that was meant for the title before, just as another device has gone on with one.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 10_000);
  // The clock now stands ten seconds on, so this press with detail 1 cannot pass for the rest of
  // the double click. What must stop it is that the title under the button has just changed.
  rerender(card('Broth'));
  await act(async () => undefined);
  fireEvent.click(screen.getByText('Mark watched'), { detail: 1 });
  expect(saveProgress).toHaveBeenCalledTimes(1);
});
