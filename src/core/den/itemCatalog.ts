/** What a Den can be furnished with. Documents store the keys, and the editor lists the kinds in this order. */

import type { Cushion } from '../rooms/seatLayout';

/**
 * The group decides more than a heading in a list. The search for a starting place lets people
 * stand on anything in 'Rugs' or 'Wall', and hasBrightness accepts all of 'Lighting'. The cat bed
 * and the plushie are in 'Rugs', so nobody is kept away from them; moving them to 'Living' would
 * make them obstacles.
 */
export type DenItemGroup =
  | 'Seating'
  | 'Tables'
  | 'Shelves'
  | 'Rugs'
  | 'Wall'
  | 'Plants'
  | 'Lighting'
  | 'Living'
  | 'Kitchen'
  | 'Bathroom'
  | 'Collectables';

/**
 * Sizes and seats describe a piece that is not turned, with its front towards +z. Code that needs
 * the floor it covers swaps `w` and `d` when `rot` is odd: a sofa of 2.1 by 0.95 covers 0.95 along
 * x after a quarter turn. Optional fields are left out rather than filled in, and their readers
 * supply the default.
 */
export interface DenItemKind {
  /**
   * Items refer to their kind by its key, so other wording here leaves saved Dens as they are.
   */
  label: string;
  group: DenItemGroup;
  /** Metres from side to side, and from back to front. */
  w: number;
  /**
   * Half of this keeps the back of a wall piece off the wall's plane. In a room that reaches 6
   * metres from its middle, a bookshelf 0.4 deep is centred at 6 - 0.15 - 0.2 = 5.65. A new depth
   * affects pieces placed from then on; items already saved keep their coordinates.
   */
  d: number;
  /**
   * Written as '#' and six hex digits. rugPatternColor cuts a colour at positions 1, 3 and 5, and
   * a short form such as '#abc' would leave its last cut empty and give NaN.
   */
  color: string;
  /** Stands against a wall or hangs on it, and faces into the room. */
  wall?: boolean;
  /** Where people sit, in metres from the middle of the piece. */
  seats?: readonly (readonly [x: number, z: number])[];
  /** 0.5 when left out. */
  seatHeight?: number;
  /**
   * Handed on by denSeats to each seat of the piece as the same object, not a copy. Kinds without
   * it give seats that lack the key altogether.
   */
  cushion?: Cushion;
  /** Added to the way the piece faces, for each seat. */
  seatHeadings?: readonly number[];
  /** People lie on it. */
  lie?: boolean;
}

/**
 * Shared by the sofa and the armchair, so a change here reaches both; the window seat has values
 * of its own.
 */
const SOFA_CUSHION: Cushion = { front: 0.37, top: 0.09 };

/**
 * `satisfies` checks every entry against DenItemKind but keeps the exact keys, from which
 * DenItemType is made; a plain Record annotation would widen them to string. A renamed key makes
 * kindOf return undefined for items saved under the old one. Seats are numbered through the whole
 * room, so a seat added to a kind shifts the numbers of all that follow. `seatHeadings` pairs with
 * `seats` by position: at the game table the seat at [-1.2, 0] has Math.PI / 2 and so looks along
 * +x, at the middle of the table.
 */
