import { type BackgammonState, backgammonMovesFrom } from '@/core/tableGames/backgammon/backgammon';
import { type BackgammonMove, type CheckerFrom, movesForDie } from '@/core/tableGames/backgammon/checkers';
import type { PickTag } from '@/rooms/three/pick';
import type { Click } from '../kit/boardController';

export interface BackgammonSelection {
  from: CheckerFrom;
  moves: readonly BackgammonMove[];
}

export const backgammonTargets = ({ moves }: BackgammonSelection) => [...new Set(moves.map(({ to }) => to))];

export function backgammonPick(
  view: BackgammonState,
  player: number,
  sel: BackgammonSelection | undefined,
  tag: PickTag,
): Click<BackgammonSelection, BackgammonMove> | undefined {
  if (view.turn !== player) return undefined;
  const move = sel?.moves.find(({ to }) => to === tag);
  if (move) return { move: { from: move.from, to: move.to } };
  const own = player ? -1 : 1;
  const holds =
    tag === 'bar' ? view.bar[player as 0 | 1] : typeof tag === 'number' && (view.points[tag] ?? 0) * own > 0;
  if (!holds) return undefined;
  const from = tag as CheckerFrom;
  const moves = backgammonMovesFrom(view, from);
  if (moves.length) return { sel: { from, moves } };
  if (view.bar[player as 0 | 1]) return { refusal: 'Your checker on the bar comes first' };
  const fitsDie = view.dice.some((die) => movesForDie(view, player, die).some((one) => one.from === from));
  return fitsDie ? { refusal: 'You must use as many dice as you can' } : undefined;
}
