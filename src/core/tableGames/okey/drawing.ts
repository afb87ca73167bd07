/*
 * Handles the table actions of a tile game for four: drawing, listing the possible draws, hiding
 * what a player may not see and choosing a move when time runs out. The functions read a shared
 * table state and return new lists or a new state, leaving the old one as it was. A player draws
 * from the front of the pile or takes the newest discard of the player before.
 */
import * as v from 'valibot';
import type { TableResult } from '@/core/wire/lounge';
import { IllegalMove } from '../tableEngine';
import { HIDDEN_TILE, type TileDeal, tileShape } from './tiles';

export const OKEY_PLAYERS = 4;

export const drawMove = v.object({
  type: v.literal('draw'),
  from: v.picklist(['pile', 'discard'], 'bad source'),
});
export const discardMove = v.object({ type: v.literal('discard'), tile: tileShape });
export type DrawMove = v.InferOutput<typeof drawMove>;
export type DiscardMove = v.InferOutput<typeof discardMove>;

/** What both games of tiles have on the table. */
export interface TileTable extends TileDeal {
  /** By player, the newest last. */
  discards: number[][];
  turn: number;
  phase: string;
  result: TableResult | null;
}

export const nextPlayer = (player: number): number => (player + 1) % OKEY_PLAYERS;
/**
 * Adding 3 is going back by 1 among four players, without a negative remainder: player 0 gives 3.
 */
const previousPlayer = (player: number): number => (player + 3) % OKEY_PLAYERS;

/** A copy of a list with one player's entry changed. */
export const withEntry = <T>(list: readonly T[], place: number, entry: T): T[] =>
  list.map((old, n) => (n === place ? entry : old));

const discardsOfPrevious = ({ discards, turn }: TileTable): number[] => discards[previousPlayer(turn)] ?? [];

/**
 * The pile is listed without looking at its length; `drawTile` is what refuses an empty one.
 */
export const legalDraws = (state: TileTable): DrawMove[] => [
  { type: 'draw', from: 'pile' },
  ...(discardsOfPrevious(state).length ? [{ type: 'draw' as const, from: 'discard' as const }] : []),
];

/** The hands, the pile and the discards after a draw. */
export function drawTile(
  state: TileTable,
  player: number,
  { from }: DrawMove,
): Pick<TileTable, 'hands' | 'pile' | 'discards'> {
  // This goes by `state.turn` while the shortened discards are stored by `player`, so the caller
  // must have checked that the two are the same.
  const previous = discardsOfPrevious(state);
  const tile = from === 'pile' ? state.pile[0] : previous.at(-1);
  if (tile === undefined) throw new IllegalMove(from === 'pile' ? 'pile empty' : 'no discard to take');
  return {
    hands: withEntry(state.hands, player, [...(state.hands[player] ?? []), tile]),
    pile: from === 'pile' ? state.pile.slice(1) : state.pile,
    discards:
      from === 'pile'
        ? state.discards
        : withEntry(state.discards, previousPlayer(player), previous.slice(0, -1)),
  };
}

/**
 * The length is kept, so viewers can still count the tiles in a hand or in the pile.
 */
const hide = (tiles: readonly number[]): number[] => tiles.map(() => HIDDEN_TILE);

export const viewOfTiles = <State extends TileTable>(state: State, player: number): State => ({
  ...state,
  hands: state.hands.map((hand, n) => (n === player ? hand : hide(hand))),
  pile: hide(state.pile),
});

/** Draws from the pile, or lays off the last tile of the hand. */
export function timeoutMoveOfTiles({ phase, result, hands, turn }: TileTable): DrawMove | DiscardMove | null {
  if (result) return null;
  if (phase === 'draw') return { type: 'draw', from: 'pile' };
  // A drawn tile is added at the end of the hand, so right after a draw this lays off the tile
  // just drawn.
  const tile = hands[turn]?.at(-1);
  return tile === undefined ? null : { type: 'discard', tile };
}
