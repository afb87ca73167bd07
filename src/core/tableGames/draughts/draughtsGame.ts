import * as v from 'valibot';
import type { TableGameId, TableResult } from '@/core/wire/lounge';
import { countedFrom0, IllegalMove, type TableEngine } from '../tableEngine';

/** 0 is empty; 1 and 2 are a man and a king of player 0, 3 and 4 those of player 1. */
export type DraughtsBoard = readonly number[];

const draughtsMove = v.object(
  { path: v.pipe(v.array(countedFrom0(64, 'square'), 'unknown move'), v.maxLength(64, 'not a legal turn')) },
  'unknown move',
);
/** A whole turn: the start square and every landing square. */
export type DraughtsMove = v.InferOutput<typeof draughtsMove>;

export interface DraughtsTurn extends DraughtsMove {
  board: DraughtsBoard;
  capture: boolean;
  /** A man went where it can't come back from. */
  man: boolean;
}

export interface DraughtsState {
  board: DraughtsBoard;
  turn: number;
  /** Turns that count towards a draw. */
  quiet: number;
  /** Positions since the last turn that can't be undone, the present one last. */
  history: string[];
  last: DraughtsMove | null;
  result: TableResult | null;
}

interface DraughtsRules {
  id: TableGameId;
  title: string;
  initBoard: DraughtsBoard;
  turns(board: DraughtsBoard, player: number): DraughtsTurn[];
  quiet(before: number, turn: DraughtsTurn): number;
  quietLimit: number;
  quietReason: string;
}

export const pieceOwner = (piece: number | undefined): number | null => (piece ? (piece > 2 ? 1 : 0) : null);
export const isKing = (piece: number | undefined): boolean => piece === 2 || piece === 4;
export const kingOf = (player: number): number => (player === 0 ? 2 : 4);
export const crownRow = (player: number): number => (player === 0 ? 0 : 7);

/** The square that many steps away, or null off the board. */
export function stepFrom(
  square: number,
  [rows, columns]: readonly [number, number],
  count = 1,
): number | null {
  const row = (square >> 3) + rows * count;
  const column = (square % 8) + columns * count;
  return row < 0 || row > 7 || column < 0 || column > 7 ? null : row * 8 + column;
}

/** A copy of the board with other pieces on some squares. */
export function withPieces(board: DraughtsBoard, changes: Iterable<readonly [number, number]>): number[] {
  const next = [...board];
  for (const [square, piece] of changes) next[square] = piece;
  return next;
}

const positionKey = (board: DraughtsBoard, turn: number): string => `${turn}:${board.join('')}`;

/** What both kinds of draughts share: turns as single moves, and how a game ends. */
export function createDraughtsEngine(rules: DraughtsRules) {
  const legalMoves = ({ board, turn, result }: DraughtsState): DraughtsMove[] =>
    result ? [] : rules.turns(board, turn).map(({ path }) => ({ path }));

  function resultOf(state: Omit<DraughtsState, 'result'>): TableResult | null {
    const { board, turn, quiet, history } = state;
    if (!rules.turns(board, turn).length) {
      const hasPieces = board.some((piece) => pieceOwner(piece) === turn);
      return { kind: 'win', winner: 1 - turn, reason: hasPieces ? 'no legal moves' : 'no pieces left' };
    }
    if (quiet >= rules.quietLimit) return { kind: 'draw', reason: rules.quietReason };
    const repeats = history.filter((key) => key === history.at(-1)).length;
    return repeats >= 3 ? { kind: 'draw', reason: 'threefold repetition' } : null;
  }

  function apply(state: DraughtsState, player: number, { path }: DraughtsMove): DraughtsState {
    if (state.result) throw new IllegalMove('game is over');
    if (player !== state.turn) throw new IllegalMove('not your turn');
    const turn = rules
      .turns(state.board, player)
      .find(
        (legal) => legal.path.length === path.length && legal.path.every((square, n) => square === path[n]),
      );
    if (!turn) throw new IllegalMove('not a legal turn');
    const key = positionKey(turn.board, 1 - player);
    const next = {
      board: turn.board,
      turn: 1 - player,
      quiet: rules.quiet(state.quiet, turn),
      history: turn.capture || turn.man ? [key] : [...state.history, key],
      last: { path: [...turn.path] },
    };
    return { ...next, result: resultOf(next) };
  }

  const engine: TableEngine<DraughtsState, DraughtsMove> = {
    id: rules.id,
    title: rules.title,
    playerCounts: [2],
    moveShape: draughtsMove,
    init: () => ({
      board: rules.initBoard,
      turn: 0,
      quiet: 0,
      history: [positionKey(rules.initBoard, 0)],
      last: null,
      result: null,
    }),
    turn: ({ result, turn }) => (result ? null : turn),
    legalMoves,
    apply,
    result: ({ result }) => result,
    view: (state) => state,
    timeoutMove: (state) => legalMoves(state)[0] ?? null,
  };
  return {
    engine,
    legalMovesFrom: ({ board, turn, result }: DraughtsState, square: number): DraughtsTurn[] =>
      result ? [] : rules.turns(board, turn).filter(({ path }) => path[0] === square),
  };
}
