/**
 * What a figure wears, holds, shows and is followed by. Saved looks hold places in these tables, so new entries go
 * to the end.
 */

export const ACCESSORIES_BY_SLOT = {
  head: [
    'None',
    'Beanie',
    'Cap',
    'Wizard hat',
    'Party hat',
    'Crown',
    'Flower crown',
    'Straw hat',
    'Headband',
    'Headphones',
    'Cat ears',
    'Bunny ears',
    'Bear ears',
    'Halo',
    'Devil horns',
    'Antenna',
  ],
  face: ['None', 'Round glasses', 'Sunglasses', 'Heart glasses', 'Nerd glasses', 'Face mask', 'Bandana'],
  back: [
    'None',
    'Scarf',
    'Bow tie',
    'Backpack',
    'Angel wings',
    'Bat wings',
    'Butterfly wings',
    'Cape',
    'Cat tail',
    'Fox tail',
  ],
};

export const HELD_ITEMS = [
  'None',
  'Book',
  'Mug',
  'Controller',
  'Phone',
  'Plushie',
  'Lantern',
  'Umbrella',
  'Guitar',
  'Balloon',
  'Flower',
];

export const MOVE_STYLES = {
  walkStyle: ['Default', 'Bouncy', 'Chill', 'Sneaky', 'March'],
  idleStyle: ['Relaxed', 'Energetic', 'Sleepy', 'Curious'],
  sitStyle: ['Upright', 'Cross-legged', 'Lean back', 'Hug knees'],
};

export const AURAS = [
  'None',
  'Sparkles',
  'Hearts',
  'Music notes',
  'Fireflies',
  'Rain cloud',
  'Leaves',
  'Snowflakes',
  'Star halo',
  'Bubbles',
];

export const TRAILS = ['None', 'Dust puffs', 'Petals', 'Sparkles'];

export const NAME_TAG_STYLES = ['Classic', 'Gradient', 'Outline', 'Glass', 'Neon'];

/** Stands before the name. */
export const NAME_TAG_EMOJIS = ['', '✨', '💖', '🎮', '📚', '🌙', '☕', '🎵', '🌸', '⭐', '🔥', '🐾'];

/** Stands under the name. */
export const TITLES = [
  '',
  'Bookworm',
  'Night Owl',
  'Gamer',
  'Artist',
  'Music Lover',
  'Coffee Addict',
  'Explorer',
  'Chill Vibes',
  'Star Gazer',
  'Cozy Gremlin',
  'Plant Parent',
  'Movie Buff',
];

export const PETS = ['None', 'Cat', 'Dog', 'Bunny', 'Slime', 'Duck', 'Fox', 'Bear', 'Hamster'];

/** These have a natural coat, which the default colour stands for. */
export const PET_KINDS_WITH_MODELS: ReadonlySet<number> = new Set([1, 2, 3, 4, 5, 6, 7, 8]);

export const DEFAULT_PET_COLOR = '#f3c08a';
