import { kindOf } from '@/core/den/itemCatalog';
import type { DenLayout } from '@/core/wire/den';
import type { DenTools, FurnitureBuilder, Piece } from '../tools/types';
import { HOME_PIECES } from './homePieces';

const pieces: Record<string, Piece> = { ...HOME_PIECES };
let more: Promise<void> | null = null;

/** Fetches the pieces that a Den has and most others don't; null when all of them are here. */
export function loadPieces({ items }: Pick<DenLayout, 'items'>): Promise<void> | null {
  if (items.every(({ type }) => pieces[type] || !kindOf(type))) return null;
  more ??= import('./morePieces').then(
    ({ MORE_PIECES }) => void Object.assign(pieces, MORE_PIECES),
    (error) => {
      more = null;
      throw error;
    },
  );
  return more;
}

/** The builders of one room, by kind. */
export const denFurnitureBuilders = (den: DenTools): Record<string, FurnitureBuilder> =>
  Object.fromEntries(Object.entries(pieces).map(([kind, piece]) => [kind, piece(den)]));
