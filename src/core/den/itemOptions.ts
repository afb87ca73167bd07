import { type DenItemType, kindOf } from './itemCatalog';

/** What some kinds of furniture offer beyond a colour. */

interface DenItemAction {
  action: 'guestbook' | 'confetti' | 'stargaze' | 'photo' | 'feed';
  emoji: string;
  /** Metres from the floor to the sign over it. */
  hintY: number;
  /** Shown while the pointer rests on it. */
  tip: string;
  /** The offer to somebody standing near. */
  use: string;
}

const does = (
  action: DenItemAction['action'],
  emoji: string,
  hintY: number,
  tip: string,
  use: string,
): DenItemAction => ({ action, emoji, hintY, tip: `${emoji} ${tip}`, use: `${emoji} ${use}` });

export const DEN_ITEM_ACTIONS: Readonly<Partial<Record<string, DenItemAction>>> = {
  mailbox: does('guestbook', '✉️', 1.55, 'Mailbox · click to open the guestbook', 'Open the guestbook'),
  confettiCannon: does('confetti', '🎉', 1.15, 'Confetti cannon · click to fire', 'Fire the confetti cannon'),
  telescope: does(
    'stargaze',
    '🔭',
    1.5,
    'Telescope · click to look at the night sky',
    'Look through the telescope',
  ),
  photoBooth: does('photo', '📸', 2.45, 'Photo booth · click for a picture of the room', 'Take a photo'),
  fishTank: does('feed', '🐟', 1.55, 'Fish tank · click to feed the fish', 'Feed the fish'),
};

/** How far a piece on the wall can be moved down and up, in metres. */
export const HEIGHT_OFFSET_RANGES: Readonly<Partial<Record<string, { min: number; max: number }>>> = {
  wallArt: { min: -1.3, max: 1.2 },
  photoBoard: { min: -1.25, max: 0.55 },
  socialRadar: { min: -2.15, max: 0.15 },
  wallLabel: { min: -1.3, max: 1.5 },
  wallShelf: { min: -1.75, max: 1.1 },
  clock: { min: -2, max: 0.8 },
  stringLights: { min: -2.85, max: 0.3 },
  wallMirror: { min: -1.3, max: 1 },
  neonSign: { min: -1.3, max: 1 },
  poster: { min: -1.3, max: 1.2 },
};

export const BRIGHTNESS_RANGE = { min: 0.2, max: 3 } as const;

export const hasBrightness = (type: string): boolean =>
  kindOf(type)?.group === 'Lighting' || ['fireplace', 'fishTank', 'neonSign'].includes(type);

export const ARCADE_GAMES = {
  galaxy: { label: 'Galaxy Raiders' },
  maze: { label: 'Maze Runner' },
  racer: { label: 'Neon Racer' },
  blocks: { label: 'Block Stack' },
} as const;
export const FISH_SETS = {
  tropical: { label: 'Tropical mix' },
  goldfish: { label: 'Goldfish' },
  neon: { label: 'Neon tetras' },
  jelly: { label: 'Jellyfish' },
} as const;
export const RUG_PATTERNS = {
  classic: { label: 'Classic border' },
  stripes: { label: 'Stripes' },
  geometric: { label: 'Diamonds' },
  shag: { label: 'Fluffy shag' },
} as const;

export const RUG_KINDS: readonly string[] = ['rugRect', 'rugRound'] satisfies DenItemType[];
export const FRAME_COLOR_KINDS: readonly string[] = [
  'bed',
  'nightstand',
  'sideTable',
] satisfies DenItemType[];
export const IMAGE_ITEM_KINDS: readonly string[] = ['wallArt', 'poster'] satisfies DenItemType[];

/** The choices that a kind's `variant` has; the first is the usual one. */
export function variantsOf(type: string): Readonly<Record<string, { label: string }>> | undefined {
  if (type === 'arcade') return ARCADE_GAMES;
  if (type === 'fishTank') return FISH_SETS;
  return RUG_KINDS.includes(type) ? RUG_PATTERNS : undefined;
}

export const DEFAULT_LABEL_TEXT = 'My label';
export const DEFAULT_LABEL_COLOR = '#2a2018';

/** A paler shade of the rug itself. */
export const rugPatternColor = (color: string): string =>
  `#${[1, 3, 5]
    .map((at) => Math.round(0.65 * Number.parseInt(color.slice(at, at + 2), 16) + 89.25))
    .map((byte) => byte.toString(16).padStart(2, '0'))
    .join('')}`;
