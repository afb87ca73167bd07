import { mulberry32 } from '@/core/mulberry32';
import type { TableResult } from '@/core/wire/lounge';
import { IllegalMove, type TableEngine } from '../tableEngine';
import {
  applyCheckerMove,
  type BackgammonMove,
  backgammonMove,
  CHECKERS,
  type CheckerFrom,
  type Checkers,
  maxDiceUsable,
  movesForDie,
  withoutDie,
} from './checkers';

export interface BackgammonState extends Checkers {
  turn: number | null;
  /** Still to be played this turn. */
  dice: number[];
  /** As rolled for this turn; four after a double. */
  roll: number[];
  /** How many rolls the game has made. */
  rolls: number;
  seed: number;
  /** Who could not move since the last turn, and what they had rolled. */
  passed: { seat: number; dice: number[] }[];
}

/** Keeps a position in which nobody can ever move from rolling for ever. */
const MAX_PASSES = 64;

const START_POINTS: Record<number, number> = { 23: 2, 12: 5, 7: 3, 5: 5, 0: -2, 11: -5, 16: -3, 18: -5 };

/** Each roll follows from the game's seed and its number, so that nobody can choose it. */
export function rollDice(seed: number, number: number): number[] {
  const random = mulberry32(seed ^ Math.imul(number + 1, 2654435761));
  const die = () => 1 + Math.floor(6 * random());
  const [a, b] = [die(), die()];
  return a === b ? [a, a, a, a] : [a, b];
}

/** Rolls for the player, and on for the other while nobody can use the dice. */
function startTurn(state: BackgammonState, player: number): BackgammonState {
  const passed: BackgammonState['passed'] = [];
  let next = state;
  let mover = player;
  for (let n = 0; n < MAX_PASSES; n++) {
    const roll = rollDice(next.seed, next.rolls);
    next = { ...next, turn: mover, dice: roll, roll, rolls: next.rolls + 1 };
    if (maxDiceUsable(next, mover, roll)) break;
    passed.push({ seat: mover, dice: roll });
    mover = 1 - mover;
  }
  return { ...next, passed };
}

interface DieMove extends BackgammonMove {
  die: number;
}

/** As many dice as possible must be played, and the higher one where only one can be. */
function dieMoves(state: BackgammonState): DieMove[] {
  const { turn, dice } = state;
  if (turn === null) return [];
  const all = [...new Set(dice)].flatMap((die) =>
    movesForDie(state, turn, die).map((move) => ({
      ...move,
      die,
      depth: 1 + maxDiceUsable(applyCheckerMove(state, turn, move), turn, withoutDie(dice, die)),
    })),
  );
  const deepest = Math.max(...all.map(({ depth }) => depth));
  const kept = all.filter(({ depth }) => depth === deepest);
  const higher = kept.filter(({ die }) => die === Math.max(...dice));
  const onlyOne = deepest === 1 && dice.length === 2 && dice[0] !== dice[1];
  return onlyOne && higher.length ? higher : kept;
}

function legalMoves(state: BackgammonState): BackgammonMove[] {
  const byWay = new Map(dieMoves(state).map(({ from, to }) => [`${from} ${to}`, { from, to }]));
  return [...byWay.values()];
}

function applyBackgammon(state: BackgammonState, player: number, move: BackgammonMove): BackgammonState {
  if (state.turn === null) throw new IllegalMove('game is over');
  if (player !== state.turn) throw new IllegalMove('not your turn');
  const ways = dieMoves(state).filter(({ from, to }) => from === move.from && to === move.to);
  const [way] = ways;
  if (!way) throw new IllegalMove(JSON.stringify(move));
  const dice = withoutDie(state.dice, Math.min(...ways.map(({ die }) => die)));
  const next = { ...state, ...applyCheckerMove(state, player, way), dice, passed: [] };
  if (next.off[player as 0 | 1] === CHECKERS) return { ...next, turn: null, dice: [] };
  return maxDiceUsable(next, player, dice) ? next : startTurn(next, 1 - player);
}

function backgammonResult({ points, bar, off }: BackgammonState): TableResult | null {
  const winner = off.indexOf(CHECKERS) as 0 | 1 | -1;
  if (winner === -1) return null;
  const loser = winner === 0 ? 1 : 0;
  const home = winner === 0 ? points.slice(0, 6) : points.slice(18);
  const isFarBehind = bar[loser] > 0 || home.some((count) => (loser === 0 ? count > 0 : count < 0));
  const reason = off[loser]
    ? 'single game (1 point)'
    : isFarBehind
      ? 'backgammon (3 points)'
      : 'gammon (2 points)';
  return { kind: 'win', winner, reason };
}

export const backgammonMovesFrom = (state: BackgammonState, from: CheckerFrom): BackgammonMove[] =>
  legalMoves(state).filter((move) => move.from === from);

export const BACKGAMMON_ENGINE: TableEngine<BackgammonState, BackgammonMove> = {
  id: 'backgammon',
  title: 'Backgammon',
  playerCounts: [2],
  moveShape: backgammonMove,
  init: ({ seed }) =>
    startTurn(
      {
        points: Array.from({ length: 24 }, (_, point) => START_POINTS[point] ?? 0),
        bar: [0, 0],
        off: [0, 0],
        turn: 0,
        dice: [],
        roll: [],
        rolls: 0,
        seed,
        passed: [],
      },
      0,
    ),
  turn: ({ turn }) => turn,
  legalMoves,
  apply: applyBackgammon,
  result: backgammonResult,
  view: (state) => state,
  timeoutMove: (state) => legalMoves(state)[0] ?? null,
};
