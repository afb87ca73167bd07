/*
 * Judges tiles that a player has laid out, where the order matters: a joker takes its value from
 * its place. Nothing is rearranged here, so a run laid in the wrong order is no meld.
 */
import { type TileValue, tileValue } from './tiles';

interface MeldValue {
  kind: 'run' | 'group';
  /** The sum of the numbers that the tiles stand for. */
  points: number;
}

/** What tiles in this order are worth; null when they are no meld. */
export function evaluateMeld(tiles: readonly number[], joker: TileValue): MeldValue | null {
  if (tiles.length < 3 || new Set(tiles).size < tiles.length) return null;
  const known = tiles.flatMap((tile, place) => {
    const value = tileValue(tile, joker);
    return value ? [{ ...value, place }] : [];
  });
  const [first] = known;
  // Jokers alone give no number to count from, so they make no meld.
  if (!first) return null;

  // The first known tile fixes the whole run: joker, 5, 6 starts at 5 - 1 = 4, ends at 6 and is
  // worth 15.
  const start = first.number - first.place;
  const end = start + tiles.length - 1;
  const isRun =
    start >= 1 &&
    end <= 13 &&
    known.every(({ color, number, place }) => color === first.color && number === start + place);
  // The run is tested first, so 5 with two jokers after it counts as 5, 6, 7 for 18 points, not as
  // a group for 15.
  if (isRun) return { kind: 'run', points: ((start + end) * tiles.length) / 2 };

  const isGroup =
    tiles.length <= 4 &&
    known.every(({ number }) => number === first.number) &&
    new Set(known.map(({ color }) => color)).size === known.length;
  return isGroup ? { kind: 'group', points: first.number * tiles.length } : null;
}

export function isPair(tiles: readonly number[], joker: TileValue): boolean {
  const [a, b] = tiles;
  if (tiles.length !== 2 || a === undefined || b === undefined || a === b) return false;
  const [first, second] = [tileValue(a, joker), tileValue(b, joker)];
  return !first || !second || (first.color === second.color && first.number === second.number);
}
