import { type DenItemType, kindOf } from '@/core/den/itemCatalog';
import type { DenItem } from '@/core/wire/den';
import { bathroom } from './drawings/bathroom';
import { collectables } from './drawings/collectables';
import { fronts } from './drawings/fronts';
import { kitchen } from './drawings/kitchen';
import { lighting } from './drawings/lighting';
import { plants } from './drawings/plants';
import { rugs } from './drawings/rugs';
import { seating } from './drawings/seating';
import { shelving } from './drawings/shelving';
import { tables } from './drawings/tables';
import { wallPieces } from './drawings/wallPieces';

type Look = Pick<DenItem, 'color' | 'cushionColor' | 'potColor' | 'accentColor' | 'frameColor' | 'variant'>;

/** SVG markup for a piece in its colour; all colours are `#` and six hexadecimal digits. */
export type DrawPiece = (color: string, look: Look) => string;

const DRAWINGS: Readonly<Record<DenItemType, DrawPiece>> = {
  ...seating,
  ...tables,
  ...shelving,
  ...wallPieces,
  ...rugs,
  ...plants,
  ...lighting,
  ...kitchen,
  ...bathroom,
  ...collectables,
};
const FRONTS: Readonly<Partial<Record<string, DrawPiece>>> = fronts;

const COLOR = /^#[0-9a-f]{6}$/i;
const LOOK_COLORS = ['color', 'cushionColor', 'potColor', 'accentColor', 'frameColor'] as const;

/** The colours end up in markup, and documents come from elsewhere. */
const cleanLook = (look: Look): Look => ({
  variant: look.variant,
  ...Object.fromEntries(
    LOOK_COLORS.filter((key) => COLOR.test(look[key] ?? '')).map((key) => [key, look[key]]),
  ),
});

function draw(drawing: DrawPiece | undefined, type: string, look: Look): string {
  const clean = cleanLook(look);
  return drawing?.(clean.color ?? kindOf(type)?.color ?? '#808080', clean) ?? '';
}

/** A piece from above, in centimetres around its middle, its front at the bottom. Unknown kinds are not drawn. */
export const drawPiece = (type: string, look: Look = {}): string =>
  draw(kindOf(type) && DRAWINGS[type as DenItemType], type, look);

/** How cards show what would be a sliver from above; within 112 by 112. */
export const drawFront = (type: string, look: Look = {}): string => draw(FRONTS[type], type, look);

const FLAT: readonly string[] = ['rugRound', 'rugRect', 'bathMat', 'discoFloor'] satisfies DenItemType[];

/** Lies on the floor, and throws hardly any shadow. */
export const liesFlat = (type: string): boolean => FLAT.includes(type);

const ROUND: readonly string[] = [
  'rugRound',
  'sideTable',
  'beanbag',
  'catBed',
  'plushie',
  'plant',
  'tallPlant',
  'figTree',
  'floorLamp',
  'candles',
  'lavaLamp',
  'planetarium',
  'firepit',
  'barStool',
  'globe',
  'vase',
  'telescope',
] satisfies DenItemType[];

export const isRound = (type: string): boolean => ROUND.includes(type);
