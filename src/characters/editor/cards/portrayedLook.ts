import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';

const PLAIN = normaliseAppearance();

/** What a still picture of the figure alone doesn't show. */
const UNSEEN = [
  'walkStyle',
  'idleStyle',
  'sitStyle',
  'signature',
  'aura',
  'auraColor',
  'trail',
  'tagStyle',
  'tagColor',
  'tagEmoji',
  'title',
  'pet',
  'petColor',
  'petName',
] as const satisfies (keyof Appearance)[];

const COLOURS_OF_ITEMS = {
  headItem: 'headColor',
  faceItem: 'faceColor',
  backItem: 'backColor',
  heldItem: 'heldColor',
} as const satisfies Partial<Record<keyof Appearance, keyof Appearance>>;

const plain = (fields: readonly (keyof Appearance)[]): Partial<Appearance> =>
  Object.fromEntries(fields.map((field) => [field, PLAIN[field]]));

/** The look as its picture needs it. Looks that differ in nothing to be seen come out the same, and share one. */
export function portrayedLook(look: Appearance, isPortrait: boolean): Appearance {
  const seen = { ...look, ...plain(UNSEEN), ...(isPortrait && { heldItem: 0 }) };
  const absent = Object.entries(COLOURS_OF_ITEMS).filter(([item]) => !seen[item as keyof Appearance]);
  return { ...seen, ...plain(absent.map(([, colour]) => colour)) };
}
