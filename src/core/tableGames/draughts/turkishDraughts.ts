/*
 * Works out whole turns for draughts played along rows and columns, with kings that slide any
 * distance, and hands them to the shared engine. A recursive search follows each chain of jumps to
 * its end, and afterwards the chains shorter than the longest one are dropped. Quiet moves are
 * returned only when there is no capture at all. The board is rebuilt from the start position at
 * the end of each chain, so branches of the search don't disturb one another.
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

const ORTHOGONAL_STEPS: Step[] = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];

/**
 * Each side fills its second and third rows, which leaves the row behind them empty.
 */
const START: DraughtsBoard = Array.from({ length: 64 }, (_, square) => {
  const row = square >> 3;
  return row === 1 || row === 2 ? 3 : row === 5 || row === 6 ? 1 : 0;
});

/** The free squares that lie on from a square in one direction. */
function freeSquares(board: DraughtsBoard, from: number, step: Step): number[] {
  const free: number[] = [];
  // The loop needs no limit of its own, as `stepFrom` gives null at the edge after at most seven
  // steps.
  for (let n = 1; ; n++) {
    const square = stepFrom(from, step, n);
    if (square === null || board[square]) return free;
    free.push(square);
  }
}

/** Only the longest captures count. What was taken stays in the way until the turn is over. */
export function turkishDraughtsTurns(board: DraughtsBoard, player: number): DraughtsTurn[] {
  const captures: DraughtsTurn[] = [];
  const quiet: DraughtsTurn[] = [];
  const back = player === 0 ? 1 : -1;
  const manSteps = ORTHOGONAL_STEPS.filter(([rows]) => rows !== back);
  const isCrowned = (square: number) => square >> 3 === crownRow(player);

  board.forEach((piece, start) => {
    if (pieceOwner(piece) !== player) return;
    const lifted = withPieces(board, [[start, 0]]);
    const pieceAs = (king: boolean) => (king ? kingOf(player) : piece);

    const jumpOn = (path: number[], taken: number[], king: boolean): void => {
      const from = path.at(-1) as number;
      let goesOn = false;
      for (const step of king ? ORTHOGONAL_STEPS : manSteps) {
        // A king first slides over the free squares, so its victim is the first occupied square
        // beyond them; a man looks only at the next square.
        const free = king ? freeSquares(lifted, from, step).length : 0;
        const over = stepFrom(from, step, free + 1);
        // A piece already taken in this turn still stands on `lifted`, so it can't be taken again
        // or slid past.
        if (over === null || pieceOwner(lifted[over]) !== 1 - player || taken.includes(over)) continue;
        const landings = freeSquares(lifted, over, step);
        // A king may stop on any free square behind its victim, and each choice opens its own
        // branch. A man has only the first.
        for (const to of king ? landings : landings.slice(0, 1)) {
          goesOn = true;
          // A man that lands on the crown row goes on jumping as a king within the same turn.
          jumpOn([...path, to], [...taken, over], king || isCrowned(to));
        }
      }
      if (goesOn || !taken.length) return;
      const changes = [...taken.map((square) => [square, 0] as const), [from, pieceAs(king)] as const];
      captures.push({ path, board: withPieces(lifted, changes), capture: true, man: !isKing(piece) });
    };

    jumpOn([start], [], isKing(piece));
    for (const step of isKing(piece) ? ORTHOGONAL_STEPS : manSteps) {
      const free = freeSquares(lifted, start, step);
      for (const to of isKing(piece) ? free : free.slice(0, 1)) {
        const after = withPieces(lifted, [[to, pieceAs(isKing(piece) || isCrowned(to))]]);
        // A sideways step of a man can be undone later, so it isn't flagged as `man` and doesn't
        // clear the position history.
        quiet.push({ path: [start, to], board: after, capture: false, man: !isKing(piece) && step[0] !== 0 });
      }
    }
  });
  // Each jump adds one square to the path, so the longest path takes the most pieces: three
  // captures give a length of 4. Without captures this is `-Infinity`, which the next line doesn't
  // use.
  const longest = Math.max(...captures.map(({ path }) => path.length));
  return captures.length ? captures.filter(({ path }) => path.length === longest) : quiet;
}

/**
 * True when just one king of each player is left: the pieces that aren't 0 are then 2 and 4,
 * sorted into `24`.
 */
const isKingAgainstKing = (board: DraughtsBoard): boolean => board.filter(Boolean).sort().join('') === '24';

export const { engine: TURKISH_DRAUGHTS_ENGINE, legalMovesFrom: turkishDraughtsMovesFrom } =
  createDraughtsEngine({
    id: 'turkish-draughts',
    title: 'Turkish Draughts',
    initBoard: START,
    turns: turkishDraughtsTurns,
    quiet: (before, { capture, board }) => (!capture && isKingAgainstKing(board) ? before + 1 : 0),
    quietLimit: 20,
    quietReason: 'king against king for 20 moves',
  });
