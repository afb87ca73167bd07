/** Makes a complete look that can be drawn out of whatever is given: an older record, a part of one, or junk. */
import type { Appearance, FigureFamily } from '@/core/wire/characters';
import { EMOTES } from './emotes';
import {
  ACCESSORIES_BY_SLOT,
  AURAS,
  DEFAULT_PET_COLOR,
  HELD_ITEMS,
  MOVE_STYLES,
  NAME_TAG_EMOJIS,
  NAME_TAG_STYLES,
  PETS,
  TITLES,
  TRAILS,
} from './extraOptions';
import {
  BASE_MODELS,
  BODY_SLIDERS,
  type BodySlider,
  PART_OPTION_LABELS,
  STYLIZED_LOOKS,
} from './figureOptions';

export const DEFAULT_ITEM_COLOR = '#f2a7c3';

/** The parts and colours that everyone starts with; nothing else is on. */
export const DEFAULT_APPEARANCE = {
  body: 'masculine',
  head: 0,
  top: 0,
  bottom: 0,
  shoes: 0,
  skinColor: '#d6a17e',
  hairColor: '#392b25',
  topColor: '#527aab',
  bottomColor: '#263746',
  shoeColor: '#edf0f5',
} as const satisfies Partial<Appearance>;

const MAX_PET_NAME_LENGTH = 20;

/** Control characters, angle brackets, and halves of characters that take two code units. */
const UNFIT_FOR_NAMES = /[^ -~\u{80}-\u{10ffff}]|[<>]|\p{Surrogate}/gu;

export function sanitisePetName(value: unknown): string {
  if (typeof value !== 'string') return '';
  const name = value.replace(UNFIT_FOR_NAMES, '').replace(/\s+/g, ' ').trim();
  // The cut can leave half a character or a blank at the end.
  return name.slice(0, MAX_PET_NAME_LENGTH).replace(UNFIT_FOR_NAMES, '').trimEnd();
}

/** How many looks a family has to choose from. Classic figures keep a number from times when they had some. */
export const lookCount = (family: FigureFamily): number =>
  ({ classic: 16, studio: 1, cute: STYLIZED_LOOKS.cute.length, anime: STYLIZED_LOOKS.anime.length })[family];

export const headCount = (family: FigureFamily): number =>
  (family === 'studio' ? PART_OPTION_LABELS.head : BASE_MODELS.masculine).length;

type Rules = { [Field in keyof Appearance]: (value: unknown, family: FigureFamily) => Appearance[Field] };

const oneOf =
  <Option>(...[fallback, ...others]: [Option, ...Option[]]) =>
  (value: unknown): Option =>
    others.find((option) => option === value) ?? fallback;

const choice = (value: unknown, count: number): number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) < count ? (value as number) : 0;

const choiceOf = (options: readonly unknown[]) => (value: unknown) => choice(value, options.length);

const colour = (fallback: string) => (value: unknown) =>
  typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value) ? value : fallback;

const whole = (min: number, max: number, fallback: number) => (value: unknown) =>
  Number.isFinite(value) ? Math.round(Math.min(max, Math.max(min, value as number))) : fallback;

const proportions = Object.fromEntries(
  BODY_SLIDERS.map(({ field, min, max, initial }) => [field, whole(min, max, initial)]),
) as Record<BodySlider['field'], (value: unknown) => number>;

/** The order is that of the keys in share codes: new fields go to the end. */
const RULES: Rules = {
  body: oneOf('masculine', 'feminine'),
  head: (value, family) => choice(value, headCount(family)),
  top: choiceOf(PART_OPTION_LABELS.top),
  bottom: choiceOf(PART_OPTION_LABELS.bottom),
  shoes: choiceOf(PART_OPTION_LABELS.shoes),
  skinColor: colour(DEFAULT_APPEARANCE.skinColor),
  hairColor: colour(DEFAULT_APPEARANCE.hairColor),
  topColor: colour(DEFAULT_APPEARANCE.topColor),
  bottomColor: colour(DEFAULT_APPEARANCE.bottomColor),
  shoeColor: colour(DEFAULT_APPEARANCE.shoeColor),
  family: oneOf('classic', 'cute', 'anime', 'studio'),
  look: (value, family) => choice(value, lookCount(family)),
  headItem: choiceOf(ACCESSORIES_BY_SLOT.head),
  headColor: colour(DEFAULT_ITEM_COLOR),
  faceItem: choiceOf(ACCESSORIES_BY_SLOT.face),
  faceColor: colour(DEFAULT_ITEM_COLOR),
  backItem: choiceOf(ACCESSORIES_BY_SLOT.back),
  backColor: colour(DEFAULT_ITEM_COLOR),
  hue: whole(-180, 180, 0),
  sat: whole(-100, 100, 0),
  bright: whole(-100, 100, 0),
  rim: colour(''),
  heldItem: choiceOf(HELD_ITEMS),
  heldColor: colour(DEFAULT_ITEM_COLOR),
  walkStyle: choiceOf(MOVE_STYLES.walkStyle),
  idleStyle: choiceOf(MOVE_STYLES.idleStyle),
  sitStyle: choiceOf(MOVE_STYLES.sitStyle),
  signature: (value) => choice(value, EMOTES.length + 1),
  aura: choiceOf(AURAS),
  auraColor: colour('#ffe08a'),
  trail: choiceOf(TRAILS),
  tagStyle: choiceOf(NAME_TAG_STYLES),
  tagColor: colour('#7c6cff'),
  tagEmoji: choiceOf(NAME_TAG_EMOJIS),
  title: choiceOf(TITLES),
  pet: choiceOf(PETS),
  petColor: colour(DEFAULT_PET_COLOR),
  height: proportions.height,
  build: proportions.build,
  chest: proportions.chest,
  hips: proportions.hips,
  glutes: proportions.glutes,
  eyeColor: colour('#568ab8'),
  petName: sanitisePetName,
};

export const APPEARANCE_CODE_FIELDS = Object.keys(RULES) as (keyof Appearance)[];

export function normaliseAppearance(value?: unknown): Appearance {
  // Of a value that is no record, every field is missing.
  const given = Object(value) as Record<keyof Appearance, unknown>;
  const family = RULES.family(given.family, 'classic');
  return Object.fromEntries(
    APPEARANCE_CODE_FIELDS.map((field) => [field, RULES[field](given[field], family)]),
  ) as unknown as Appearance;
}

const INITIAL = normaliseAppearance();

/** What sets a look apart from the one that everyone starts with: all that needs to travel. */
export const chosenFields = (appearance: Appearance): Partial<Appearance> =>
  Object.fromEntries(
    Object.entries(appearance).filter(([field, value]) => value !== INITIAL[field as keyof Appearance]),
  );
