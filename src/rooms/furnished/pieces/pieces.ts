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

const builders = new WeakMap<DenTools, Record<string, FurnitureBuilder>>();

/** What builds this kind of piece in a room; nothing for kinds that this version doesn't know. */
export function denPiece(den: DenTools, kind: string): FurnitureBuilder | undefined {
  const known = builders.get(den) ?? {};
  builders.set(den, known);
  if (!Object.hasOwn(known, kind) && Object.hasOwn(pieces, kind))
    known[kind] = den.shared(() => (pieces[kind] as Piece)(den));
  return known[kind];
}
