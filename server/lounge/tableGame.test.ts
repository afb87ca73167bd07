// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TableGameId } from '@/core/wire/lounge';
import { RETURN_MS, TableGame } from './tableGame';

const LAYOUT = {
  centre: { x: 0, z: 0 },
  size: 1,
  feltY: 1,
  roomSeats: [],
  armchairs: [0, 1, 2, 3],
  stools: [],
};
const PEOPLE = ['ada', 'ben', 'cleo', 'dan'];
const isHere = () => true;
const isGone = () => false;

/**
 * Seats are looked up in PEOPLE by number. Chess, set up from seat 0, takes armchairs 0 and 1, so
 * ada is player 0 and ben player 1.
 */
function startGame(game: TableGameId): TableGame {
  const table = new TableGame(0, LAYOUT);
  table.setUp({ game, speed: 'fast', ranked: true }, 0);
  table.beginWith((seat) => PEOPLE[seat]);
  return table;
}

// TableGame measures turns with performance.now and dates them with Date, so the tests need both
// to move with the fake time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('nobody wins by claiming a turn before its player’s page could act on it', () => {
  const table = startGame('chess');
  // This is only 100 ms past the 15 seconds, still within the grace. The next step brings it to
  // 4100 ms.
  vi.advanceTimersByTime(15_100);
  expect(table.claimTimeout(0, isHere)).toBe(false);
  vi.advanceTimersByTime(4000);
  // Refused although the turn is overdue: the claim names one applied move, but none has been
  // made.
  expect(table.claimTimeout(1, isHere)).toBe(false);
  expect(table.claimTimeout(0, isHere)).toBe(true);
  expect(table.record.result).toMatchObject({ kind: 'abandoned', loser: 0 });
});

test.each([
  ['ada', 14_999, 'Resigned'],
  ['ada', 15_000, 'Ran out of time'],
  ['ben', 15_000, 'Resigned'],
])('%s resigns %i ms after Ada’s turn of 15 seconds began: %s', (userId, passed, reason) => {
  const table = startGame('chess');
  vi.advanceTimersByTime(passed);
  table.resign(userId);
  expect(table.record.result).toMatchObject({ reason });
});

test('a game plays on for who has lost their line, until they have been away for too long', () => {
  const table = startGame('okey');
  for (const [moves, nextSeat] of [
    [1, 1],
    // From the second turn on, a tile is drawn first.
    [3, 2],
  ] as const) {
    vi.advanceTimersByTime(19_000);
    table.claimTimeout(table.record.moves.length, isHere);
    expect(table.record).toMatchObject({ status: 'playing', nextSeat });
    expect(table.record.moves).toHaveLength(moves);
  }
  vi.advanceTimersByTime(19_000);
  // With nobody here, no move is played for seat 2, whose turn began after the third move.
  table.claimTimeout(3, isGone);
  expect(table.record.result).toMatchObject({ kind: 'abandoned', loser: 2 });
});

test('after a restart each clock waits for its player', () => {
  const before = startGame('chess');
  before.move('ada', 0, { from: 12, to: 28 });
  // The hour doesn't count against ben, because the constructor starts the kept turn anew.
  vi.advanceTimersByTime(60 * 60_000);
  const table = new TableGame(0, LAYOUT, before.record);
  const secondsLeft = () => (Date.parse(table.record.turnStartedAt) - Date.now()) / 1000 + 15;
  expect(table.welcomeBack('ada')).toBe(false);
  vi.advanceTimersByTime(20_000);
  // Ben's turn begins 45 seconds after the restart unless he returns, so at 20 seconds it still
  // has 40 to go.
  expect(table.claimTimeout(1, isHere)).toBe(false);
  expect(table.welcomeBack('ben')).toBe(true);
  expect(secondsLeft()).toBe(15);
  table.move('ben', 1, { from: 52, to: 36 });
  expect(table.record.moves).toHaveLength(2);

  const lonely = new TableGame(0, LAYOUT, table.record);
  // Ada never returns, so her 15 seconds start after RETURN_MS, and the grace follows.
  vi.advanceTimersByTime(RETURN_MS + 15_000 + 4000);
  expect(lonely.claimTimeout(2, isHere)).toBe(true);
  expect(lonely.record.result).toMatchObject({ loser: 0 });
});