const KINDS = {
  sofa: {
    label: 'Sofa',
    group: 'Seating',
    w: 2.1,
    d: 0.95,
    color: '#8a4b3c',
    seats: [
      [-0.5, 0.05],
      [0.5, 0.05],
    ],
    cushion: SOFA_CUSHION,
  },
  armchair: {
    label: 'Armchair',
    group: 'Seating',
    w: 1,
    d: 0.95,
    color: '#5f6e4a',
    seats: [[0, 0.05]],
    cushion: SOFA_CUSHION,
  },
  gamingChair: {
    label: 'Gaming chair',
    group: 'Seating',
    w: 0.74,
    d: 0.78,
    color: '#45b8b0',
    seats: [[0, 0.05]],
  },
  beanbag: {
    label: 'Beanbag',
    group: 'Seating',
    w: 0.9,
    d: 0.9,
    color: '#c58b4e',
    seats: [[0, 0]],
    seatHeight: 0.38,
  },
  windowSeat: {
    label: 'Window seat',
    group: 'Seating',
    w: 1.8,
    d: 0.7,
    color: '#b7865a',
    seats: [
      [-0.45, 0],
      [0.45, 0],
    ],
    cushion: { front: 0.34, top: 0.05 },
  },
  bed: {
    label: 'Bed',
    group: 'Seating',
    w: 2,
    d: 2.2,
    color: '#5b6f8a',
    wall: true,
    seats: [
      [-0.45, 0.85],
      [0.45, 0.85],
    ],
    seatHeight: 0.7,
    lie: true,
  },
  coffeeTable: { label: 'Coffee table', group: 'Tables', w: 1.2, d: 0.7, color: '#7a5233' },
  sideTable: { label: 'Side table', group: 'Tables', w: 0.55, d: 0.55, color: '#6b4a30' },
  desk: { label: 'Gaming desk', group: 'Tables', w: 1.4, d: 0.7, color: '#6e4b31' },
  gameTable: {
    label: 'Game table',
    group: 'Tables',
    w: 2.9,
    d: 2.9,
    color: '#2f6b4f',
    seats: [
      [0, -1.2],
      [0, 1.2],
      [-1.2, 0],
      [1.2, 0],
    ],
    seatHeadings: [0, Math.PI, Math.PI / 2, -Math.PI / 2],
  },
  nightstand: { label: 'Nightstand', group: 'Tables', w: 0.5, d: 0.45, color: '#6b4a30', wall: true },
  wardrobe: { label: 'Wardrobe', group: 'Shelves', w: 1.4, d: 0.65, color: '#5a3b26', wall: true },
  bookshelf: { label: 'Bookshelf', group: 'Shelves', w: 1.4, d: 0.4, color: '#5a3b26', wall: true },
  displayShelf: { label: 'Display shelf', group: 'Shelves', w: 1.2, d: 0.4, color: '#3f2d22', wall: true },
  recordPlayer: { label: 'Record player', group: 'Tables', w: 0.8, d: 0.45, color: '#6b4a30' },
  catBed: { label: 'Cat bed', group: 'Rugs', w: 0.7, d: 0.7, color: '#c4704a' },
  plushie: { label: 'Plushie', group: 'Rugs', w: 0.35, d: 0.35, color: '#e3b07a' },
  wallShelf: { label: 'Wall shelf', group: 'Wall', w: 1.2, d: 0.25, color: '#5a3b26', wall: true },
  plant: { label: 'Potted plant', group: 'Plants', w: 0.6, d: 0.6, color: '#4f7d4a' },
  tallPlant: { label: 'Tall plant', group: 'Plants', w: 0.7, d: 0.7, color: '#3f6b3f' },
  floorLamp: { label: 'Floor lamp', group: 'Lighting', w: 0.5, d: 0.5, color: '#f3c98b' },
  stringLights: { label: 'String lights', group: 'Lighting', w: 3, d: 0.1, color: '#ffd98a', wall: true },
  candles: { label: 'Candles', group: 'Lighting', w: 0.4, d: 0.4, color: '#f6e3c0' },
  rugRound: { label: 'Round rug', group: 'Rugs', w: 2.6, d: 2.6, color: '#7c3b46' },
  rugRect: { label: 'Rug', group: 'Rugs', w: 3, d: 2, color: '#3d4f6b' },
  wallArt: { label: 'Wall art', group: 'Wall', w: 1.2, d: 0.1, color: '#d9a35b', wall: true },
  photoBoard: { label: 'Photo board', group: 'Wall', w: 3.42, d: 0.08, color: '#5b3c26', wall: true },
  socialRadar: { label: 'Social radar', group: 'Wall', w: 2.02, d: 0.08, color: '#5b3c26', wall: true },
  wallLabel: { label: 'Wall label', group: 'Wall', w: 1.2, d: 0.05, color: '#d6b25a', wall: true },
  clock: { label: 'Wall clock', group: 'Wall', w: 0.6, d: 0.1, color: '#e7d3b0', wall: true },
  firepit: { label: 'Fire pit', group: 'Lighting', w: 1.4, d: 1.4, color: '#8d8378' },
  fireplace: { label: 'Fireplace', group: 'Wall', w: 1.8, d: 0.6, color: '#8b7a6a', wall: true },
  tvStand: { label: 'Media console', group: 'Living', w: 1.6, d: 0.45, color: '#4a3326', wall: true },
  piano: { label: 'Piano', group: 'Living', w: 1.5, d: 0.65, color: '#1d1d22', wall: true },
  ottoman: { label: 'Ottoman', group: 'Living', w: 0.7, d: 0.7, color: '#9b5b3b' },
  sideboard: { label: 'Sideboard', group: 'Living', w: 1.4, d: 0.45, color: '#7a5233', wall: true },
  fishTank: { label: 'Fish tank', group: 'Living', w: 1.1, d: 0.45, color: '#8a6a45', wall: true },
  wallMirror: { label: 'Wall mirror', group: 'Living', w: 0.8, d: 0.06, color: '#c9a24b', wall: true },
  kitchenCounter: { label: 'Counter', group: 'Kitchen', w: 1.2, d: 0.65, color: '#e9e4da', wall: true },
  kitchenSink: { label: 'Kitchen sink', group: 'Kitchen', w: 1.2, d: 0.65, color: '#e9e4da', wall: true },
  stove: { label: 'Stove', group: 'Kitchen', w: 0.75, d: 0.65, color: '#bfc4ca', wall: true },
  fridge: { label: 'Fridge', group: 'Kitchen', w: 0.85, d: 0.75, color: '#c9ced4', wall: true },
  pantry: { label: 'Pantry', group: 'Kitchen', w: 0.9, d: 0.6, color: '#8a6a4a', wall: true },
  kitchenIsland: { label: 'Kitchen island', group: 'Kitchen', w: 1.6, d: 0.8, color: '#d8cfc0' },
  diningTable: { label: 'Dining table', group: 'Kitchen', w: 1.6, d: 0.9, color: '#8a5f3c' },
  diningChair: {
    label: 'Dining chair',
    group: 'Kitchen',
    w: 0.45,
    d: 0.5,
    color: '#a8553a',
    seats: [[0, 0.05]],
  },
  barStool: {
    label: 'Bar stool',
    group: 'Kitchen',
    w: 0.4,
    d: 0.4,
    color: '#3a3f4a',
    seats: [[0, 0]],
    seatHeight: 0.7,
  },
  bathtub: { label: 'Bathtub', group: 'Bathroom', w: 1.7, d: 0.8, color: '#f1f3f5', wall: true },
  toilet: { label: 'Toilet', group: 'Bathroom', w: 0.42, d: 0.7, color: '#f1f3f5', wall: true },
  bathroomSink: { label: 'Bathroom sink', group: 'Bathroom', w: 0.65, d: 0.5, color: '#f1f3f5', wall: true },
  shower: { label: 'Shower', group: 'Bathroom', w: 0.95, d: 0.95, color: '#bfe3ee' },
  washingMachine: {
    label: 'Washing machine',
    group: 'Bathroom',
    w: 0.65,
    d: 0.65,
    color: '#d7dbe0',
    wall: true,
  },
  bathMat: { label: 'Bath mat', group: 'Bathroom', w: 0.9, d: 0.6, color: '#6fa8b5' },
  trophyCase: { label: 'Trophy case', group: 'Collectables', w: 1.2, d: 0.4, color: '#5a3b26', wall: true },
  arcade: { label: 'Arcade cabinet', group: 'Collectables', w: 0.8, d: 0.9, color: '#2b2f8a', wall: true },
  globe: { label: 'Globe', group: 'Collectables', w: 0.5, d: 0.5, color: '#2f6fa8' },
  statue: { label: 'Statue', group: 'Collectables', w: 0.5, d: 0.5, color: '#cfc8bb' },
  vase: { label: 'Floor vase', group: 'Collectables', w: 0.4, d: 0.4, color: '#3f7f9f' },
  telescope: { label: 'Telescope', group: 'Collectables', w: 0.8, d: 0.8, color: '#1f2d4a' },
  neonSign: { label: 'Neon sign', group: 'Collectables', w: 1.1, d: 0.05, color: '#ff4fa3', wall: true },
  poster: { label: 'Poster', group: 'Collectables', w: 0.7, d: 0.04, color: '#c0452e', wall: true },
  lavaLamp: { label: 'Lava lamp', group: 'Lighting', w: 0.4, d: 0.4, color: '#ff5a8a' },
  planetarium: { label: 'Star projector', group: 'Lighting', w: 0.5, d: 0.5, color: '#5b6cff' },
  grandfatherClock: {
    label: 'Grandfather clock',
    group: 'Living',
    w: 0.6,
    d: 0.4,
    color: '#5a3b26',
    wall: true,
  },
  jukebox: { label: 'Jukebox', group: 'Collectables', w: 0.95, d: 0.55, color: '#b5382f', wall: true },
  discoFloor: { label: 'Disco floor', group: 'Collectables', w: 2, d: 2, color: '#7c4dff' },
  confettiCannon: { label: 'Confetti cannon', group: 'Collectables', w: 0.5, d: 0.5, color: '#e84a5f' },
  mailbox: { label: 'Guestbook mailbox', group: 'Collectables', w: 0.45, d: 0.4, color: '#2f6fa8' },
  photoBooth: { label: 'Photo booth', group: 'Collectables', w: 1.3, d: 1.2, color: '#7a2f3a' },
  figTree: { label: 'Growing fig', group: 'Plants', w: 0.7, d: 0.7, color: '#3f7d46' },
} as const satisfies Record<string, DenItemKind>;

/**
 * Follows the keys of KINDS by itself, so a new entry needs no second list. makeItem and the lists
 * of kinds in the item options are checked against it, and a misspelt kind there fails to compile.
 * Saved items may name kinds that are not in it, which is why lookups for them take a string and
 * go through kindOf.
 */
export type DenItemType = keyof typeof KINDS;

/**
 * The same object as KINDS under a wider type. Here `seats` or `wall` can be read from any kind,
 * while the exact type of KINDS has no such property on entries that leave it out. Readonly holds
 * at compile time only: kindOf gives out these very objects, so writing to one would change that
 * kind for the whole program.
 */
export const DEN_ITEM_CATALOG: Readonly<Record<DenItemType, DenItemKind>> = KINDS;

/** The kind of that name, also for documents that name kinds of another version. */
export const kindOf = (type: string): DenItemKind | undefined =>
  Object.hasOwn(KINDS, type) ? KINDS[type as DenItemType] : undefined;
