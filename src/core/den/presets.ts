/*
 * Holds the furnished rooms that people can choose from, and hands out the one a new Den starts
 * with. Each room is written as a list of makeItem calls, which preset wraps into a full layout
 * with its colours, mood and view. The rooms are built once when the module loads and shared by
 * whoever reads them; defaultDen alone makes a copy, so take that one for a Den that will be
 * changed.
 */
import type { DenItem, DenLayout } from '@/core/wire/den';
import type { DenItemType } from './itemCatalog';

/** The ready-made Dens. */

export function makeItem(type: DenItemType, x: number, z: number, rot = 0, color?: string): DenItem {
  // Coordinates are taken as they are, without the grid, limits or wall distances of placeDenItem,
  // so they have to be worked out beforehand. Without a colour the key is left out, not set to
  // undefined.
  return { type, x, z, rot, ...(color ? { color } : {}) };
}

/**
 * Starts with an empty list of pins. The rooms below hang it at x = -5.81, which is 6 - 0.15 -
 * 0.04: the gap to the outer wall and half the depth of the board.
 */
const photoBoard = (x: number, z: number, rot: number): DenItem => ({
  ...makeItem('photoBoard', x, z, rot),
  pins: [],
});

interface DenPreset {
  label: string;
  data: DenLayout;
}

/**
 * The part of a layout that differs by taste; preset fills in the other fields itself.
 */
type Walls = Pick<DenLayout, 'wall' | 'floor' | 'mood' | 'view'>;

/**
 * The key is saved inside the layout and has to be the same as the property name in DEN_PRESETS,
 * which the types do not check. The board counts as initialized because every room below brings
 * its own.
 */
const preset = (key: string, label: string, look: Walls, items: DenItem[]): DenPreset => ({
  label,
  data: { preset: key, ...look, photoBoardInitialized: true, items },
});

/**
 * A turn of 0 faces +z, 1 faces +x, 2 faces -z and 3 faces -x: the sofa of the reading nook stands
 * at z = 1.2 with turn 2 and so looks at the fireplace at z = -5.55. The order of items matters,
 * since it numbers the seats; a piece without seats can go anywhere. Candles may share the
 * coordinates of a table, as nothing here checks for overlap. The starting place test runs over
 * every entry, so a new room has to pass it too.
 */
