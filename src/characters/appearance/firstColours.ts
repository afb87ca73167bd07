import { DEFAULT_ITEM_COLOR } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';

type Slot = 'head' | 'face' | 'back' | 'held';

/** The colour in which each thing is first put on, in the order of its table; '' is the usual one. */
const FIRST_COLOURS: Record<Slot, readonly string[]> = {
  head: [
    '',
    '#e8604c',
    '#3f7fd1',
    '#5b4bb0',
    '#ff7fb0',
    '#e8404c',
    '#ff8fb0',
    '#ecc983',
    '#e8604c',
    '#8fd0ff',
    '#3d3346',
    '#ffffff',
    '#8d5a3d',
    '',
    '#d8303a',
    '#b8f28f',
  ],
  face: ['', '#b98a3e', '#3d3346', '#ff5f8f', '#3d3346', '#e3eef7', '#d8403a'],
  back: ['', '#d8403a', '#b3283a', '#3f8f7a', '', '', '#6fa8ff', '#a52a3f', '#3d3346', '#e0762f'],
  held: [
    '',
    '#a5483a',
    '#f2efe6',
    '#6f7fd8',
    '#8fd0ff',
    '#c98f5a',
    '',
    '#e8604c',
    '#c9803f',
    '#e8404c',
    '#ff7fa8',
  ],
};

export const firstColour = (slot: Slot, item: number): string =>
  FIRST_COLOURS[slot][item] || DEFAULT_ITEM_COLOR;

/**
 * Puts a thing on in a colour that suits it, which goes when the thing does. A colour that the person has chosen stays:
 * `ownColour`, or one that the thing worn now did not bring.
 */
export function putOn(look: Appearance, slot: Slot, item: number, ownColour?: string): Partial<Appearance> {
  const [worn, colour] = [look[`${slot}Item`], look[`${slot}Color`]];
  const stays = item === worn || colour === ownColour || colour !== firstColour(slot, worn);
  return { [`${slot}Item`]: item, ...(!stays && { [`${slot}Color`]: firstColour(slot, item) }) };
}
