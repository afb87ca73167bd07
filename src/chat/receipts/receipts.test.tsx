/*
 * Runs useReadReceipts on a small test list and renders the badge, with timers and api calls
 * faked. The tests move the time on with pass and then look at which ids were recorded or asked
 * for. As jsdom has no layout, positions are worked out from the row ids, and covered and shownPx
 * decide what lies on top at a point.
 */
import { act, cleanup, render, renderHook, screen } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { setForceDesktopNotifications } from '@/core/notifications/coverFlags';
import { useCoversPage } from '@/core/ui/hooks/useCoversPage';
import { ReadReceiptBadge } from './ReadReceiptBadge';
import { useReadReceipts } from './useReadReceipts';

/**
 * With 2 px for a row, the 600 px of the list hold the ids 1 to 300.
 */
const ROW_PX = 2;
const LIST_PX = 600;
let covered: Element | null;
/** What stands further to the right lies under a small call window. */
let shownPx: number;
const record = vi.fn<typeof api.recordReceipts>();
const load = vi.fn<typeof api.getReceipts>();

beforeEach(() => {
  vi.useFakeTimers();
  covered = null;
  shownPx = 300;
  record.mockReset().mockResolvedValue(undefined);
  load.mockReset().mockResolvedValue([]);
  vi.spyOn(api, 'recordReceipts').mockImplementation(record);
  vi.spyOn(api, 'getReceipts').mockImplementation(load);
  window.dispatchEvent(new Event('focus'));
  // jsdom lays nothing out: rows stand below each other, and the list shows the first ones.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    // Elements without the attribute give Number(null), which is 0, and get the box of the list.
    // Row 3 begins at (3 - 1) * 2 = 4 px.
    const id = Number(this.getAttribute('data-mid'));
    return id ? new DOMRect(0, (id - 1) * ROW_PX, 300, ROW_PX) : new DOMRect(0, 0, 300, LIST_PX);
  });
  // Works back from a height to a row: y = 13 gives floor(6.5) + 1 = 7. For a covered spot the
  // body is returned, which lies in no row.
  document.elementFromPoint = (x, y) => {
    const row = document.querySelector(`[data-mid="${Math.floor(y / ROW_PX) + 1}"]`);
    return row === covered || x > shownPx ? document.body : row;
  };
});
afterEach(() => {
  cleanup();
  setForceDesktopNotifications(false);
  vi.useRealTimers();
});

/**
 * Unless ownFrom is given, no id reaches it and all messages are from ben.
 */
const messages = (count: number, ownFrom = Number.POSITIVE_INFINITY) =>
  Array.from({ length: count }, (_, index) => ({
    id: index + 1,
    authorId: index + 1 >= ownFrom ? 'me' : 'ben',
  }));

function List({ rows, scopeId = 'general' }: { rows: ReturnType<typeof messages>; scopeId?: string }) {
  // The output element below has the role status, by which the tests read the ids that have
  // receipts.
  const list = useRef<HTMLDivElement>(null);
  const receipts = useReadReceipts('channel', scopeId, 'me', rows, list);
  return (
    <div ref={list}>
      {rows.map(({ id }) => (
        <p key={id} data-mid={id} />
      ))}
      <output>{[...receipts.keys()].join()}</output>
    </div>
  );
}
/**
 * The async form also lets promises settle between the timers, so that a batch can follow the
 * answer to the one before.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const recordedIds = () => record.mock.calls.map(([, , ids]) => ids);

it('records what is in view once, in batches, and nothing that is covered or unfocused', async () => {
  // Three things hold recording back in turn: forced desktop notifications, something that covers
  // the page, and a window without focus. Each is lifted before the next is set, so each is tested
  // by itself.
  setForceDesktopNotifications(true);
  const view = render(<List rows={messages(400)} />);
  covered = document.querySelector('[data-mid="7"]');
  await pass(1100);
  expect(record).not.toHaveBeenCalled();

  setForceDesktopNotifications(false);
  const settings = renderHook(useCoversPage);
  await pass(1100);
  expect(record).not.toHaveBeenCalled();

  settings.unmount();
  window.dispatchEvent(new Event('blur'));
  await pass(1100);
  expect(record).not.toHaveBeenCalled();

  // The first batch arrives and the second fails, so the ids of the second have to be sent again
  // later.
  record.mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('offline'));
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  window.dispatchEvent(new Event('focus'));
  await pass(50);
  expect(recordedIds().map(({ length }) => length)).toEqual([100, 100]);
  expect(recordedIds().flat()).not.toContain(7);
  expect(console.warn).toHaveBeenCalledWith('Unable to record message read receipts', expect.any(Error));

  record.mockClear();
  covered = null;
  await pass(2000);
  // 300 rows fit; 100 of them had arrived.
  expect(recordedIds().map(({ length }) => length)).toEqual([100, 100]);
  expect(recordedIds().flat()).toContain(7);
  // None of these messages are the person's own, so there are no readers to ask for.
  expect(load).not.toHaveBeenCalled();
  view.unmount();
});

it('records what begins beside a small call window', async () => {
  // The row is 300 px wide. Its middle at 150 lies under the call window, but the point at a
  // third, 100, does not.
  shownPx = 140;
  render(<List rows={messages(1)} />);
  await pass(1100);
  expect(recordedIds()).toEqual([[1]]);
});

it('loads who has seen my messages, and shows nothing of the channel before', async () => {
  load.mockResolvedValue([{ messageId: 2, userId: 'ben', displayName: 'Ben' }]);
  const { rerender } = render(<List rows={messages(2, 2)} />);
  await pass(10);
  expect(load).toHaveBeenCalledWith('channel', 'general', [2]);
  expect(screen.getByRole('status').textContent).toBe('2');

  // This answer stays out, so an empty output proves that the receipts of the old channel went
  // with the change itself.
  load.mockReturnValue(new Promise(() => undefined));
  rerender(<List rows={messages(2, 2)} scopeId="plans" />);
  expect(screen.getByRole('status').textContent).toBe('');
  await pass(6000);
  // One request for each channel: none is repeated while the second is still open.
  expect(load).toHaveBeenCalledTimes(2);
});

it('names every reader once', () => {
  const reader = (userId: string, displayName = userId) => ({ messageId: 1, userId, displayName });
  const people = new Map();
  const { rerender, container } = render(<ReadReceiptBadge readers={[]} people={people} />);
  expect(screen.getByLabelText('Sent, no read receipts yet').textContent).toBe(' Sent');
  const readers = [
    reader('a', '  maria'),
    reader('b'),
    reader('c'),
    reader('a', '  maria'),
    reader('d'),
    reader('e'),
  ];
  rerender(<ReadReceiptBadge readers={readers} people={people} />);
  // Six receipts come from five people. Three faces show MA, B and C, and +2 stands for the other
  // two.
  expect(container.querySelector('summary')?.textContent).toBe(' SeenMABC+2');
  expect(container.querySelectorAll('[role=group] .av')).toHaveLength(5);
});
