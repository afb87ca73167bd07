import { type DraughtsMove, type DraughtsState, pieceOwner } from '@/core/tableGames/draughts/draughtsGame';
import type { PickTag } from '@/rooms/three/pick';
import type { Click } from '../kit/boardController';

export type DraughtsMovesFrom = (
  state: DraughtsState,
  square: number,
) => (DraughtsMove & { capture?: boolean })[];

export interface DraughtsSelection {
  paths: readonly (readonly number[])[];
  /** How many landings the player has clicked so far. */
  step: number;
}

const only = <T>(list: readonly T[]) => (list.length === 1 ? list[0] : undefined);

export function draughtsClick(
  movesFrom: DraughtsMovesFrom,
  view: DraughtsState,
  player: number,
  sel: DraughtsSelection | undefined,
  tag: PickTag,
): Click<DraughtsSelection, DraughtsMove> | undefined {
  if (view.result || view.turn !== player || typeof tag !== 'number') return undefined;
  if (sel) {
    const { paths, step } = sel;
    const next = paths.filter((path) => path[step + 1] === tag);
    // Several captures can end on one square, each taking other pieces: then the way is clicked landing by landing.
    const ending = paths.filter((path) => path.at(-1) === tag);
    const path =
      next.find(({ length }) => length === step + 2) ??
      only(next) ??
      (next.length ? undefined : only(ending));
    if (path) return { move: { path: [...path] } };
    if (next.length) return { sel: { paths: next, step: step + 1 } };
    if (ending.length) return { sel };
  }
  const isOwn = (piece = 0) => pieceOwner(piece) === player;
  if (!isOwn(view.board[tag])) return undefined;
  const paths = movesFrom(view, tag).map(({ path }) => path);
  if (paths.length) return { sel: { paths, step: 0 } };
  const [other] = view.board.flatMap((piece, from) => (isOwn(piece) ? movesFrom(view, from) : []));
  if (!other?.capture) return undefined;
  // Where another takes several, this one may well be able to take fewer.
  return { refusal: other.path.length > 2 ? 'You must capture with another piece' : 'You must capture' };
}
