import * as v from 'valibot';
import type { TableResult } from '@/core/wire/lounge';
import { countedFrom0, IllegalMove, type TableEngine } from '../tableEngine';
import {
  discardMove,
  drawMove,
  drawTile,
  legalDraws,
  nextPlayer,
  OKEY_PLAYERS,
  type TileTable,
  timeoutMoveOfTiles,
  viewOfTiles,
  withEntry,
} from './drawing';
import { evaluateMeld, isPair } from './melds';
import {
  dealTiles,
  decodeTile,
  HIDDEN_TILE,
  isOkeyTile,
  removeTile,
  type TileValue,
  tileShape,
  tileValue,
} from './tiles';

const MOST_TILES = 106;
const meldsOf = <Item extends v.GenericSchema>(item: Item) =>
  v.pipe(v.array(item, 'no melds'), v.maxLength(MOST_TILES, 'too many tiles'));
/** A place in the table's list. */
const meld = countedFrom0(MOST_TILES, 'meld');

const okey101Move = v.variant(
  'type',
  [
    drawMove,
    discardMove,
    v.object({
      type: v.literal('openMelds'),
      melds: v.pipe(meldsOf(meldsOf(tileShape)), v.minLength(1, 'no melds')),
    }),
    v.object({
      type: v.literal('addToMeld'),
      meld,
      tile: tileShape,
      position: v.picklist(['start', 'end'], 'no such end'),
    }),
    v.object({ type: v.literal('swapJoker'), meld, jokerTile: tileShape, withTile: tileShape }),
  ],
  'unknown move',
);
export type Okey101Move = v.InferOutput<typeof okey101Move>;

export interface Okey101State extends TileTable {
  phase: 'draw' | 'play';
  /** The melds that lie open. */
  table: number[][];
  opened: boolean[];
  penalties: number[] | null;
}

const OPENING_POINTS = 101;
const OPENING_PAIRS = 5;
const OKEY_PENALTY = 30;
const UNOPENED_PENALTY = 101;

/** Tiles that the viewer may not see count nothing: the whole state is what decides. */
function penaltyOf(tile: number, joker: TileValue): number {
  if (tile === HIDDEN_TILE) return 0;
  return tileValue(tile, joker)?.number ?? OKEY_PENALTY;
}

/** Ends the game, for whoever emptied their hand or for nobody. */
function rank(state: Okey101State, finisher: number | null): Okey101State {
  const penalties = state.hands.map((hand, player) => {
    if (player === finisher) return 0;
    const inHand = hand.reduce((sum, tile) => sum + penaltyOf(tile, state.joker), 0);
    return inHand + (state.opened[player] ? 0 : UNOPENED_PENALTY);
  });
  const order = penalties
    .map((_, player) => player)
    .sort(
      (a, b) =>
        Number(b === finisher) - Number(a === finisher) || (penalties[a] ?? 0) - (penalties[b] ?? 0) || a - b,
    );
  const result: TableResult = {
    kind: 'ranking',
    order,
    reason: finisher === null ? 'draw pile exhausted' : 'finished',
  };
  return { ...state, penalties, result };
}

/** The hand without these tiles; one must be left to lay off. */
function layDown(state: Okey101State, player: number, tiles: number[]): number[][] {
  const hand = tiles.reduce<number[]>(removeTile, state.hands[player] ?? []);
  return withEntry(state.hands, player, hand);
}

function keepOne(hands: number[][], player: number): void {
  if (!hands[player]?.length) throw new IllegalMove('must keep a tile to discard');
}

function discard(state: Okey101State, player: number, tile: number): Okey101State {
  const hands = layDown(state, player, [tile]);
  const next: Okey101State = {
    ...state,
    hands,
    discards: withEntry(state.discards, player, [...(state.discards[player] ?? []), tile]),
    turn: nextPlayer(player),
    phase: 'draw',
  };
  if (!hands[player]?.length) return rank(next, player);
  return state.pile.length ? next : rank(next, null);
}

