import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { WatchCollection, WatchTitleDetails } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import { WatchDialog } from './WatchDialog';

vi.mock('../kit/WatchShareDialog', () => ({
  WatchShareDialog: ({ onClose }: { onClose: () => void }) => (
    <button type="button" onClick={onClose}>
      Send
    </button>
  ),
}));
afterEach(cleanup);

test('the episodes of a title open late, not over what is being written to share it', async () => {
  const title = {
    id: 7,
    kind: 'tv',
    title: 'Night Train',
    genres: [],
    score: 8,
  } as unknown as WatchTitleDetails;
  const entry = { id: 'e', kind: 'tv', tmdbId: 7, title: 'Night Train', status: 'planned', notes: '' };
  const collection = { id: 'c', name: 'Trains', entries: [entry] } as unknown as WatchCollection;
  vi.stubGlobal('matchMedia', () => ({
    matches: false,
    addEventListener: vi.fn(),
    removeEventListener: vi.fn(),
  }));
  let answer = () => {};
  vi.spyOn(watchApi, 'title').mockResolvedValue(title);
  vi.spyOn(watchApi, 'lists').mockResolvedValue([
    { ...collection, description: '', shared: false, count: 1 },
  ]);
  vi.spyOn(watchApi, 'seasons').mockResolvedValue([]);
  vi.spyOn(watchApi, 'list').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(collection);
    }),
  );
  render(<WatchDialog target={{ type: 'title', kind: 'tv', id: 7 }} onClose={vi.fn()} />);
  fireEvent.click(await screen.findByText('Track episodes'));
  fireEvent.click(screen.getByText('Share title'));
  await act(async () => answer());
  fireEvent.click(screen.getByText('Send'));
  expect(await screen.findByText('Save progress')).toBeTruthy();
});
