import type { PickTag } from '@/core/three/pick';
import type { Click } from '../kit/boardController';

export interface BackgammonMove {
  from: number | 'bar';
  to: number | 'off';
}

/** Points hold player 0's checkers as positive numbers, player 1's as negative ones. */
export interface BackgammonView {
  points: readonly number[];
  bar: readonly [number, number];
  off: readonly [number, number];
  turn: number | null;
  dice: readonly number[];
  roll: readonly number[];
  rolls: number;
}

export interface BackgammonSelection {
  from: number | 'bar';
  moves: readonly BackgammonMove[];
}

export const backgammonTargets = ({ moves }: BackgammonSelection) => [...new Set(moves.map(({ to }) => to))];

export function backgammonPick(
  movesFrom: (view: BackgammonView, from: number | 'bar') => readonly BackgammonMove[],
  view: BackgammonView,
  player: number,
  sel: BackgammonSelection | undefined,
  tag: PickTag,
): Click<BackgammonSelection, BackgammonMove> | undefined {
  if (view.turn !== player) return undefined;
  const move = sel?.moves.find(({ to }) => to === tag);
  if (move) return { move: { from: move.from, to: move.to } };
  const own = player ? -1 : 1;
  const holds =
    tag === 'bar' ? view.bar[player] : typeof tag === 'number' && (view.points[tag] ?? 0) * own > 0;
  if (!holds) return undefined;
  const from = tag as number | 'bar';
  const moves = movesFrom(view, from);
  return moves.length ? { sel: { from, moves } } : undefined;
}
