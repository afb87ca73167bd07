/*
 * Puts a tile into words, testing for the hidden one before anything is decoded.
 */
import { decodeTile, HIDDEN_TILE, TILE_COLORS } from '@/core/tableGames/okey/tiles';

export function tileLabel(tile: number): string {
  if (tile === HIDDEN_TILE) return 'hidden tile';
  const { color, number, fakeJoker } = decodeTile(tile);
  return fakeJoker ? 'fake joker' : `${TILE_COLORS[color]} ${number}`;
}
