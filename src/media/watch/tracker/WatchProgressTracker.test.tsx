/*
 * Runs the whole tracker against a pretended server and checks what becomes of marks and notes
 * when saves overlap, fail or meet changes from another device. `stored` plays the server's copy:
 * the mocked `list` reads it, and in most tests the mocked `progress` replaces it. `openTracker`
 * leaves each save hanging until the test answers it, which lets a test act in the middle of one.
 * A `focus` event on the window makes the tracker ask for the list again, as if news had come from
 * elsewhere.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import { WatchProgressTracker } from './WatchProgressTracker';

// Unmounts what a test rendered, so that `screen` finds a single tracker in the next one.
afterEach(cleanup);

/** What one test leaves unsaved is kept for its entry alone. */
let opened = 0;

/** Each answer to a save is given by the test. */
function openTracker() {
  const episodes = [1, 2].map((number) => ({ number, name: `Night ${number}`, airDate: '2020-01-01' }));
  vi.spyOn(watchApi, 'seasons').mockResolvedValue([
    { number: 1, name: 'Season 1', episodeCount: 2 },
  ] as never);
  vi.spyOn(watchApi, 'episodes').mockResolvedValue({ episodes } as never);
  // No `watchedEpisodes` here: the entry starts with nothing marked.
  let stored = {
    id: `series ${++opened}`,
    kind: 'tv',
    tmdbId: 7,
    status: 'planned',
    season: 0,
    episode: 0,
    notes: '',
  } as WatchEntry;
  // Reads `stored` at each call, so a later list shows what has been saved by then.
  vi.spyOn(watchApi, 'list').mockImplementation(async () => ({ entries: [stored] }) as WatchCollection);
  const answers: ((failure?: Error) => void)[] = [];
  vi.spyOn(watchApi, 'progress').mockImplementation(
    (_, entry) =>
      new Promise((resolve, reject) => {
        // Called without an argument it stores the entry and resolves; called with an error it
        // rejects and leaves `stored` as it was.
        answers.push((failure) => {
          if (failure) return reject(failure);
          // A copy, so that the server's entry shares no objects with the tracker's draft.
          stored = structuredClone(entry);
          resolve({ entries: [stored] } as WatchCollection);
        });
      }),
  );
  render(<WatchProgressTracker collectionId="c" entry={stored} onSaved={vi.fn()} onClose={vi.fn()} />);
  // A function, since `stored` is replaced with each save and a plain value would stay the first
  // one.
  return { answers, stored: () => stored };
}

/** One episode is saved, while another was marked and a note written meanwhile: those are on their way. */
async function writeDuringSave() {
  const tracker = openTracker();
  fireEvent.click(await screen.findByLabelText('S1 E1: Night 1'));
  // The save waits a moment before it is sent, so the test has to wait for it as well.
  await vi.waitFor(() => expect(tracker.answers).toHaveLength(1));
  // A save is still open, so this mark is not sent by itself. It goes out in the second round,
  // once the first answer is in.
  fireEvent.click(screen.getByLabelText('S1 E2: Night 2'));
  fireEvent.change(screen.getByLabelText('Private notes'), { target: { value: 'The rake!' } });
  await act(async () => tracker.answers[0]?.());
  await vi.waitFor(() => expect(tracker.answers).toHaveLength(2));
  return tracker;
}

test('what is marked and written while an episode is being saved is saved as well', async () => {
  const { answers, stored } = await writeDuringSave();
  // Typed after the second save was sent, so it is not part of it: the server gets "The rake!",
  // and the longer text must stay in the field as unsaved.
  fireEvent.change(screen.getByLabelText('Private notes'), { target: { value: 'The rake! Again!' } });
  await act(async () => answers[1]?.());

  expect(stored()).toMatchObject({ notes: 'The rake!', episode: 2 });
  expect(stored().watchedEpisodes).toHaveLength(2);
  expect(screen.getByLabelText('Private notes')).toHaveProperty('value', 'The rake! Again!');
  expect(await screen.findByText('Progress saved.')).toBeTruthy();
});

// The first change arrives while nothing is typed here and is taken over. The second arrives after
// typing, and the field must keep what was typed.
test('notes written on another device meanwhile are there to go on from, and leave what is typed here alone', async () => {
  let stored = { id: 'e2', kind: 'movie', tmdbId: 7, status: 'planned', notes: '' } as WatchEntry;
  vi.spyOn(watchApi, 'list').mockImplementation(async () => ({ entries: [stored] }) as WatchCollection);
  render(<WatchProgressTracker collectionId="c" entry={stored} onSaved={vi.fn()} onClose={vi.fn()} />);
  const notes = screen.getByLabelText('Private notes');
  const hear = async (written: string) => {
    stored = { ...stored, notes: written };
    // `void` drops the result of `dispatchEvent`, and the async `act` lets the new list arrive
    // before the test goes on.
    await act(async () => void window.dispatchEvent(new Event('focus')));
  };

  await hear('The rake!');
  expect(notes).toHaveProperty('value', 'The rake!');
  fireEvent.change(notes, { target: { value: 'The rake! Again!' } });
  await hear('Gone.');
  expect(notes).toHaveProperty('value', 'The rake! Again!');
});

