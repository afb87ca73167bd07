// @vitest-environment node
import { beforeEach, expect, it, vi } from 'vitest';
import { createMessageHistory, type MessageHistory } from './messageHistory';
import type { LoadedHistory } from './messageLists';

interface Note {
  id: number;
}

/** What the server holds, and what the client has loaded of it. */
let stored: number[];
let loaded: LoadedHistory<Note>;
let isLive: boolean;
let history: MessageHistory;
/** Runs between the server's answer and its arrival. */
let meanwhile: () => void;

/**
 * Both ends are included: `range(149, 151)` gives 149, 150, 151.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
const ids = () => loaded.list.map(({ id }) => id);
/**
 * Plays a live message: the server and the list both hold it by the time the history is told.
 */
const receive = (id: number) => {
  stored.push(id);
  loaded = { ...loaded, list: [...loaded.list, { id }] };
  history.changedLive(id);
};

beforeEach(() => {
  stored = range(1, 200);
  loaded = { list: [], complete: false };
  isLive = true;
  meanwhile = () => undefined;
  history = createMessageHistory<Note>({
    fetchPage: async (_id, before = Number.POSITIVE_INFINITY) => {
      // At most the 50 newest ids below `before`, oldest first. They are picked before `meanwhile`
      // runs, so whatever that changes in `stored` is missing from this page.
      const page = stored.filter((id) => id < before).slice(-50);
      await null;
      meanwhile();
      return page.map((id) => ({ id }));
    },
    ids: () => ['list'],
    read: () => loaded,
    write: (_id, next) => {
      loaded = next;
    },
    isLive: () => isLive,
  });
});

async function pageToBeginning() {
  // A load that adds nothing ends the loop; otherwise a history that never becomes complete would
  // hang the test.
  while (!loaded.complete) if ((await history.loadOlder('list')) === 0 && !loaded.complete) break;
}

it('reaches every message that a long sleep missed, though new ones arrived first', async () => {
  await history.open('list');
  history.interrupted();
  stored = range(1, 320);
  receive(321);
  await history.refreshAll(null);
  // The newest page, 272 to 321, does not reach the old list, which ended at 200. Keeping both
  // would hide 201 to 271 for good, so only the page stays and scrolling up brings the rest.
  expect(ids()).toEqual(range(272, 321));
  expect(loaded.complete).toBe(false);
  await pageToBeginning();
  expect(ids()).toEqual(range(1, 321));
});

it('keeps what is loaded after a short gap', async () => {
  await history.open('list');
  await pageToBeginning();
  history.interrupted();
  stored = range(1, 230);
  await history.refreshAll(null);
  // Here the newest page is 181 to 230 and overlaps the list up to 200, so nothing between them
  // can be missing.
  expect(ids()).toEqual(range(1, 230));
  expect(loaded.complete).toBe(true);
});

it('a page read while the connection is down does not hide the rest of the gap', async () => {
  await history.open('list');
  isLive = false;
  history.interrupted();
  stored = range(1, 210);
  await history.refreshAll(null);
  stored = range(1, 300);
  isLive = true;
  receive(301);
  // The first refresh reached 210. By now the newest page is 252 to 301, so 211 to 251 would be
  // lost if that earlier refresh had settled the gap.
  await history.refreshAll(null);
  await pageToBeginning();
  expect(ids()).toEqual(range(1, 301));
});

it('drops an older page that no longer joins on to the list', async () => {
  await history.open('list');
  await history.loadOlder('list');
  // The list begins at 101, so the page on its way is 51 to 100. Cutting the list to 151 to 200
  // meanwhile would leave a hole from 101 to 150 if the page were still added.
  meanwhile = () => {
    loaded = { list: loaded.list.slice(-50), complete: false };
    meanwhile = () => undefined;
  };
  expect(await history.loadOlder('list')).toBe(0);
  await pageToBeginning();
  expect(ids()).toEqual(range(1, 200));
});

it('what happens while a page is on its way is newer than the page', async () => {
  await history.open('list');
  meanwhile = () => {
    loaded = { ...loaded, list: loaded.list.filter(({ id }) => id !== 190) };
    history.changedLive(190, 'deleted');
    receive(201);
  };
  // The page was read with 190 in it and without 201, so taking it as it is would undo both
  // events.
  await history.refreshAll(null);
  expect(ids()).toEqual([...range(151, 189), ...range(191, 201)]);
});

it('forgets what was deleted during a gap, the newest message included', async () => {
  await history.open('list');
  history.interrupted();
  stored = range(1, 198);
  await history.refreshAll(null);
  // The page begins at 149, below the 151 where the list began, and 199 and 200 are gone although
  // they were the newest ones loaded.
  expect(ids()).toEqual(range(149, 198));
});

it('forgets what was deleted during a gap further up, too', async () => {
  await history.open('list');
  await pageToBeginning();
  history.interrupted();
  // The first message of all, the last one of a page, and one in the middle.
  stored = range(1, 210).filter((id) => ![1, 70, 160].includes(id));
  // The newest page is 161 to 210, so 160 is missing just outside it, and only pages further up
  // can show that.
  await history.refreshAll(null);
  await vi.waitFor(() => expect(ids()).toEqual(stored));
});

it('does so as well while somebody scrolls up', async () => {
  await history.open('list');
  for (const _ of [1, 2]) await history.loadOlder('list');
  history.interrupted();
  stored = range(1, 200).filter((id) => id !== 60);
  meanwhile = () => {
    // Reset first, because the load started below fetches a page as well and would otherwise start
    // yet another.
    meanwhile = () => undefined;
    void history.loadOlder('list');
  };
  await history.refreshAll(null);
  await vi.waitFor(() => expect(ids()).toEqual(stored));
});

it('counts as opened with its newest page, whatever becomes of those further up', async () => {
  await history.open('list');
  await history.loadOlder('list');
  history.leftBehind('list');
  let pages = 0;
  meanwhile = () => {
    // Only the first page gets through. `open` still returns true, and the list stays at 101 to
    // 200.
    if (++pages > 1) throw new Error('The line is lost.');
  };
  expect(await history.open('list')).toBe(true);
  expect(ids()).toEqual(range(101, 200));
});
