import type { PickTag } from '@/core/three/pick';
import type { Click } from '../kit/boardController';

export interface DraughtsMove {
  /** The start and every landing square. */
  path: readonly number[];
}

/** Codes: 1 and 2 are a man and a king of player 0, 3 and 4 of player 1. */
export interface DraughtsView {
  board: readonly number[];
  turn: number;
  last: readonly number[] | null;
  result: unknown;
}

export interface DraughtsSelection {
  paths: readonly (readonly number[])[];
  /** How many landings the player has clicked so far. */
  step: number;
}

export const pieceOwner = (code: number) => (code ? (code < 3 ? 0 : 1) : undefined);

export function draughtsClick(
  movesFrom: (view: DraughtsView, square: number) => readonly DraughtsMove[],
  view: DraughtsView,
  player: number,
  sel: DraughtsSelection | undefined,
  tag: PickTag,
): Click<DraughtsSelection, DraughtsMove> | undefined {
  if (view.result || view.turn !== player || typeof tag !== 'number') return undefined;
  if (sel) {
    const { paths, step } = sel;
    const next = paths.filter((path) => path[step + 1] === tag);
    const path =
      next.find(({ length }) => length === step + 2) ??
      (next.length === 1
        ? next[0]
        : next.length
          ? undefined
          : paths.find((way) => way[way.length - 1] === tag));
    if (path) return { move: { path } };
    if (next.length) return { sel: { paths: next, step: step + 1 } };
  }
  if (pieceOwner(view.board[tag] ?? 0) !== player) return undefined;
  const paths = movesFrom(view, tag).map(({ path }) => path);
  return paths.length ? { sel: { paths, step: 0 } } : undefined;
}