test('notes from another device are replaced only by whoever has been told of them', async () => {
  let stored = { id: 'e3', kind: 'movie', tmdbId: 7, status: 'planned', notes: '' } as WatchEntry;
  const answer = async () => ({ entries: [stored] }) as WatchCollection;
  vi.spyOn(watchApi, 'list').mockImplementation(answer);
  vi.spyOn(watchApi, 'progress').mockImplementation((_, entry) => {
    stored = entry;
    return answer();
  });
  const open = () =>
    render(<WatchProgressTracker collectionId="c" entry={stored} onSaved={vi.fn()} onClose={vi.fn()} />);
  const { unmount } = open();
  fireEvent.change(screen.getByLabelText('Private notes'), { target: { value: 'The rake!' } });
  // Goes away without being closed, so the text is kept, together with the empty notes it was
  // meant to replace.
  unmount();
  // The other device writes while no tracker is open. The next one gets these notes in its entry,
  // yet must still know that the kept text was written before them.
  stored = { ...stored, notes: 'It was the ladder.' };

  open();
  expect(screen.getByLabelText('Private notes')).toHaveProperty('value', 'The rake!');
  // The first press is refused, since the kept text was to replace empty notes and not these. The
  // refusal tells the person, so the same press goes through the second time.
  fireEvent.click(screen.getByText('Save progress'));
  expect((await screen.findByRole('alert')).textContent).toContain('It has been changed elsewhere.');
  expect(stored.notes).toBe('It was the ladder.');
  fireEvent.click(screen.getByText('Save progress'));
  await vi.waitFor(() => expect(stored.notes).toBe('The rake!'));
});

test('what is written while an episode is being saved stays when the next one fails', async () => {
  const { answers } = await writeDuringSave();
  await act(async () => answers[1]?.(new Error('The line is lost.')));

  expect(screen.getByLabelText('Private notes')).toHaveProperty('value', 'The rake!');
  // The first episode was saved and stays marked; the second is taken back, because its save
  // failed. The note is not.
  expect(screen.getByText('1 / 2 watched in Season 1')).toBeTruthy();
});

// `tmdbId` is null because the genre field is shown only for entries made by hand.
test('genres that another device has added meanwhile are there to go on from', async () => {
  let stored = { id: 'e', kind: 'movie', tmdbId: null, status: 'planned', notes: '' } as WatchEntry;
  vi.spyOn(watchApi, 'list').mockImplementation(async () => ({ entries: [stored] }) as WatchCollection);
  render(<WatchProgressTracker collectionId="c" entry={stored} onSaved={vi.fn()} onClose={vi.fn()} />);
  stored = { ...stored, genres: ['Horror'] };
  await act(async () => void window.dispatchEvent(new Event('focus')));

  const genres = screen.getByLabelText(/^Genres/);
  expect(genres).toHaveProperty('value', 'Horror');
  // The comma at the end adds no genre yet, and must survive the way through the entry and back.
  fireEvent.change(genres, { target: { value: 'Horror, ' } });
  expect(genres).toHaveProperty('value', 'Horror, ');
});

test('closes without a question where a failed save has left nothing unsaved', async () => {
  const { answers, stored } = openTracker();
  // Presses close and tells whether a question came up. `onClose` is a mock, so the tracker stays
  // on the page and can be asked again.
  const isAsked = () => {
    fireEvent.click(screen.getByLabelText('Close Watch'));
    return screen.queryByText('You have unsaved changes') !== null;
  };
  fireEvent.click(await screen.findByLabelText('S1 E1: Night 1'));
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  fireEvent.click(screen.getByLabelText('S1 E2: Night 2'));
  await act(async () => answers[0]?.());
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  await act(async () => answers[1]?.(new Error('The line is lost.')));
  // The failed mark was taken back, so the draft is once more what the server holds and there is
  // nothing to lose.
  expect(isAsked()).toBe(false);

  // The server has them, though its answer was lost.
  fireEvent.change(screen.getByLabelText('Private notes'), { target: { value: 'The rake!' } });
  // The list now holds the very notes that were typed, though nothing was saved from here. Draft
  // and server agree again, so no question is due.
  const entries = [{ ...stored(), notes: 'The rake!' }];
  vi.mocked(watchApi.list).mockResolvedValue({ entries } as WatchCollection);
  await act(async () => void window.dispatchEvent(new Event('focus')));
  expect(isAsked()).toBe(false);

  // Changed and changed back: what counts is whether the values differ, not whether anything was
  // typed.
  for (const value of ['The rake!!', 'The rake!'])
    fireEvent.change(screen.getByLabelText('Private notes'), { target: { value } });
  expect(isAsked()).toBe(false);
});

test('notes outlive the page that goes under them, until they are saved or discarded', async () => {
  const entry = { id: 'e3', kind: 'movie', tmdbId: 7, status: 'planned', notes: '' } as WatchEntry;
  vi.spyOn(watchApi, 'list').mockResolvedValue({ entries: [entry] } as WatchCollection);
  // Replaces the page with a new tracker on the same old entry, whose notes are empty. Text in the
  // field can then come from nowhere but what was kept.
  const open = () => {
    cleanup();
    render(<WatchProgressTracker collectionId="c" entry={entry} onSaved={vi.fn()} onClose={vi.fn()} />);
    return screen.getByLabelText('Private notes');
  };
  fireEvent.change(open(), { target: { value: 'The rake!' } });
  expect(open()).toHaveProperty('value', 'The rake!');
  vi.spyOn(watchApi, 'progress').mockImplementation(
    async (_, next) => ({ entries: [next] }) as WatchCollection,
  );
  fireEvent.click(screen.getByText('Save progress'));
  await screen.findByText('Progress saved.');
  // Empty again, because saving cleared the kept text and the entry passed in still has no notes.
  expect(open()).toHaveProperty('value', '');
});
