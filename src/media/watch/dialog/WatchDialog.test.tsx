/*
 * Runs the whole dialog against a mocked `watchApi`, to check what happens when its parts meet:
 * episodes that load late while a title is being shared, and a new collection's name that is typed
 * but not yet used. The results are read from the texts on screen, the `onClose` mock and the
 * target store.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SharedWatchCollection, WatchCollection, WatchTitleDetails } from '@/core/wire/watch';
import { useWatchTargetStore } from '@/media/watchTarget';
import { watchApi } from '../watchApi';
import { WatchDialog } from './WatchDialog';

// Reduced to one button that closes it, so `Send` stands for being done with sharing.
vi.mock('../kit/WatchShareDialog', () => ({
  WatchShareDialog: ({ onClose }: { onClose: () => void }) => (
    <button type="button" onClick={onClose}>
      Send
    </button>
  ),
}));
beforeEach(() => {
  // The dialog asks for a media query, and jsdom has no `matchMedia` of its own.
  vi.stubGlobal('matchMedia', () => ({
    matches: false,
    addEventListener: vi.fn(),
    removeEventListener: vi.fn(),
  }));
});
afterEach(cleanup);

test.each([
  ['open once the title is shared', false],
  ['stay closed for whoever writes meanwhile', true],
])('the episodes of a title that come late %s', async (_, isWriting) => {
  // Only some of the fields are given, hence the cast; the view falls back for a missing year,
  // overview or trailer.
  const title = {
    id: 7,
    kind: 'tv',
    title: 'Night Train',
    genres: [],
    score: 8,
  } as unknown as WatchTitleDetails;
  // Same kind and TMDB id as the title, so the collection holds that title already.
  const entry = { id: 'e', kind: 'tv', tmdbId: 7, title: 'Night Train', status: 'planned', notes: '' };
  const collection = { id: 'c', name: 'Trains', entries: [entry] } as unknown as WatchCollection;
  let answer = () => {};
  vi.spyOn(watchApi, 'title').mockResolvedValue(title);
  vi.spyOn(watchApi, 'lists').mockResolvedValue([
    { ...collection, description: '', shared: false, count: 1 },
  ]);
  vi.spyOn(watchApi, 'seasons').mockResolvedValue([]);
  // The promise's function runs at once, so `answer` is replaced before the dialog is rendered.
  // `list` then stays pending until the test calls it.
  vi.spyOn(watchApi, 'list').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(collection);
    }),
  );
  render(<WatchDialog target={{ type: 'title', kind: 'tv', id: 7 }} onClose={vi.fn()} />);
  fireEvent.click(await screen.findByText('Track episodes'));
  fireEvent.click(screen.getByText('Share title'));
  // Typing anywhere in the page while the collection is still loading is what should keep the
  // tracker closed.
  if (isWriting) fireEvent(document.body, new InputEvent('input'));
  await act(async () => answer());
  // The tracker waits for the share dialog to close, so only now can the two cases differ.
  fireEvent.click(screen.getByText('Send'));
  expect(await screen.findByText(isWriting ? 'Track episodes' : 'Save progress')).toBeTruthy();
});

test('a new collection’s name is not lost by looking at a title that is to go there', async () => {
  const entry = { id: 'e', kind: 'tv', tmdbId: 7, title: 'Night Train', status: 'planned' };
  const shared = { name: 'Trains', ownerName: 'Ada', entries: [entry] } as unknown as SharedWatchCollection;
  vi.spyOn(watchApi, 'shared').mockResolvedValue(shared);
  vi.spyOn(watchApi, 'lists').mockResolvedValue([]);
  render(<WatchDialog target={{ type: 'list', token: 't' }} onClose={vi.fn()} />);
  fireEvent.change(await screen.findByLabelText('New collection name'), { target: { value: 'By rail' } });
  // Details would open the title in place of this dialog, and the typed name would go with it; so
  // a question has to come first.
  fireEvent.click(screen.getByText('Details'));
  fireEvent.click(screen.getByText('Keep editing'));
  // A target still null shows that the title was not opened.
  expect(useWatchTargetStore.getState().target).toBeNull();
});

test('a new collection’s name holds nobody up who has chosen another collection after all', async () => {
  const shared = { name: 'Trains', ownerName: 'Ada', entries: [] } as unknown as SharedWatchCollection;
  const known = { id: 'c', name: 'Boats', description: '', shared: false, count: 0 };
  vi.spyOn(watchApi, 'shared').mockResolvedValue(shared);
  vi.spyOn(watchApi, 'lists').mockResolvedValue([known]);
  const onClose = vi.fn();
  render(<WatchDialog target={{ type: 'list', token: 't' }} onClose={onClose} />);
  const leave = () => fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  const choose = (value: string) =>
    fireEvent.change(screen.getByLabelText('Save to collection'), { target: { value } });
  await screen.findByText('Boats');
  // The empty value is the option for a new collection; choosing it brings up the name field
  // whatever was selected before.
  choose('');
  fireEvent.change(screen.getByLabelText('New collection name'), { target: { value: 'By rail' } });
  leave();
  expect(onClose).not.toHaveBeenCalled();
  // The name `By rail` is still held, but with a collection chosen it no longer counts as unsaved,
  // so the same key now closes the dialog.
  choose('c');
  leave();
  expect(onClose).toHaveBeenCalledOnce();
});
