import { findFinishingMelds } from '@/core/tableGames/okey/finishing';
import { type TileValue, tileValue } from '@/core/tableGames/okey/tiles';

/** A place on the rack: a tile, or nothing. */
export type Slot = number | null;

export const RACK_ROW = 15;
const RACK_SIZE = 2 * RACK_ROW;

/** Keeps tiles where they stand, and finds room for new ones. The same list when nothing changed. */
export function syncOkeyRack(slots: readonly Slot[], tiles: readonly number[]): readonly Slot[] {
  const next: Slot[] = slots.map((tile) => (tile !== null && tiles.includes(tile) ? tile : null));
  while (next.length < RACK_SIZE) next.push(null);
  for (const tile of tiles) {
    if (next.includes(tile)) continue;
    const free = next.indexOf(null);
    if (free < 0) next.push(tile);
    else next[free] = tile;
  }
  const isSame = next.length === slots.length && next.every((tile, slot) => tile === slots[slot]);
  return isSame ? slots : next;
}

/** Puts a tile into another slot; those in its way move toward the nearest gap. */
export function moveRackTile(slots: readonly Slot[], from: number, to: number): readonly Slot[] {
  const tile = slots[from] ?? null;
  if (from === to || tile === null || to < 0 || to >= slots.length) return slots;
  const next = [...slots];
  next[from] = null;
  if (next[to] !== null) next.splice(to, 0, ...next.splice(nearestGap(next, to), 1));
  next[to] = tile;
  return next;
}

/** There always is one: the lifted tile left it. The right side wins a tie. */
function nearestGap(slots: readonly Slot[], to: number): number {
  for (let away = 1; ; away++) {
    if (slots[to + away] === null) return to + away;
    if (slots[to - away] === null) return to - away;
  }
}

/** By colour, then by number; what stands for any tile comes last. */
export function tileSortKey(tile: number, joker: TileValue): number {
  const value = tileValue(tile, joker);
  return value ? value.color * 100 + value.number : 9999;
}

interface GroupedTiles {
  melds: number[][];
  rest: number[];
}

export function groupTilesIntoMelds(tiles: readonly number[], joker: TileValue): GroupedTiles {
  const melds = findFinishingMelds(tiles, joker);
  if (melds) return { melds, rest: [] };
  for (const tile of tiles) {
    const others = findFinishingMelds(
      tiles.filter((other) => other !== tile),
      joker,
    );
    if (others) return { melds: others, rest: [tile] };
  }
  return groupGreedily(tiles, joker);
}

/** Runs first, then groups, without the tiles that stand for any. */
function groupGreedily(tiles: readonly number[], joker: TileValue): GroupedTiles {
  let rest = [...tiles].sort((a, b) => tileSortKey(a, joker) - tileSortKey(b, joker));
  const melds: number[][] = [];
  const find = (color: number, number: number) =>
    rest.find((tile) => tileSortKey(tile, joker) === color * 100 + number);
  const keep = (meld: number[]) => {
    if (meld.length < 3) return;
    melds.push(meld);
    rest = rest.filter((tile) => !meld.includes(tile));
  };
  const colors = [0, 1, 2, 3];
  for (const color of colors) {
    let run: number[] = [];
    for (let number = 1; number <= 13; number++) {
      const tile = find(color, number);
      if (tile !== undefined) run.push(tile);
      else {
        keep(run);
        run = [];
      }
    }
    keep(run);
  }
  for (let number = 1; number <= 13; number++) keep(colors.flatMap((color) => find(color, number) ?? []));
  return { melds, rest };
}

/** Melds apart from each other, none across two rows, and behind them what is left. */
export function autoArrangeRack(tiles: readonly number[], joker: TileValue): readonly Slot[] {
  const { melds, rest } = groupTilesIntoMelds(tiles, joker);
  const slots: Slot[] = [];
  for (const meld of melds) {
    const used = slots.length % RACK_ROW;
    if (used && meld.length <= RACK_ROW && used + meld.length > RACK_ROW) {
      slots.push(...Array<null>(RACK_ROW - used).fill(null));
    }
    slots.push(...meld);
    if (slots.length % RACK_ROW) slots.push(null);
  }
  return syncOkeyRack([...slots, ...rest], tiles);
}
