import { PART_OPTION_LABELS } from '@/core/characters/figureOptions';
import { headCount, lookCount, normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';

/** Colours that go well with one another, whichever are drawn. */
const PALETTE = {
  skinColor: ['#f3d2bd', '#e7b796', '#d6a17e', '#b97c58', '#8d5a3d', '#5e3b29'],
  hairColor: [
    '#1f1a1e',
    '#3a2a24',
    '#5a3b2b',
    '#8a5a3c',
    '#c99a62',
    '#e8d3a8',
    '#d9d4d0',
    '#5b6c8f',
    '#7d5a8c',
    '#b5536a',
  ],
  topColor: [
    '#e9dccb',
    '#c7b8a3',
    '#8b9a7a',
    '#6f7f99',
    '#b8c7d9',
    '#e8b4b8',
    '#c9b8e0',
    '#f2e3b3',
    '#3e4554',
    '#7a5c4f',
    '#f5f1ea',
    '#a3c4bc',
  ],
  bottomColor: ['#3e5370', '#56708f', '#2f3542', '#6b6058', '#a5a0a8', '#e8e2d8'],
  shoeColor: ['#edf0f5', '#2f3542', '#7a5c4f', '#c7b8a3'],
};

const below = (count: number) => Math.floor(Math.random() * count);
const pick = <Option>(options: readonly Option[]) => options[below(options.length)];

/** Another figure of the same family. What it wears, how it moves and its pet stay. */
export function randomiseAppearance(appearance: Appearance): Appearance {
  const { family } = appearance;
  if (family === 'cute' || family === 'anime') {
    const count = lookCount(family);
    const look = below(count);
    return normaliseAppearance({
      ...appearance,
      // Who asks for a surprise should not get the figure they have.
      look: look === appearance.look ? (look + 1) % count : look,
    });
  }
  return normaliseAppearance({
    ...appearance,
    body: pick(['masculine', 'feminine']),
    head: below(headCount(family)),
    top: below(PART_OPTION_LABELS.top.length),
    bottom: below(PART_OPTION_LABELS.bottom.length),
    shoes: below(PART_OPTION_LABELS.shoes.length),
    skinColor: pick(PALETTE.skinColor),
    hairColor: pick(PALETTE.hairColor),
    topColor: pick(PALETTE.topColor),
    bottomColor: pick(PALETTE.bottomColor),
    shoeColor: pick(PALETTE.shoeColor),
  });
}
