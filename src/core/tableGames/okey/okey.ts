/*
 * Runs a game of Okey as a cycle of two phases: the player to move draws, then either discards or
 * finishes. Each move is checked against the result, the turn and the phase before a new state is
 * built. Drawing keeps the turn and a discard passes it on, while a finishing move or a discard
 * with the pile empty sets the result, after which no more moves are accepted.
 */
import * as v from 'valibot';
import { IllegalMove, type TableEngine } from '../tableEngine';
import {
  discardMove,
  drawMove,
  drawTile,
  legalDraws,
  nextPlayer,
  type TileTable,
  timeoutMoveOfTiles,
  viewOfTiles,
  withEntry,
} from './drawing';
import { isFinishingHand } from './finishing';
import { dealTiles, removeTile, tileShape } from './tiles';

const okeyMove = v.variant(
  'type',
  [drawMove, discardMove, v.object({ type: v.literal('finish'), tile: tileShape })],
  'unknown move',
);
export type OkeyMove = v.InferOutput<typeof okeyMove>;

export interface OkeyState extends TileTable {
  phase: 'draw' | 'discard';
  /** Seven pairs finish too. */
  allowPairs: boolean;
}

function legalMoves(state: OkeyState): OkeyMove[] {
  if (state.result) return [];
  if (state.phase === 'draw') return legalDraws(state);
  const hand = state.hands[state.turn] ?? [];
  // Each tile is tried as the one to lay off, because the hand is judged by what remains: 15 tiles
  // less one make the 14 that a finish needs.
  const finishing = hand.filter((tile) =>
    isFinishingHand(removeTile(hand, tile), state.joker, state.allowPairs),
  );
  return [
    ...hand.map((tile) => ({ type: 'discard' as const, tile })),
    ...finishing.map((tile) => ({ type: 'finish' as const, tile })),
  ];
}

function applyOkey(state: OkeyState, player: number, move: OkeyMove): OkeyState {
  if (state.result) throw new IllegalMove('game over');
  if (player !== state.turn) throw new IllegalMove('not your turn');
  if (move.type === 'draw') {
    if (state.phase !== 'draw') throw new IllegalMove('must discard');
    return { ...state, ...drawTile(state, player, move), phase: 'discard' };
  }
  if (state.phase !== 'discard') throw new IllegalMove('must draw first');
  const hand = removeTile(state.hands[player] ?? [], move.tile);
  const hands = withEntry(state.hands, player, hand);
  if (move.type === 'finish') {
    // Checked again here, since the move may not come from `legalMoves`.
    if (!isFinishingHand(hand, state.joker, state.allowPairs)) throw new IllegalMove('hand does not finish');
    return { ...state, hands, result: { kind: 'win', winner: player, reason: 'finished' } };
  }
  // The pile is looked at only on a discard, so whoever draws the last tile may still finish;
  // laying a tile off instead ends the game in a draw.
  return {
    ...state,
    hands,
    discards: withEntry(state.discards, player, [...(state.discards[player] ?? []), move.tile]),
    turn: nextPlayer(player),
    phase: 'draw',
    result: state.pile.length ? null : { kind: 'draw', reason: 'draw pile exhausted' },
  };
}

export const OKEY_ENGINE: TableEngine<OkeyState, OkeyMove> = {
  id: 'okey',
  title: 'Okey',
  playerCounts: [4],
  moveShape: okeyMove,
  // Player 0 gets the fifteenth tile and starts in the discard phase, as if already drawn. So
  // hands hold 14 tiles between turns and 15 when a discard is due.
  init: ({ seed }) => ({
    ...dealTiles(seed, [15, 14, 14, 14]),
    discards: [[], [], [], []],
    turn: 0,
    phase: 'discard',
    allowPairs: true,
    result: null,
  }),
  turn: ({ result, turn }) => (result ? null : turn),
  legalMoves,
  apply: applyOkey,
  result: ({ result }) => result,
  view: viewOfTiles,
  timeoutMove: timeoutMoveOfTiles,
};