export const DEN_PRESETS = {
  readingNook: preset(
    'readingNook',
    'Reading nook',
    { wall: '#2f4a44', floor: '#8a6446', mood: 'warm', view: 'forest' },
    [
      makeItem('rugRect', 0, -1, 0, '#a8553a'),
      makeItem('rugRound', 0, -1.2, 0, '#d9a441'),
      makeItem('fireplace', 0, -5.55),
      makeItem('candles', 1.3, -4.9),
      makeItem('sofa', 0, 1.2, 2, '#2f5a52'),
      makeItem('coffeeTable', 0, -1.2),
      makeItem('armchair', -2.3, -1.6, 1, '#c98a2e'),
      makeItem('floorLamp', -2.4, 0.6),
      makeItem('plant', 2.2, 0.9),
      makeItem('recordPlayer', 1.5, -2.9),
      makeItem('catBed', 1.6, 2.4),
      makeItem('plushie', -1.3, 4.9, 2),
      makeItem('wallShelf', -2.4, -5.8),
      makeItem('wallShelf', 2.4, -5.8, 0, '#3f2d22'),
      makeItem('bed', 4.75, -3.5, 3, '#2f5a52'),
      makeItem('nightstand', 5.6, -1.9, 3),
      makeItem('wardrobe', -4.1, -5.5),
      makeItem('desk', 5.2, 1.6, 3),
      makeItem('gamingChair', 4.1, 1.6, 1),
      makeItem('wallArt', 5.85, 3.6, 3),
      makeItem('bookshelf', -5.65, -3.4, 1),
      makeItem('bookshelf', -5.65, -1.9, 1),
      makeItem('windowSeat', -3, 5.4, 2, '#c98a2e'),
      makeItem('windowSeat', 3, 5.4, 2, '#a8553a'),
      makeItem('stringLights', 0, 5.8, 2),
      makeItem('tallPlant', -5.2, 5.2),
      makeItem('plant', 5.2, 5.2),
      makeItem('plant', -5.2, 1),
      makeItem('clock', -5.85, 0, 1),
      photoBoard(-5.81, 3, 1),
    ],
  ),
  rainyCabin: preset(
    'rainyCabin',
    'Rainy cabin',
    { wall: '#5a4434', floor: '#6e4e36', mood: 'dusk', view: 'rain' },
    [
      makeItem('rugRect', 0, -1),
      makeItem('fireplace', 0, -5.7),
      makeItem('armchair', -1.4, -2.6, 0, '#7d3b2f'),
      makeItem('armchair', 1.4, -2.6, 0, '#7d3b2f'),
      makeItem('sideTable', 0, -2.6),
      makeItem('candles', 0, -2.6),
      makeItem('beanbag', 3, 1),
      makeItem('bookshelf', 5.7, -2, 3),
      makeItem('floorLamp', -3, -3.8),
      makeItem('plant', -5.2, 5.2),
      makeItem('clock', -5.85, 0, 1),
      makeItem('sofa', 0, 3.5, 2, '#5b4636'),
      photoBoard(-5.81, 3, 1),
    ],
  ),
  rooftop: preset('rooftop', 'Rooftop', { wall: '#3b3f4a', floor: '#6d6a66', mood: 'night', view: 'city' }, [
    makeItem('rugRect', 0, 0, 1, '#2f5a5a'),
    makeItem('sofa', -2, 0, 1, '#2f4858'),
    makeItem('beanbag', 1.5, -1.2, 3),
    makeItem('beanbag', 1.5, 1.2, 3, '#b0643f'),
    makeItem('coffeeTable', -0.5, 0, 1),
    makeItem('candles', -0.5, 0),
    makeItem('tallPlant', -5.2, -5.2),
    makeItem('tallPlant', 5.2, -5.2),
    makeItem('plant', 5.2, 5.2),
    makeItem('floorLamp', -4, 3),
    makeItem('floorLamp', 4, -3),
    photoBoard(-5.81, 3, 1),
  ]),
  cafe: preset('cafe', 'Cafe', { wall: '#e2cfb4', floor: '#7b5a41', mood: 'golden', view: 'city' }, [
    makeItem('rugRound', -1.5, -0.4, 0, '#7a3b30'),
    makeItem('sideTable', -1.5, -0.5),
    makeItem('candles', -1.5, -0.5),
    makeItem('armchair', -0.25, -0.5, 3, '#9b5b3b'),
    makeItem('armchair', -1.5, -1.75, 0, '#2f5a52'),
    makeItem('kitchenIsland', -0.8, -3.9, 0, '#2f5a52'),
    makeItem('kitchenIsland', 0.8, -3.9, 2, '#2f5a52'),
    makeItem('barStool', -0.9, -3.2, 2, '#9b5b3b'),
    makeItem('barStool', 0.9, -3.2, 2, '#9b5b3b'),
    makeItem('kitchenCounter', -0.6, -5.65, 0, '#2f5a52'),
    makeItem('kitchenSink', 0.6, -5.65, 0, '#2f5a52'),
    makeItem('displayShelf', -2.2, -5.75),
    makeItem('pantry', 2.2, -5.65),
    makeItem('stringLights', -3.6, -5.85),
    makeItem('stringLights', 3.6, -5.85),
    makeItem('clock', 3.6, -5.85, 0, '#a9dcca'),
    makeItem('floorLamp', -5.2, -5.2),
    makeItem('plant', 5.2, -5.2),
    makeItem('wallArt', -5.85, -1, 1),
    photoBoard(-5.81, 3, 1),
    makeItem('sofa', 1.6, -0.3, 2, '#6f4e37'),
    makeItem('sideTable', -2.5, 4.7),
    makeItem('diningChair', -3.3, 4.7, 1, '#2f5a52'),
    makeItem('diningChair', -1.7, 4.7, 3, '#2f5a52'),
    makeItem('beanbag', 3, 4.6, 2),
    makeItem('tallPlant', 5.2, 5.2),
    makeItem('desk', 5.2, 2, 3, '#5b3c26'),
    makeItem('armchair', 4.1, 2, 1),
    makeItem('bookshelf', 5.7, -1, 3),
  ]),
  greenhouse: preset(
    'greenhouse',
    'Greenhouse',
    { wall: '#cfe0c6', floor: '#a08a6a', mood: 'golden', view: 'garden' },
    [
      makeItem('rugRound', 0, 0, 0, '#5f7d4a'),
      makeItem('armchair', -1.3, 1, 2, '#c9b48a'),
      makeItem('armchair', 1.3, 1, 2, '#c9b48a'),
      makeItem('sideTable', 0, -0.3),
      makeItem('tallPlant', -5.2, -5.2),
      makeItem('tallPlant', 5.2, -5.2),
      makeItem('tallPlant', -5.2, 5.2),
      makeItem('tallPlant', 5.2, 5.2),
      makeItem('plant', -2.5, -4.5),
      makeItem('plant', 0, -4.5),
      makeItem('plant', 2.5, -4.5),
      makeItem('plant', -4.5, 0),
      makeItem('plant', 4.5, 0),
      makeItem('beanbag', 0, 3.4, 2),
      makeItem('floorLamp', 3, 3),
      photoBoard(-5.81, 3, 1),
    ],
  ),
} as const satisfies Record<string, DenPreset>;

/** A new copy of what people start with. */
export const defaultDen = (): DenLayout => structuredClone(DEN_PRESETS.readingNook.data);
