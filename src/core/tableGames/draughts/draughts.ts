/*
 * Works out whole turns for draughts played on the diagonals and hands them to the shared engine.
 * Every piece of the player is tried for jumps by a recursive search and for single steps, in two
 * separate lists. The quiet list is returned only when no piece can capture, which makes capturing
 * compulsory. Each turn carries its finished board, so the engine needs no move logic of its own.
 */
import {
  createDraughtsEngine,
  crownRow,
  type DraughtsBoard,
  type DraughtsTurn,
  isKing,
  kingOf,
  pieceOwner,
  stepFrom,
  withPieces,
} from './draughtsGame';

type Step = readonly [rows: number, columns: number];

const DIAGONAL_STEPS: Step[] = [
  [-1, -1],
  [-1, 1],
  [1, -1],
  [1, 1],
];

/**
 * Pieces stand where row plus column is odd, three rows each: square 1 holds a man of player 1,
 * square 0 stays empty.
 */
const START: DraughtsBoard = Array.from({ length: 64 }, (_, square) => {
  const row = square >> 3;
  if ((row + square) % 2 === 0) return 0;
  return row < 3 ? 3 : row > 4 ? 1 : 0;
});

/** Any capture is compulsory, and played to its end; men go forward only, kings one square at a time. */
export function draughtsTurns(board: DraughtsBoard, player: number): DraughtsTurn[] {
  const captures: DraughtsTurn[] = [];
  const quiet: DraughtsTurn[] = [];
  board.forEach((piece, start) => {
    if (pieceOwner(piece) !== player) return;
    const man = !isKing(piece);
    const steps = man ? DIAGONAL_STEPS.filter(([rows]) => rows === (player === 0 ? -1 : 1)) : DIAGONAL_STEPS;
    // The moving piece is taken off its start square, so a king that jumps in a circle may land
    // there again.
    const lifted = withPieces(board, [[start, 0]]);
    const isCrowned = (square: number) => man && square >> 3 === crownRow(player);

    const end = (path: number[], taken: number[]): DraughtsTurn => {
      const last = path.at(-1) as number;
      const changes = [
        ...taken.map((square) => [square, 0] as const),
        [last, isCrowned(last) ? kingOf(player) : piece] as const,
      ];
      return { path, board: withPieces(lifted, changes), capture: taken.length > 0, man };
    };
    const jumpOn = (path: number[], taken: number[]): void => {
      const from = path.at(-1) as number;
      let goesOn = false;
      // A man that reaches the crown row by a jump ends its turn there, even if a king could jump
      // on.
      if (!(taken.length && isCrowned(from))) {
        for (const step of steps) {
          const over = stepFrom(from, step);
          const to = stepFrom(from, step, 2);
          // Captured pieces stay on `lifted` until the turn ends, so they block landings, and
          // `taken` keeps them from being jumped twice.
          if (over === null || to === null || lifted[to] || taken.includes(over)) continue;
          if (pieceOwner(lifted[over]) !== 1 - player) continue;
          goesOn = true;
          jumpOn([...path, to], [...taken, over]);
        }
      }
      // A path is recorded only where no further jump exists, so a capture can't be broken off
      // halfway.
      if (!goesOn && taken.length) captures.push(end(path, taken));
    };

    jumpOn([start], []);
    for (const step of steps) {
      const to = stepFrom(start, step);
      if (to !== null && !board[to]) quiet.push(end([start, to], []));
    }
  });
  return captures.length ? captures : quiet;
}

export const { engine: DRAUGHTS_ENGINE, legalMovesFrom: draughtsMovesFrom } = createDraughtsEngine({
  id: 'draughts',
  title: 'Draughts',
  initBoard: START,
  turns: draughtsTurns,
  // Only king moves without a capture add to the count, by either player; anything else sets it
  // back to 0.
  quiet: (before, { capture, man }) => (capture || man ? 0 : before + 1),
  quietLimit: 40,
  quietReason: '40 moves without a capture or man move',
});
