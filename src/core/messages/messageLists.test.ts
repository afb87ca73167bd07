// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { addLiveMessages, capMessageList, mergeMessagePage, trimInactiveLists } from './messageLists';

/**
 * Besides the id, these are the fields that addLiveMessages asks of a message to count replies.
 */
interface Note {
  id: number;
  replyToId: number | null;
  replyCount: number;
  text?: string;
}
const note = (id: number, more: Partial<Note> = {}): Note => ({
  id,
  replyToId: null,
  replyCount: 0,
  ...more,
});
/**
 * Both ends are included: notes(2, 4) gives the ids 2, 3 and 4.
 */
const notes = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => note(from + i));
const ids = (list: Note[]) => list.map(({ id }) => id);

// In the first case the page spans 100 to 150, so 120 goes although the page never names it, while
// 90, 160 and 170 lie outside and stay.
it.each<[string, number[], number[], number[]]>([
  [
    'replaces what lies inside its range',
    [90, 120, 160, 170],
    [100, 110, 150],
    [90, 100, 110, 150, 160, 170],
  ],
  ['takes the page into order', [5], [3, 1, 2], [1, 2, 3, 5]],
  ['leaves the list for an empty page', [1, 2], [], [1, 2]],
])('a page %s', (_name, list, page, expected) => {
  expect(
    ids(
      mergeMessagePage(
        list.map((id) => note(id)),
        page.map((id) => note(id)),
      ),
    ),
  ).toEqual(expected);
});

it('a page that says nothing new gives the same list back, so that nothing redraws', () => {
  // The page is built from new objects with equal content, so toBe holds only if the merge keeps
  // the old objects and then the old array.
  const list = notes(1, 5);
  expect(mergeMessagePage(list, notes(2, 4))).toBe(list);
});

describe('live messages', () => {
  const add = (list: Note[], arrived: Note[], complete = true) =>
    addLiveMessages({ list, complete }, arrived, true).list;

  it('show once and in order, whoever brought them first', () => {
    const list = add([note(1), note(3, { text: 'page' })], [note(3, { text: 'event' }), note(2), note(4)]);
    expect(ids(list)).toEqual([1, 2, 3, 4]);
    expect(list[2]?.text).toBe('event');
  });

  it('count as a reply once', () => {
    // The second add finds id 2 in the list and replaces it, which skips the counting; otherwise a
    // reply brought twice would raise the count to 2.
    const reply = note(2, { replyToId: 1 });
    const once = add([note(1)], [reply]);
    expect(once[0]?.replyCount).toBe(1);
    expect(add(once, [reply])[0]?.replyCount).toBe(1);
  });

  it('never leave a hole above the loaded part', () => {
    // Message 3 would land at the top of an incomplete list. Paging back would then start from 3
    // and never load what lies between 3 and 50, so it is dropped.
    expect(ids(add([note(50)], [note(3)], false))).toEqual([50]);
  });
});

it('trims all lists but the open one, and says so', () => {
  // 80 messages are cut to the last 50, ids 31 to 80, and the list no longer counts as complete.
  // Exactly 50 is not over the limit.
  const lists = { open: notes(1, 80), long: notes(1, 80), short: notes(1, 50) };
  const trimmed = trimInactiveLists(lists, { open: true, long: true, short: true }, 'open');
  expect(trimmed?.lists.long).toEqual(notes(31, 80));
  expect(trimmed?.lists.open).toBe(lists.open);
  expect(trimmed?.complete).toEqual({ open: true, long: false, short: true });
  expect(trimInactiveLists({ short: lists.short }, {}, null)).toBeNull();

  // One message over 200 cuts the list to its last 150, ids 52 to 201, so the next cut is some way
  // off.
  expect(capMessageList(notes(1, 201), false)).toEqual({ list: notes(52, 201), trimmed: true });
  expect(capMessageList(notes(1, 201), true).trimmed).toBe(false);
  expect(capMessageList(notes(1, 200), false).trimmed).toBe(false);
});
