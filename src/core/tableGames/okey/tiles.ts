import { mulberry32 } from '@/core/mulberry32';
import { countedFrom0, IllegalMove } from '../tableEngine';

/**
 * The 106 tiles are numbers: 0 to 51 and their twins 52 to 103 by colour and number, then the two false jokers.
 */
export const TILE_COLORS = ['red', 'yellow', 'blue', 'black'] as const;

const TILE_COUNT = 106;
const FIRST_FALSE_JOKER = 104;

/** A tile in a move. */
export const tileShape = countedFrom0(TILE_COUNT, 'tile');

/** Stands for a tile that the player may not see. */
export const HIDDEN_TILE = -1;

export interface TileValue {
  /** Place in `TILE_COLORS`. */
  color: number;
  number: number;
}

export function decodeTile(tile: number): TileValue & { fakeJoker: boolean } {
  if (!Number.isInteger(tile) || tile < 0 || tile >= TILE_COUNT) throw new IllegalMove(`no tile ${tile}`);
  if (tile >= FIRST_FALSE_JOKER) return { color: 0, number: 0, fakeJoker: true };
  return { color: Math.floor((tile % 52) / 13), number: (tile % 13) + 1, fakeJoker: false };
}

export const jokerForIndicator = (indicator: number): TileValue => {
  const { color, number } = decodeTile(indicator);
  return { color, number: (number % 13) + 1 };
};

/** What a tile counts as: null for an okey tile, which stands for any. */
export function tileValue(tile: number, joker: TileValue): TileValue | null {
  const { color, number, fakeJoker } = decodeTile(tile);
  if (fakeJoker) return joker;
  return color === joker.color && number === joker.number ? null : { color, number };
}

export const isOkeyTile = (tile: number, joker: TileValue): boolean => tileValue(tile, joker) === null;

export const valueKey = ({ color, number }: TileValue): number => color * 13 + number - 1;

export function removeTile(hand: readonly number[], tile: number): number[] {
  const place = hand.indexOf(tile);
  if (place < 0) throw new IllegalMove(`tile ${tile} not in hand`);
  return hand.filter((_, n) => n !== place);
}

export interface TileDeal {
  hands: number[][];
  pile: number[];
  indicator: number;
  joker: TileValue;
}

export function dealTiles(seed: number, handSizes: readonly number[]): TileDeal {
  const random = mulberry32(seed);
  const tiles = Array.from({ length: TILE_COUNT }, (_, tile) => tile);
  for (let i = TILE_COUNT - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [tiles[i], tiles[j]] = [tiles[j] as number, tiles[i] as number];
  }
  const [indicator = 0] = tiles.splice(
    tiles.findLastIndex((tile) => tile < FIRST_FALSE_JOKER),
    1,
  );
  const hands = handSizes.map((size) => tiles.splice(0, size));
  return { hands, pile: tiles, indicator, joker: jokerForIndicator(indicator) };
}
