import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import { WatchProgressTracker } from './WatchProgressTracker';

afterEach(cleanup);

test('a note can be written on while an episode that was marked is being saved', async () => {
  const entry = { id: 'e', kind: 'tv', tmdbId: 7, season: 0, episode: 0, status: 'planned', notes: 'Ra' };
  const episodes = [{ number: 1, name: 'Night 1', airDate: '2020-01-01' }];
  vi.spyOn(watchApi, 'seasons').mockResolvedValue([{ number: 1, name: 'One', episodeCount: 1 }] as never);
  vi.spyOn(watchApi, 'episodes').mockResolvedValue({ episodes } as never);
  vi.spyOn(watchApi, 'list').mockResolvedValue({ entries: [entry] } as never);
  let answer = () => {};
  vi.spyOn(watchApi, 'progress').mockImplementation(
    (_id, work) =>
      new Promise((resolve) => {
        answer = () => resolve({ entries: [{ ...work }] } as WatchCollection);
      }),
  );
  render(
    <WatchProgressTracker
      collectionId="c"
      entry={entry as unknown as WatchEntry}
      onSaved={() => {}}
      onClose={() => {}}
    />,
  );
  fireEvent.click(await screen.findByText(/Mark next watched: E1/));
  await vi.waitFor(() => expect(watchApi.progress).toHaveBeenCalled());
  const notes = screen.getByLabelText<HTMLTextAreaElement>('Private notes');
  expect(notes.matches(':disabled')).toBe(false);
  fireEvent.change(notes, { target: { value: 'Rake' } });
  await act(async () => answer());
  expect(screen.getByText('Progress saved.')).toBeTruthy();
  expect(notes.value).toBe('Rake');
  expect(screen.getByLabelText<HTMLSelectElement>('Status').value).toBe('watching');
});
