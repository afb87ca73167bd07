/*
 * Works out where backgammon checkers may go, knowing nothing of turns or rolls. `movesForDie`
 * lists the moves for one die, `applyCheckerMove` plays one of them, and `maxDiceUsable` tries the
 * two in turn to see how many dice can be used. Positions are copied and not changed, so the
 * search can try many ways from the same one. Player 0 moves towards point 0, player 1 towards
 * point 23.
 */
import * as v from 'valibot';
import { countedFrom0 } from '../tableEngine';

const point = countedFrom0(24, 'point');
export const backgammonMove = v.object(
  {
    from: v.union([point, v.literal('bar')], 'no such point'),
    to: v.union([point, v.literal('off')], 'no such point'),
  },
  'unknown move',
);
/** One checker's way. */
export type BackgammonMove = v.InferOutput<typeof backgammonMove>;
export type CheckerFrom = BackgammonMove['from'];

type Pair = readonly [number, number];

/**
 * The sign tells whose checkers stand on a point, so one point can't hold both players' at once.
 */
export interface Checkers {
  /** Player 0's checkers count up, player 1's down. */
  points: readonly number[];
  bar: Pair;
  off: Pair;
}

export const CHECKERS = 15;

/** A player's checkers on a point, whatever their sign. */
const own = (points: readonly number[], point: number, player: number): number =>
  Math.max(0, (player === 0 ? 1 : -1) * (points[point] ?? 0));

/** Pips from a point until the checker is off the board. */
const distance = (point: number, player: number): number => (player === 0 ? point + 1 : 24 - point);

const add = (pair: Pair, player: number, count: number): Pair =>
  player === 0 ? [pair[0] + count, pair[1]] : [pair[0], pair[1] + count];

export function movesForDie({ points, bar }: Checkers, player: number, die: number): BackgammonMove[] {
  const isOpen = (point: number) => own(points, point, 1 - player) < 2;
  // A checker on the bar must come in first. With a 3, player 0 enters on point 21 and player 1 on
  // point 2; if that is blocked, this die has no move.
  if (bar[player as 0 | 1]) {
    const to = player === 0 ? 24 - die : die - 1;
    return isOpen(to) ? [{ from: 'bar', to }] : [];
  }
  const farthest = Math.max(
    ...points.map((_, point) => (own(points, point, player) ? distance(point, player) : 0)),
  );
  return points.flatMap((_, from): BackgammonMove[] => {
    if (!own(points, from, player)) return [];
    const left = distance(from, player) - die;
    if (left > 0) {
      const to = from + (player === 0 ? -die : die);
      return isOpen(to) ? [{ from, to }] : [];
    }
    // All must be home; a die that is too large only takes off the farthest.
    const mayLeave = farthest <= 6 && (left === 0 || distance(from, player) === farthest);
    return mayLeave ? [{ from, to: 'off' }] : [];
  });
}

export function applyCheckerMove(checkers: Checkers, player: number, { from, to }: BackgammonMove): Checkers {
  const points = [...checkers.points];
  let { bar, off } = checkers;
  const sign = player === 0 ? 1 : -1;
  if (from === 'bar') bar = add(bar, player, -1);
  else points[from] = (points[from] ?? 0) - sign;
  if (to === 'off') off = add(off, player, 1);
  else {
    // A lone checker of the other player is sent to the bar. The point is emptied first, or the
    // two signs would cancel out to 0.
    if (points[to] === -sign) {
      points[to] = 0;
      bar = add(bar, 1 - player, 1);
    }
    points[to] = (points[to] ?? 0) + sign;
  }
  return { points, bar, off };
}

export function withoutDie(dice: readonly number[], die: number): number[] {
  // Takes out one die of that number: after a double, the equal ones stay.
  const place = dice.indexOf(die);
  return dice.filter((_, n) => n !== place);
}

export function maxDiceUsable(checkers: Checkers, player: number, dice: readonly number[]): number {
  if (!dice.length || checkers.off[player as 0 | 1] === CHECKERS) return 0;
  let most = 0;
  for (const die of new Set(dice)) {
    for (const move of movesForDie(checkers, player, die)) {
      const after = applyCheckerMove(checkers, player, move);
      most = Math.max(most, 1 + maxDiceUsable(after, player, withoutDie(dice, die)));
      // No way can use more dice than there are, so the search may stop here.
      if (most === dice.length) return most;
    }
  }
  return most;
}