function openMelds(state: Okey101State, player: number, melds: number[][]): Okey101State {
  const hands = layDown(state, player, melds.flat());
  const hasOpened = !!state.opened[player];
  if (melds.every((meld) => meld.length === 2)) {
    if (!melds.every((meld) => isPair(meld, state.joker))) throw new IllegalMove('invalid pair');
    if (!hasOpened && melds.length < OPENING_PAIRS) throw new IllegalMove('need 5 pairs to open');
  } else {
    const points = melds.reduce((sum, meld) => {
      const value = evaluateMeld(meld, state.joker);
      if (!value) throw new IllegalMove('invalid meld');
      return sum + value.points;
    }, 0);
    if (!hasOpened && points < OPENING_POINTS) {
      throw new IllegalMove(`opening needs ${OPENING_POINTS} points, got ${points}`);
    }
  }
  keepOne(hands, player);
  const table = [...state.table, ...melds.map((meld) => [...meld])];
  return { ...state, hands, table, opened: withEntry(state.opened, player, true) };
}

/** The open meld that an opened player changes. */
function meldToChange(state: Okey101State, player: number, place: number): number[] {
  if (!state.opened[player]) throw new IllegalMove('open first');
  const meld = state.table[place];
  if (!meld || meld.length < 3) throw new IllegalMove('no such meld');
  return meld;
}

function addToMeld(
  state: Okey101State,
  player: number,
  move: Extract<Okey101Move, { type: 'addToMeld' }>,
): Okey101State {
  const meld = meldToChange(state, player, move.meld);
  const hands = layDown(state, player, [move.tile]);
  const longer = move.position === 'start' ? [move.tile, ...meld] : [...meld, move.tile];
  if (!evaluateMeld(longer, state.joker)) throw new IllegalMove('tile does not fit');
  keepOne(hands, player);
  return { ...state, hands, table: withEntry(state.table, move.meld, longer) };
}

const isFake = (tile: number): boolean => decodeTile(tile).fakeJoker;

function swapJoker(
  state: Okey101State,
  player: number,
  { meld: place, jokerTile, withTile }: Extract<Okey101Move, { type: 'swapJoker' }>,
): Okey101State {
  const meld = meldToChange(state, player, place);
  const isJoker = meld.includes(jokerTile) && (isOkeyTile(jokerTile, state.joker) || isFake(jokerTile));
  if (!isJoker) throw new IllegalMove('not a joker in that meld');
  // A joker for its like gains nothing, and could be repeated for ever: each move gives the player new time.
  const isLike = isOkeyTile(withTile, state.joker) || (isFake(jokerTile) && isFake(withTile));
  const hands = layDown(state, player, [withTile]);
  const changed = meld.map((tile) => (tile === jokerTile ? withTile : tile));
  const [before, after] = [evaluateMeld(meld, state.joker), evaluateMeld(changed, state.joker)];
  if (isLike || !before || !after || before.kind !== after.kind || before.points !== after.points) {
    throw new IllegalMove('tile is not what the joker represents');
  }
  return {
    ...state,
    hands: withEntry(hands, player, [...(hands[player] ?? []), jokerTile]),
    table: withEntry(state.table, place, changed),
  };
}

function applyOkey101(state: Okey101State, player: number, move: Okey101Move): Okey101State {
  if (state.result) throw new IllegalMove('game over');
  if (player !== state.turn) throw new IllegalMove('not your turn');
  if (move.type === 'draw') {
    if (state.phase !== 'draw') throw new IllegalMove('already drew');
    return { ...state, ...drawTile(state, player, move), phase: 'play' };
  }
  if (state.phase !== 'play') throw new IllegalMove('must draw first');
  switch (move.type) {
    case 'discard':
      return discard(state, player, move.tile);
    case 'openMelds':
      return openMelds(state, player, move.melds);
    case 'addToMeld':
      return addToMeld(state, player, move);
    case 'swapJoker':
      return swapJoker(state, player, move);
  }
}

export const OKEY101_ENGINE: TableEngine<Okey101State, Okey101Move> = {
  id: 'okey101',
  title: '101 Okey',
  playerCounts: [4],
  moveShape: okey101Move,
  init: ({ seed }) => ({
    ...dealTiles(seed, [22, 21, 21, 21]),
    discards: [[], [], [], []],
    turn: 0,
    phase: 'play',
    table: [],
    opened: Array(OKEY_PLAYERS).fill(false),
    penalties: null,
    result: null,
  }),
  turn: ({ result, turn }) => (result ? null : turn),
  /** Melds are too many to list: only `apply` judges them. */
  legalMoves: (state) => {
    if (state.result) return [];
    if (state.phase === 'draw') return legalDraws(state);
    return (state.hands[state.turn] ?? []).map((tile) => ({ type: 'discard', tile }));
  },
  apply: applyOkey101,
  result: ({ result }) => result,
  view: viewOfTiles,
  timeoutMove: timeoutMoveOfTiles,
};
