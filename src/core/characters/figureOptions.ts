/**
 * The figures to choose from, and what can be changed about them. Saved looks hold places in these tables, so new
 * entries go to the end.
 */
import type { Body, FigureFamily } from '@/core/wire/characters';

export const FIGURE_FAMILIES: { id: FigureFamily; label: string; note: string }[] = [
  { id: 'classic', label: 'Classic', note: 'Mix parts & colours' },
  { id: 'anime', label: 'Stylish', note: 'Anime-inspired & more' },
  { id: 'cute', label: 'Cute', note: 'Chibi kids & animals' },
  { id: 'studio', label: 'Anime', note: 'Hair, clothes & body shape' },
];

/** What studio figures wear. */
export const PART_OPTION_LABELS = {
  head: ['Short layers', 'Long layers', 'Bob cut', 'Side swept'],
  top: ['T-shirt', 'Sweatshirt', 'Jacket'],
  bottom: ['Trousers', 'Shorts', 'Skirt'],
  shoes: ['Sneakers', 'Ankle boots', 'Tall boots'],
};

export interface StylizedLook {
  /** Its model, without the ending. */
  file: string;
  label: string;
  /** Metres. */
  height: number;
}

const look = (file: string, label: string, height: number): StylizedLook => ({ file, label, height });

export const STYLIZED_LOOKS: Record<'cute' | 'anime', StylizedLook[]> = {
  cute: [
    look('leaf-boy', 'Sprout', 1.35),
    look('juanita', 'Juanita', 1.35),
    look('frog-enjoyer', 'Froggy hood', 1.35),
    look('two-tails', 'Lucky cat', 1.4),
    look('megan-the-fox', 'Fox', 1.4),
    look('ajo-majo', 'Axolotl witch', 1.35),
    look('mr-squirrel', 'Hamster', 1.3),
    look('dino-kid', 'Dino kid', 1.35),
  ],
  anime: [
    look('cyberpal', 'Cyberpal', 1.72),
    look('blob', 'Very human', 1.74),
    look('shiro', 'Shiro', 1.68),
    look('kate', 'Kate', 1.68),
    look('cursed-amy', 'Amy', 1.7),
    look('stitch-witch', 'Stitch witch', 1.72),
    look('sport-tv', 'Glitch hoodie', 1.74),
    look('urban-tv', 'TV head', 1.76),
    look('anna', 'Anna', 1.7),
    look('crowley', 'Crowley', 1.6),
    look('lady-koi', 'Lady Koi', 1.7),
  ],
};

/** A model whose parts people mix with those of its row. */
interface BaseModel {
  /** Its name, without the ending. */
  file: string;
  label: string;
}

/** Classic figures wear the head, top, legs and shoes of any of these. */
export const BASE_MODELS: Record<Body, BaseModel[]> = {
  masculine: [
    { file: 'masculine-casual-2', label: 'Casual' },
    { file: 'masculine-casual-hoodie', label: 'Hoodie' },
    { file: 'masculine-punk', label: 'Punk' },
  ],
  feminine: [
    { file: 'feminine-casual', label: 'Casual' },
    { file: 'feminine-punk', label: 'Punk' },
    { file: 'feminine-formal', label: 'Formal' },
  ],
};

export interface BodySlider {
  field: 'height' | 'build' | 'chest' | 'hips' | 'glutes';
  label: string;
  min: number;
  max: number;
  initial: number;
  unit: string;
}

/** Proportions of studio figures. */
export const BODY_SLIDERS: BodySlider[] = [
  { field: 'height', label: 'Height', min: 155, max: 195, initial: 175, unit: ' cm' },
  { field: 'build', label: 'Build', min: -30, max: 30, initial: 0, unit: '%' },
  { field: 'chest', label: 'Chest', min: -30, max: 40, initial: 0, unit: '%' },
  { field: 'hips', label: 'Hips', min: -25, max: 30, initial: 0, unit: '%' },
  { field: 'glutes', label: 'Glutes', min: -25, max: 30, initial: 0, unit: '%' },
];
