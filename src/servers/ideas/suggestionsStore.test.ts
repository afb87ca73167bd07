/*
 * Runs the ideas store against a mocked API to check that changes made here show at once and still
 * end up as the server has them. Votes and moves first alter the card, then fetch the list again
 * before anything is sent, so the order in which the mocked lists are answered decides each
 * result. Other tests cover refusals, a lost line and deleting several ideas. All of them share
 * one store, which is loaded anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { Suggestion } from '@/core/wire/suggestions';
import { useSuggestionsStore } from './suggestionsStore';

// Calls to vi.mock are hoisted above the imports, so the fake is imported inside the factory and
// not taken from the top of the file.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

/**
 * The cast lets an idea go without the fields that do not matter here, such as its title and
 * author.
 */
const idea = (id: string, changes: Partial<Suggestion> = {}) =>
  ({ id, status: 0, votes: 1, voted: false, images: [], ...changes }) as Suggestion;
const board = (...items: Suggestion[]) => ({ items, canModerate: true });
const { load, vote, move, removeMany } = useSuggestionsStore.getState();
/**
 * Reads the state anew each time, since every change replaces the items; the actions above stay
 * the same and can be taken once.
 */
const shown = () => useSuggestionsStore.getState().items;

// The store outlives a test. This load brings back a and b with one vote each, not voted for, and
// empties the error.
beforeEach(async () => {
  fakeHub.state = 'Connected';
  vi.spyOn(api, 'suggestions').mockResolvedValue(board(idea('a'), idea('b')));
  await load();
});

test('a list asked for before a vote does not undo it, and leaves other cards alone', async () => {
  const [, other] = shown();
  // The lists go out in the order of the calls: the held one to load, the next to the look that
  // vote takes before sending, and the last to whatever is fetched after the vote.
  let answer = (_: ReturnType<typeof board>) => {};
  vi.spyOn(api, 'suggestions')
    .mockReturnValueOnce(
      new Promise((resolve) => {
        answer = resolve;
      }),
    )
    .mockResolvedValueOnce(board(idea('a'), idea('b')))
    .mockResolvedValue(board(idea('a', { votes: 2, voted: true }), idea('b')));
  const loading = load();
  let voted = () => {};
  const sent = vi.spyOn(api, 'voteSuggestion').mockReturnValue(
    new Promise((resolve) => {
      voted = () => resolve(undefined);
    }),
  );
  const voting = vote('a');
  // This list was asked for before the vote and still has one vote for a; showing it would take
  // the vote back for a moment.
  answer(board(idea('a'), idea('b')));
  expect(shown()[0]).toMatchObject({ votes: 2, voted: true });
  // The vote is not sent at once: it first waits for a fresh list, to see which way it stands on
  // the server.
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
  voted();
  await Promise.all([loading, voting]);
  expect(shown()[0]).toMatchObject({ votes: 2, voted: true });
  // The same object, not just an equal one, so an unchanged card keeps its identity through the
  // reload.
  expect(shown()[1]).toBe(other);
});

test('a refused move goes back and says why, and of which idea', async () => {
  vi.spyOn(api, 'setSuggestionStatus').mockRejectedValue(new ApiError(403, 'Only moderators may.'));
  const moving = move('a', 2);
  expect(shown()[0]?.status).toBe(2);
  await expect(moving).rejects.toThrow();
  expect(shown()[0]?.status).toBe(0);
  // The reload after the refusal succeeds and empties the error, so the reason has to be set once
  // more after it.
  expect(useSuggestionsStore.getState()).toMatchObject({ error: 'Only moderators may.', errorOf: 'a' });
});

test('a vote that a lost line has kept back does not look given', async () => {
  vi.spyOn(api, 'suggestions').mockRejectedValue(new Error('Cannot reach the server.'));
  const voting = vote('a');
  expect(shown()[0]?.voted).toBe(true);
  // A vote does not reject. As the reload fails too, the card goes back to the last list the
  // server gave.
  await voting;
  expect(shown()[0]).toMatchObject({ votes: 1, voted: false });
  expect(useSuggestionsStore.getState().error).toBe('Cannot reach the server.');
  // The board, which is closed, would not say it.
  expect(usePageNotices.getState().notices.at(-1)?.body).toBe('Cannot reach the server.');
});

test('clearing goes on past ideas that are gone already, and stops at a refusal', async () => {
  const remove = vi.spyOn(api, 'deleteSuggestion').mockImplementation(async (id) => {
    if (id === 'gone') throw new ApiError(404, 'That idea does not exist.');
    if (id === 'kept') throw new ApiError(403, 'No.');
  });
  await expect(removeMany(['gone', 'a', 'kept', 'b'])).rejects.toThrow('No.');
  // The 404 is passed over and a is deleted; the 403 for kept then ends the loop before b is
  // tried.
  expect(remove).toHaveBeenCalledTimes(3);
});

test('clearing a column leaves what somebody moved on while the question stood', async () => {
  const remove = vi.spyOn(api, 'deleteSuggestion').mockResolvedValue(undefined);
  vi.spyOn(api, 'suggestions').mockResolvedValue(board(idea('a', { status: 1 }), idea('b')));
  // Only the first load fails. Without a fresh list nobody can tell what is still in the column,
  // so nothing may be deleted.
  vi.mocked(api.suggestions).mockRejectedValueOnce(new Error('No line.'));
  await expect(removeMany(['a', 'b'], 0)).rejects.toThrow('No line.');
  expect(remove).not.toHaveBeenCalled();
  await removeMany(['a', 'b'], 0);
  expect(remove.mock.calls).toEqual([['b']]);
});

test.each(['Reconnecting', 'Connected'])(
  'around a lost line, changes go on from what the server has by now (%s)',
  async (state) => {
    fakeHub.state = state;
    const voting = vi.spyOn(api, 'voteSuggestion').mockResolvedValue(undefined);
    const saving = vi.spyOn(api, 'setSuggestionStatus').mockResolvedValue(undefined);
    vi.spyOn(api, 'suggestions').mockResolvedValue(
      board(idea('a', { votes: 2, voted: true, statusNote: 'Soon.' }), idea('b')),
    );
    await Promise.all([vote('a'), vote('b')]);
    // The server already has the vote for a. Sending it again would turn it round and take it
    // away, so only b is sent.
    expect(voting.mock.calls).toEqual([['b']]);
    await move('a', 2);
    // The move names no note, so the one in the server's newest list goes along and is not wiped.
    expect(saving).toHaveBeenCalledWith('a', 2, 'Soon.');
  },
);

test('a note leaves an idea where somebody has just moved it', async () => {
  const saving = vi.spyOn(api, 'setSuggestionStatus').mockResolvedValue(undefined);
  vi.spyOn(api, 'suggestions').mockResolvedValue(board(idea('a', { status: 1 })));
  await useSuggestionsStore.getState().setStatus(idea('a'), { note: 'Soon.' });
  // The idea handed in still has status 0; the 1 comes from the list fetched just before saving.
  expect(saving).toHaveBeenCalledWith('a', 1, 'Soon.');
});
