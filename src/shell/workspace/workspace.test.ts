/*
 * Checks the workspace's pure helpers with plain values, without rendering anything: swipes,
 * unread counts, rights, and the lines of text about events and channels.
 */
import { expect, test } from 'vitest';
import { rightsFrom } from '@/core/servers/serverRights';
import type { ServerEvent } from '@/core/wire/events';
import { OWNER_PERMISSIONS, Permission, permissionMask } from '@/core/wire/permissions';
import { eventsLine, focusedEvent } from './events';
import { tableLine, voiceLine } from './main/topicLine';
import { swipeOutcome } from './swipes';
import { channelsUnread } from './unread';

const closed = { navOpen: false, membersOpen: false };

// The rows sit on the limits: 60 pixels across count and 59 do not, and a swipe that opens the
// navigation may start at 29 but not at 30. A drawer that is open changes the outcome to `close`,
// even for a swipe to the right.
test.each([
  ['too short', 0, 59, 0, closed, null],
  ['from the edge', 29, 60, 0, closed, 'open-nav'],
  ['from further in', 30, 60, 0, closed, null],
  ['too steep', 10, 100, 61, closed, null],
  ['members close first', 0, 80, 0, { navOpen: false, membersOpen: true }, 'close'],
  ['back over the open drawer', 200, -80, 10, { navOpen: true, membersOpen: false }, 'close'],
  ['left with nothing open', 200, -80, 0, closed, null],
])('swipe: %s', (_name, x, dx, dy, drawers, outcome) => {
  expect(swipeOutcome({ x, y: 100 }, { x: x + dx, y: 100 + dy }, drawers)).toBe(outcome);
});

// The sum is 17, and without the muted `b` it is 14. For server `one` only `a` is left: `c`
// belongs to `two`, and `d` has no known server.
test('unread counts leave out muted channels and those of unknown servers', () => {
  const unread = { a: 2, b: 3, c: 5, d: 7 };
  const channelServer = { a: 'one', b: 'one', c: 'two' };
  expect(channelsUnread(unread, ['b'])).toBe(14);
  expect(channelsUnread(unread, ['b'], { id: 'one', channelServer })).toBe(2);
});

// Managing events makes somebody staff, yet grants neither the management of the server nor the
// separate right to create events.
test('rights follow the mask, and an administrator has them all', () => {
  expect(Object.values(rightsFrom(OWNER_PERMISSIONS)).every(Boolean)).toBe(true);
  expect(Object.values(rightsFrom(0)).some(Boolean)).toBe(false);
  expect(rightsFrom(permissionMask(Permission.ManageChannels, Permission.ManageEvents))).toMatchObject({
    isStaff: true,
    canManage: false,
    canManageEvents: true,
    canCreateEvents: false,
  });
});

// The live event starts last of the three, so it wins by its status and not by its time. The late
// one is listed first to show that order in the list does not decide.
test('the events button speaks of what is live, then of what comes first', () => {
  const event = (name: string, status: ServerEvent['status'], startTime: string) =>
    ({ name, status, startTime }) as ServerEvent;
  const late = event('late', 'Scheduled', '2026-03-02T20:00:00Z');
  const early = event('early', 'Scheduled', '2026-03-01T20:00:00Z');
  const live = event('live', 'Active', '2026-03-03T20:00:00Z');
  expect(focusedEvent([late, early])).toBe(early);
  expect(focusedEvent([late, early, live])).toBe(live);
  expect(eventsLine([live])).toBe('Happening now');
  expect(eventsLine([])).toBe('Plan something together');
});

// Missing or empty parts drop out together with their separator, and a single entry takes the
// singular.
test('topic lines', () => {
  expect(voiceLine(0, undefined, null)).toBe('Voice · 0 here');
  expect(voiceLine(2, 'Quiz', 'Come in')).toBe('Voice · 2 here · event: Quiz · Come in');
  expect(tableLine({ kind: 'Watchlist', count: 1 }, '')).toBe('Watchlist channel · 1 entry');
  expect(tableLine({ kind: 'Custom', count: 2 }, 'Tools')).toBe('Table channel · 2 entries · Tools');
});
