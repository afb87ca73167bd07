/*
 * Presses the picker's buttons in quick succession and checks how often `onChange` fires. The
 * picker keeps no marks of its own, so the test plays the parent: `picker(count)` builds an entry
 * with the first `count` episodes marked, and each `rerender` stands for the parent taking a
 * change in. `detail` is the browser's click count, 2 for the second half of a double click.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { WatchEntry } from '@/core/wire/watch';
import '@/core/ui/secondPress';
import { watchApi } from '../watchApi';
import { EpisodePicker } from './EpisodePicker';

test('a double click marks the next episode, and not the one after it as well', async () => {
  const episodes = [1, 2, 3].map((number) => ({ number, name: `Night ${number}`, airDate: '2020-01-01' }));
  vi.spyOn(watchApi, 'seasons').mockResolvedValue([
    { number: 1, name: 'Season 1', episodeCount: 3 },
  ] as never);
  vi.spyOn(watchApi, 'episodes').mockResolvedValue({ episodes } as never);
  const onChange = vi.fn();
  const picker = (count: number) => {
    const watchedEpisodes = episodes.slice(0, count).map(({ number: episode }) => ({ season: 1, episode }));
    const entry = { season: 1, episode: count, watchedEpisodes } as WatchEntry;
    return <EpisodePicker tmdbId={7} entry={entry} onChange={onChange} />;
  };
  const { rerender } = render(picker(0));
  fireEvent.click(await screen.findByText(/Mark next watched: E1/), { detail: 1 });
  rerender(picker(1));
  fireEvent.click(screen.getByText(/Mark next watched: E2/), { detail: 2 });
  // The second press landed on a button that by then read E2, so one call means it was not taken
  // for a new choice.
  expect(onChange).toHaveBeenCalledOnce();

  // Nor does it take a mark back at once.
  fireEvent.click(screen.getByLabelText(/^S1 E2/), { detail: 1 });
  rerender(picker(2));
  fireEvent.click(screen.getByLabelText(/^S1 E2/), { detail: 2 });
  expect(onChange).toHaveBeenCalledTimes(2);

  // Nor is the one after it marked by a press that comes just as another device has marked this one.
  rerender(picker(1));
  await act(async () => undefined);
  // The clock then stands ten seconds on, so the press below is measured against the marks that
  // have just arrived, not against the presses above.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 10_000);
  rerender(picker(2));
  await act(async () => undefined);
  fireEvent.click(screen.getByText(/Mark next watched: E3/), { detail: 1 });
  expect(onChange).toHaveBeenCalledTimes(2);
});
