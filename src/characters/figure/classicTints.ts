import { Color } from 'three';
import type { Appearance } from '@/core/wire/characters';
import type { Part } from './classicPart';
import type { PartShape } from './partShape';

/** Materials of the heads that take the hair's colour. */
const HAIR: Record<string, string[]> = {
  'masculine-casual-2': ['Hair', 'Eyebrows'],
  'masculine-casual-hoodie': ['Hair', 'Eyebrows'],
  'masculine-punk': ['Red', 'Red_Dark', 'Eyebrows'],
  'feminine-casual': ['Hair_Brown', 'Hair_Blond'],
  'feminine-punk': ['Pink', 'Hair_Brown'],
  'feminine-formal': ['Red'],
};

const CHOSEN = {
  Head: 'hairColor',
  Body: 'topColor',
  Legs: 'bottomColor',
  Feet: 'shoeColor',
} as const satisfies Record<Part, keyof Appearance>;

/** The name of a garment's first material: that one takes the colour people choose. */
const mainMaterialOf = ({ patches }: PartShape) =>
  patches.find(({ material }) => !material.startsWith('Skin'))?.material;

/** A colour for each patch of a part that comes from the model `file`. */
export const tintsOf = (shape: PartShape, part: Part, file: string, appearance: Appearance): Color[] => {
  const tinted = part === 'Head' ? (HAIR[file] ?? []) : [mainMaterialOf(shape)];
  return shape.patches.map(({ material, colour }) => {
    const skin = material.startsWith('Skin');
    if (!skin && !tinted.includes(material)) return colour;
    const chosen = new Color(skin ? appearance.skinColor : appearance[CHOSEN[part]]);
    return /_Dark(er)?$/.test(material) ? chosen.multiplyScalar(0.82) : chosen;
  });
};
