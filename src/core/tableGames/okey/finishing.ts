/*
 * Decides whether a hand is complete, either as runs and groups or as pairs. The melds are found
 * by backtracking: the lowest tile left is put into some meld, the rest is searched the same way,
 * and a failure puts the tiles back before the next attempt. All steps share the buckets, the
 * jokers, the melds so far and the states known to fail, so each must restore what it took when it
 * returns false.
 */
import { type TileValue, tileValue, valueKey } from './tiles';

const HAND = 14;

/** Splits all tiles into melds, or tells by null that it can't be done. */
export function findFinishingMelds(tiles: readonly number[], joker: TileValue): number[][] | null {
  // One bucket for each of 4 colors times 13 numbers, so tiles of equal value share one.
  const buckets: number[][] = Array.from({ length: 52 }, () => []);
  const wild: number[] = [];
  for (const tile of tiles) {
    const value = tileValue(tile, joker);
    (value ? bucket(value.color, value.number) : wild).push(tile);
  }
  const melds: number[][] = [];
  // Tiles in one bucket are interchangeable, so the counts alone decide whether a state can
  // succeed, and a failed one needn't be searched again.
  const hopeless = new Set<string>();

  function bucket(color: number, number: number): number[] {
    return buckets[valueKey({ color, number })] as number[];
  }

  /** Tries with tiles taken off the end of a list, and puts them back when it leads nowhere. */
  function trying(source: number[], count: number, go: (taken: number[]) => boolean): boolean {
    const taken = source.splice(source.length - count, count);
    if (go(taken)) return true;
    source.push(...taken);
    return false;
  }

  function record(meld: number[]): boolean {
    melds.push(meld);
    if (search()) return true;
    melds.pop();
    return false;
  }

  function extendRun(run: number[], color: number, last: number): boolean {
    // The run is tried as finished first and lengthened only if the remaining tiles don't work
    // out. It is copied because the meld outlives this attempt.
    if (run.length >= 3 && record([...run])) return true;
    // A run ends at 13 and doesn't go on with 1.
    if (last === 13) return false;
    const goOn = (taken: number[]) => extendRun([...run, ...taken], color, last + 1);
    const next = bucket(color, last + 1);
    // A joker is tried even where the real tile exists, as that tile may be needed in another
    // meld.
    return (next.length > 0 && trying(next, 1, goOn)) || (wild.length > 0 && trying(wild, 1, goOn));
  }

  function tryGroups(tile: number, color: number, number: number): boolean {
    const others = [0, 1, 2, 3].filter((other) => other !== color && bucket(other, number).length);
    // Each bit of `chosen` stands for one entry of `others`: with [1, 2, 3], 5 picks colors 1 and
    // 3.
    for (let chosen = 0; chosen < 2 ** others.length; chosen++) {
      const colors = others.filter((_, n) => chosen & (2 ** n));
      for (let jokers = 0; jokers <= wild.length; jokers++) {
        const size = 1 + colors.length + jokers;
        if (size !== 3 && size !== 4) continue;
        const members = colors.map((other) => bucket(other, number).pop() as number);
        if (trying(wild, jokers, (taken) => record([tile, ...members, ...taken]))) return true;
        colors.forEach((other, n) => {
          bucket(other, number).push(members[n] as number);
        });
      }
    }
    return false;
  }

  function search(): boolean {
    const key = buckets.findIndex((tilesLeft) => tilesLeft.length);
    // With no ordinary tiles left, jokers that are still unused make the attempt fail.
    if (key < 0) return !wild.length;
    const state = `${buckets.map(({ length }) => length).join('')} ${wild.length}`;
    if (hopeless.has(state)) return false;
    const color = Math.floor(key / 13);
    const number = (key % 13) + 1;
    const home = buckets[key] as number[];
    const tile = home.pop() as number;
    // As this is the lowest tile of its color, only jokers can come before it in a run, and no
    // more than there are lower numbers: at most two before a 3.
    for (let before = 0; before <= Math.min(wild.length, number - 1); before++) {
      if (trying(wild, before, (taken) => extendRun([...taken, tile], color, number))) return true;
    }
    if (tryGroups(tile, color, number)) return true;
    home.push(tile);
    hopeless.add(state);
    return false;
  }

  return search() ? melds : null;
}

export function isPairsHand(tiles: readonly number[], joker: TileValue): boolean {
  const counts = new Map<number, number>();
  let wild = 0;
  for (const tile of tiles) {
    const value = tileValue(tile, joker);
    if (value) counts.set(valueKey(value), (counts.get(valueKey(value)) ?? 0) + 1);
    else wild++;
  }
  // Each single tile needs a joker, and the jokers left over must pair up among themselves. Six
  // pairs, one single and one joker fit: 1 is enough and 0 remain.
  const singles = [...counts.values()].filter((count) => count === 1).length;
  const fits = [...counts.values()].every((count) => count < 3);
  return fits && singles <= wild && (wild - singles) % 2 === 0;
}

export const isFinishingHand = (tiles: readonly number[], joker: TileValue, allowPairs = true): boolean =>
  tiles.length === HAND &&
  ((allowPairs && isPairsHand(tiles, joker)) || findFinishingMelds(tiles, joker) !== null);
