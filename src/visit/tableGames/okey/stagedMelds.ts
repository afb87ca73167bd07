/*
 * Puts tiles picked in any order into the order of a meld, and judges a whole staged opening. Each
 * group is ordered first, then points and pairs are counted, and only when the groups are valid
 * and of one sort does checkOkeyMove decide. The counts are part of each answer, so points can be
 * shown while the opening is still refused.
 */
import { evaluateMeld, isPair } from '@/core/tableGames/okey/melds';
import type { Okey101Move, Okey101State } from '@/core/tableGames/okey/okey101';
import { type TileValue, tileValue } from '@/core/tableGames/okey/tiles';
import { checkOkeyMove } from './okeyMoves';

/** The order in which tiles are a meld or a pair, whatever order they were picked in; null when they are none. */
export function orderStagedMeld(tiles: readonly number[], joker: TileValue): number[] | null {
  if (tiles.length === 2) return isPair(tiles, joker) ? [...tiles] : null;
  if (evaluateMeld(tiles, joker)?.kind === 'group') return [...tiles];

  const wild = tiles.filter((tile) => !tileValue(tile, joker));
  const numberOf = (tile: number) => tileValue(tile, joker)?.number ?? 0;
  const known = tiles.filter((tile) => tileValue(tile, joker)).sort((a, b) => numberOf(a) - numberOf(b));
  const run: number[] = [];
  for (const tile of known) {
    // The first tile counts as following its own number less one, so nothing is missing before it.
    // After a red 3, a red 5 lacks 5 - 3 - 1 = 1 tile, taken from the wild ones; an equal number
    // gives -1 and ends the search.
    const last = run.length ? numberOf(known[known.indexOf(tile) - 1] as number) : numberOf(tile) - 1;
    const missing = numberOf(tile) - last - 1;
    if (missing < 0 || missing > wild.length) return null;
    run.push(...wild.splice(0, missing), tile);
  }
  // Wild tiles left over all go behind the run first, then one more in front at each try. Red 12
  // and 13 with one wild tile fail with it behind and pass with it in front. Colours were not
  // compared above; that is left to evaluateMeld.
  for (let before = 0; run.length && before <= wild.length; before++) {
    const whole = [...wild.slice(0, before), ...run, ...wild.slice(before)];
    if (evaluateMeld(whole, joker)) return whole;
  }
  return null;
}

export interface StagedOpening {
  /** By staged group; null for those that are no meld. */
  ordered: (number[] | null)[];
  points: number;
  pairs: number;
  /**
   * True once the groups are all melds or all pairs, even if the rules still refuse them, as with
   * 79 points.
   */
  valid: boolean;
  /** Absent while the rules would refuse it. */
  move: Okey101Move | null;
  /** Why there is no move. */
  reason: string;
}

export function evaluateStagedOpening(
  state: Okey101State,
  player: number | null,
  staged: readonly (readonly number[])[],
): StagedOpening {
  const groups = staged.filter((group) => group.length);
  const ordered = groups.map((group) => orderStagedMeld(group, state.joker));
  const melds = ordered.filter((meld) => meld !== null);
  const pairs = melds.filter((meld) => meld.length === 2).length;
  const points = melds.reduce((sum, meld) => sum + (evaluateMeld(meld, state.joker)?.points ?? 0), 0);
  const opening = { ordered, points, pairs, valid: false, move: null };

  if (!groups.length) return { ...opening, reason: 'Stage some tiles' };
  if (melds.length < groups.length) return { ...opening, reason: 'A staged meld is not valid' };
  if (pairs && pairs < melds.length) return { ...opening, reason: 'Lay either melds or pairs, not both' };
  const move: Okey101Move = { type: 'openMelds', melds };
  const reason = checkOkeyMove('okey101', state, player, move) ?? '';
  return { ...opening, valid: true, move: reason ? null : move, reason };
}
