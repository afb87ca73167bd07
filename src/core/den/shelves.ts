import type { DenItem, ShelfSlot } from '@/core/wire/den';

/** Small things that stand on shelves and tables. */

export const SHELF_PROPS = {
  book: { label: 'Book', icon: '📕', color: '#8c3b2f' },
  bookStack: { label: 'Book stack', icon: '📚', color: '#2f5a4a' },
  gameCase: { label: 'Game case', icon: '🎮', color: '#2e6fd8' },
  disc: { label: 'Disc', icon: '💿', color: '#c9d3e6' },
  controller: { label: 'Controller', icon: '🕹️', color: '#3a3f4a' },
  trophy: { label: 'Cup trophy', icon: '🏆', color: '#d4af37' },
  starTrophy: { label: 'Star trophy', icon: '⭐', color: '#d4af37' },
  medal: { label: 'Medal', icon: '🏅', color: '#d4af37' },
  plaque: { label: 'Plaque', icon: '🛡️', color: '#d4af37' },
  card: { label: 'Card (your picture)', icon: '🎴', color: '#c8102e' },
  figurine: { label: 'Figurine', icon: '🗿', color: '#c46a5a' },
  plant: { label: 'Plant', icon: '🪴', color: '#4f7d4a' },
  candle: { label: 'Candle', icon: '🕯️', color: '#f6e3c0' },
  cards: { label: 'Cards', icon: '🃏', color: '#b23a48' },
  crystal: { label: 'Crystal', icon: '💎', color: '#9b7fd6' },
  vinyl: { label: 'Vinyl', icon: '💽', color: '#e0a15c' },
  mug: { label: 'Mug', icon: '☕', color: '#efe1c6' },
} as const;

/** Take a metal for their colour. */
export const AWARD_PROPS: readonly string[] = ['trophy', 'starTrophy', 'medal', 'plaque'];
export const AWARD_METALS = { Gold: '#d4af37', Silver: '#c4c7cc', Bronze: '#b0723f' } as const;

interface TabletopSlots {
  /** From the floor to the top, in metres. */
  height: number;
  /** From the middle of the piece to each slot. */
  positions: readonly number[];
  defaults: readonly (ShelfSlot | null)[];
}

export const SHELF_SLOTS: Readonly<Partial<Record<string, TabletopSlots>>> = {
  coffeeTable: {
    height: 0.455,
    positions: [-0.36, 0, 0.36],
    defaults: [{ prop: 'bookStack', color: '#2f5a52' }, null, { prop: 'mug' }],
  },
  sideTable: { height: 0.575, positions: [0], defaults: [null] },
  diningTable: { height: 0.785, positions: [-0.5, 0, 0.5], defaults: [null, null, null] },
  tvStand: { height: 0.53, positions: [-0.62, 0.62], defaults: [null, null] },
};

export const TROPHY_CASE_DEFAULTS: readonly ShelfSlot[] = [
  { prop: 'gameCase' },
  { prop: 'controller' },
  { prop: 'disc' },
  { prop: 'trophy', color: AWARD_METALS.Silver },
  { prop: 'trophy', color: AWARD_METALS.Gold },
  { prop: 'trophy', color: AWARD_METALS.Bronze },
  { prop: 'medal' },
  { prop: 'starTrophy' },
  { prop: 'plaque' },
];

const SHELF_SIZES: Readonly<Partial<Record<string, number>>> = {
  displayShelf: 12,
  trophyCase: TROPHY_CASE_DEFAULTS.length,
};

export const slotCount = (type: string): number =>
  SHELF_SIZES[type] ?? SHELF_SLOTS[type]?.positions.length ?? 0;

/** What stands in each slot; null where nothing does. */
export function itemSlots({ type, slots }: Pick<DenItem, 'type' | 'slots'>): (ShelfSlot | null)[] {
  const given = slots ?? (type === 'trophyCase' ? TROPHY_CASE_DEFAULTS : (SHELF_SLOTS[type]?.defaults ?? []));
  return Array.from({ length: slotCount(type) }, (_, n) => given[n] ?? null);
}
