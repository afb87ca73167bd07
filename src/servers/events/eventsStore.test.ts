/*
 * Tests the events store against a stubbed API, above all what happens when answers arrive late or
 * in the wrong order. The store is one object for the whole module, so its state carries over from
 * test to test, and the load before each one brings the list of 'home' back to two events. Tests
 * about timing then replace that stub with `asked`, which holds each request open until the test
 * answers it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import type { EventPlan, ServerEvent } from '@/core/wire/events';
import type { CurrentUser } from '@/core/wire/people';
import { useEventsStore } from './eventsStore';

const event = (id: string, changes: Partial<ServerEvent> = {}) =>
  ({
    id,
    status: 'Scheduled',
    startTime: '2026-03-05T19:30:00Z',
    isInterested: false,
    ...changes,
  }) as ServerEvent;
/**
 * Taken out once: the store's updates merge into its state and leave these functions as they are.
 * The list is replaced on changes, so `list` reads it afresh.
 */
const { load, create, toggleInterest, end, update } = useEventsStore.getState();
const list = () => useEventsStore.getState().events;

/** Answers that the test gives in its own order. */
function asked() {
  // One resolver for each request, in the order of asking: `answers[0]` settles the oldest.
  const answers: ((events: ServerEvent[]) => void)[] = [];
  vi.spyOn(api, 'serverEvents').mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  return answers;
}

beforeEach(async () => {
  vi.spyOn(api, 'serverEvents').mockResolvedValue([event('a'), event('b')]);
  await load('home');
});

test('an old list does not take back what was clicked meanwhile', async () => {
  const answers = asked();
  const loading = load('home');
  vi.spyOn(api, 'setEventInterest').mockResolvedValue(event('a', { isInterested: true }));
  await toggleInterest('a', true);
  // This list was asked for before the click and lacks it. It is not shown; the loader asks a
  // second time, and that answer counts.
  answers[0]?.([event('a'), event('b')]);
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  expect(list()).toMatchObject([{ id: 'a', isInterested: true }, { id: 'b' }]);
  answers[1]?.([event('a', { isInterested: true })]);
  await loading;
  expect(list()).toMatchObject([{ id: 'a', isInterested: true }]);
});

test('a failed refresh keeps the list and says why, until one succeeds', async () => {
  // Fails once only, so the second load below succeeds and clears the error.
  vi.spyOn(api, 'serverEvents').mockRejectedValueOnce(new Error('Not now.'));
  await load('home');
  expect(useEventsStore.getState()).toMatchObject({ error: 'Not now.', loading: false });
  expect(list()).toHaveLength(2);
  await load('home');
  expect(useEventsStore.getState().error).toBeNull();
});

test('what belongs to the server from before never reaches the one that is open', async () => {
  const answers = asked();
  const old = load('home');
  // A stand-by until the promise below puts its `resolve` here, which happens as soon as it is
  // constructed.
  let ended = (_: ServerEvent) => {};
  vi.spyOn(api, 'endEvent').mockReturnValue(
    new Promise((resolve) => {
      ended = resolve;
    }),
  );
  const ending = end('a');
  const opened = load('away');
  // The newer request is answered first, so the old list comes in when 'away' is already open.
  answers[1]?.([event('c')]);
  answers[0]?.([event('a')]);
  // Still 'Active' on purpose: an event that is over would be filtered out of the list anyway, and
  // the test would prove nothing.
  ended(event('a', { status: 'Active' }));
  await Promise.all([old, opened, ending]);
  expect(list().map(({ id }) => id)).toEqual(['c']);
});

test('an event keeps the time that somebody else has given it while its name is edited', async () => {
  const startTime = '2026-03-06T20:00:00Z';
  // What the server holds by now. The loaded list still has the old time, so sending from it would
  // undo the other person's change.
  vi.spyOn(api, 'getEvent').mockResolvedValue(event('a', { name: 'Soup', startTime }));
  const sent = vi.spyOn(api, 'updateEvent').mockResolvedValue(event('a'));
  await update('a', { name: 'Stew' });
  expect(sent).toHaveBeenCalledWith('a', { name: 'Stew', startTime });
});

test('a plan that is still written after a reload makes no second event of the same', async () => {
  const plan = { name: 'Soup', description: null, startTime: '2026-03-06T20:00:00Z' } as EventPlan;
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const creator = { id: 'ada' } as ServerEvent['creator'];
  vi.spyOn(api, 'serverEvents').mockResolvedValue([event('a', { ...plan, creator })]);
  await load('home');
  const post = vi.spyOn(api, 'createEvent').mockResolvedValue(event('b'));
  expect(await create('home', plan)).toMatchObject({ id: 'a' });
  expect(post).not.toHaveBeenCalled();
  // Another description makes it a different plan, so 'a' no longer stands in for it and a new
  // event is posted.
  expect(await create('home', { ...plan, description: 'Leek' })).toMatchObject({ id: 'b' });
});
