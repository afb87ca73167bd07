/*
 * Furnishes the homes of some demo people. One layout is put together here from walls and placed
 * items, the others are taken from the presets, and a table joins each to a user name. addDens
 * looks up the people by those names and stores a copy for each, so the people must be in the
 * world before it runs.
 */
import type { DenItemType } from '@/core/den/itemCatalog';
import { placeDenItem } from '@/core/den/placement';
import { DEN_PRESETS } from '@/core/den/presets';
import type { DenItem, DenLayout, DenWall } from '@/core/wire/den';
import type { UserRecord, World } from '../state';

/**
 * The floor runs from -7 to 7 on both axes, which is why the row of walls starts and ends there.
 */
const SIZE = 14;
/** A dance floor to the north, a quiet half to the south. */
const WALLS: DenWall[] = [
  { x1: -7, z1: 1, x2: -3.5, z2: 1 },
  { x1: -3.5, z1: 1, x2: -2, z2: 1, door: true, style: 'double' },
  { x1: -2, z1: 1, x2: 3, z2: 1 },
  { x1: 3, z1: 1, x2: 4.5, z2: 1, door: true, style: 'curtain', doorColor: '#a8553a' },
  { x1: 4.5, z1: 1, x2: 7, z2: 1 },
];

/**
 * Placement gets half the size, 7, and the walls, so an item's final spot may depend on both. What
 * is given in more comes last and wins over the placed values.
 */
const put = (type: DenItemType, x: number, z: number, rot = 0, more: Partial<DenItem> = {}): DenItem => ({
  ...placeDenItem(type, x, z, rot, SIZE / 2, WALLS),
  ...more,
});

const PARTY: DenLayout = {
  preset: 'rooftop',
  wall: '#3b3f5a',
  floor: '#5a4434',
  mood: 'night',
  view: 'city',
  weather: 'clear',
  size: SIZE,
  photoBoardInitialized: true,
  walls: WALLS,
  items: [
    put('discoFloor', 0, -3),
    put('jukebox', -4, -6.5),
    put('confettiCannon', 3, -2, 3),
    put('neonSign', 4, -6.5, 0, { color: '#ff4fa3' }),
    put('arcade', 6.5, -4),
    put('fishTank', -6.5, -3, 1, { variant: 'neon' }),
    put('beanbag', 3.5, -4.5, 3),
    put('beanbag', -3.5, -1.5, 1, { color: '#b0643f' }),
    put('rugRect', -1, 4, 0, { color: '#2f5a5a' }),
    put('sofa', -1, 5.5, 2, { color: '#2f4858' }),
    put('coffeeTable', -1, 4),
    put('gameTable', 4, 4),
    put('floorLamp', -4, 5.5),
    put('lavaLamp', 1.5, 5.5),
    put('tallPlant', -6, 6),
    put('mailbox', -6, 3, 1),
    put('photoBoard', 0.5, 1.2, 0, { pins: [] }),
  ],
};

/** Whoever isn't named has not furnished theirs yet. */
export const DEMO_DENS: Readonly<Record<string, DenLayout>> = {
  ben: DEN_PRESETS.cafe.data,
  cleo: DEN_PRESETS.greenhouse.data,
  dan: PARTY,
};

const LATELY_MS = 3 * 60 * 60_000;

export function addDens(world: World, who: (name: string) => UserRecord): void {
  for (const [name, layout] of Object.entries(DEMO_DENS)) {
    const { id } = who(name);
    // A deep copy, because the layouts are shared constants: without it, a change to one Den would
    // also change the preset.
    world.dens.set(id, { id, layout: structuredClone(layout), tracks: [] });
  }
  // Has to follow the loop, since before it there is no record to mark.
  const newest = world.dens.get(who('cleo').id);
  if (newest) newest.furnishedAt = new Date(Date.now() - LATELY_MS).toISOString();
}
