/*
 * Answers what a player may do by trying moves on the rules engines instead of repeating the
 * rules. checkOkeyMove does the trying and turns a refusal into text; the finders build candidate
 * moves in order of preference and return the first that passes, or null. Whatever apply returns
 * is dropped, so a move found here still has to be sent by the caller.
 */
import type { DiscardMove, DrawMove } from '@/core/tableGames/okey/drawing';
import { OKEY_ENGINE, type OkeyMove, type OkeyState } from '@/core/tableGames/okey/okey';
import { OKEY101_ENGINE, type Okey101Move, type Okey101State } from '@/core/tableGames/okey/okey101';
import { decodeTile, isOkeyTile } from '@/core/tableGames/okey/tiles';
import { IllegalMove, type TableEngine } from '@/core/tableGames/tableEngine';

export type OkeyGame = 'okey' | 'okey101';
export type AnyOkeyState = OkeyState | Okey101State;
export type AnyOkeyMove = OkeyMove | Okey101Move | DrawMove | DiscardMove;

const ENGINES = { okey: OKEY_ENGINE, okey101: OKEY101_ENGINE } as Record<OkeyGame, TableEngine>;

/** Why the rules refuse a move; null when they allow it. */
export function checkOkeyMove(
  game: OkeyGame,
  state: AnyOkeyState,
  player: number | null,
  move: AnyOkeyMove,
): string | null {
  if (player === null) return 'Spectating';
  try {
    ENGINES[game].apply(state, player, move);
    return null;
  } catch (error) {
    // Only a refusal by the rules becomes text, without its prefix. Other errors go on to the
    // caller, so a fault is not shown as an illegal move.
    if (error instanceof IllegalMove) return error.message.replace('Illegal move: ', '');
    throw error;
  }
}

/** The tiles that end a game of Okey when laid off now. It searches the whole hand for each: ask once per state. */
export function finishingTiles(state: OkeyState, player: number | null): number[] {
  // These cheap tests spare the search while it is not this player's turn to discard.
  if (player === null || state.result || state.turn !== player || state.phase !== 'discard') return [];
  const finishes = (tile: number) => checkOkeyMove('okey', state, player, { type: 'finish', tile }) === null;
  return (state.hands[player] ?? []).filter(finishes);
}

const firstAllowed = (state: Okey101State, player: number | null, moves: Okey101Move[]): Okey101Move | null =>
  moves.find((move) => checkOkeyMove('okey101', state, player, move) === null) ?? null;

export function findAddToMeldMove(
  state: Okey101State,
  player: number | null,
  meld: number,
  tile: number,
  preferred: 'start' | 'end',
): Okey101Move | null {
  // The other end is tried too, so the preferred one matters only when the tile fits at both.
  const positions = [preferred, preferred === 'start' ? 'end' : 'start'] as const;
  return firstAllowed(
    state,
    player,
    positions.map((position) => ({ type: 'addToMeld', meld, tile, position })),
  );
}

const isAnyJoker = (tile: number, { joker }: Okey101State): boolean =>
  isOkeyTile(tile, joker) || decodeTile(tile).fakeJoker;

export function findSwapJokerMove(
  state: Okey101State,
  player: number | null,
  meld: number,
  tile: number,
): Okey101Move | null {
  // A meld can hold several jokers, so each gets its own candidate; an unknown meld gives no
  // candidates, and so null.
  const jokers = (state.table[meld] ?? []).filter((inMeld) => isAnyJoker(inMeld, state));
  return firstAllowed(
    state,
    player,
    jokers.map((jokerTile) => ({ type: 'swapJoker', meld, jokerTile, withTile: tile })),
  );
}

/** What laying a tile on a meld means; `onTile` is the meld's tile that the player pointed at. */
export function findLayMove(
  state: Okey101State,
  player: number | null,
  meld: number,
  tile: number,
  onTile?: number,
): Okey101Move | null {
  const swap = () => findSwapJokerMove(state, player, meld, tile);
  // Only the meld's first tile asks for the start; any other tile, or none, asks for the end. A
  // joker that was pointed at is swapped first if the rules allow, before either end is tried.
  const end = onTile !== undefined && onTile === state.table[meld]?.[0] ? 'start' : 'end';
  return (
    (onTile !== undefined && isAnyJoker(onTile, state) ? swap() : null) ??
    findAddToMeldMove(state, player, meld, tile, end) ??
    swap()
  );
}
