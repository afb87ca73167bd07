/*
 * Lists shots for the room stage that show the styles of a Den one by one, and two fuller rooms in
 * which much comes together. Small helpers fix the camera for a door, a corner, a ceiling or a
 * window and lay the given settings over `EMPTY_DEN`. Shots from one helper therefore differ only
 * in what is passed to it, which makes their pictures comparable.
 */
import type { DenWall } from '@/core/wire/den';
import { EMPTY_DEN } from '@/rooms/furnished/catalogue/showPiece';
import type { RoomShot } from './denStage';

/** A wall across the room with one doorway in it. */
const across = (style: string, doorColor?: string): DenWall[] => [
  { x1: -6, z1: -2.5, x2: -0.6, z2: -2.5 },
  { x1: -0.6, z1: -2.5, x2: 0.9, z2: -2.5, door: true, style, ...(doorColor && { doorColor }) },
  { x1: 0.9, z1: -2.5, x2: 6, z2: -2.5 },
];
/**
 * The 1 in `closed` is the place of the doorway in the list from `across`, where it is the middle
 * one of three walls. If a wall were put before it, this number would have to follow. An open door
 * gets an empty list.
 */
const door = (label: string, style: string, closed: boolean, doorColor?: string): RoomShot => ({
  label,
  den: { ...EMPTY_DEN, walls: across(style, doorColor), pendant: { x: 1.9, z: -1.1 } },
  hour: 20,
  from: [1.3, 1.55, 0.9],
  to: [0.12, 1.2, -2.5],
  lens: 48,
  closed: closed ? [1] : [],
});

/**
 * `den` is spread last, so a shot can replace anything set before it, the lamp's place included.
 * An empty `den` shows the styles that `EMPTY_DEN` has by itself. Without an hour it is evening,
 * at 20.
 */
const corner = (label: string, den: Partial<RoomShot['den']>, hour = 20): RoomShot => ({
  label,
  den: { ...EMPTY_DEN, pendant: { x: -2.2, z: -3.9 }, ...den },
  hour,
  from: [-1.2, 1.6, -0.6],
  to: [-5, 0.75, -5.2],
});

/**
 * The same place and hour as `corner`, but the target rises from 0.75 to 2.75. The eye is at 1.6,
 * so the look goes up to the ceiling. In spite of the name it does not set the shot's `above`,
 * which would make the stage hide the overhead parts.
 */
const above = (label: string, den: Partial<RoomShot['den']>): RoomShot => ({
  ...corner(label, den),
  to: [-4.4, 2.75, -4.6],
});

/**
 * The hour has no default here, because it matters as much as the view: the city, the garden and
 * the forest each appear at more than one hour.
 */
const view = (label: string, den: Partial<RoomShot['den']>, hour: number): RoomShot => ({
  label,
  den: { ...EMPTY_DEN, pendant: { x: 0, z: -1.2 }, ...den },
  hour,
  from: [-2.3, 1.55, 3],
  to: [-3.1, 1.65, 6],
});

/** Every door, floor, wall, ceiling and view once. */
export const STYLES: RoomShot[] = [
  door('Wooden door', 'wood', true),
  door('Wooden door, open', 'wood', false),
  door('Glass door', 'glass', true),
  door('Double doors', 'double', false),
  door('Sliding door', 'sliding', true),
  door('Curtain', 'curtain', true, '#a8553a'),
  corner('Planks, wallpaper', {}),
  corner('Parquet, stripes', { floorStyle: 'parquet', wallStyle: 'stripes', wall: '#5a6d88' }),
  corner('Tiles, bathroom tiles', {
    floorStyle: 'tiles',
    floor: '#8fa8ac',
    wallStyle: 'tiles',
    wall: '#7fa6a4',
  }),
  corner('Checkerboard, paint', {
    floorStyle: 'checker',
    floor: '#2f4a44',
    wallStyle: 'paint',
    wall: '#a8553a',
  }),
  corner('Marble, wood panels', {
    floorStyle: 'marble',
    floor: '#b9b2a6',
    wallStyle: 'panels',
    wall: '#7a5233',
  }),
  corner('Flagstone, brick', { floorStyle: 'stone', floor: '#8d8378', wallStyle: 'brick', wall: '#8a4b3c' }),
  corner('Carpet', { floorStyle: 'carpet', floor: '#5b6f8a', wallStyle: 'paint', wall: '#3d4f6b' }),
  corner('Concrete', { floorStyle: 'concrete', floor: '#8d8b86', wallStyle: 'brick', wall: '#b9b2a6' }),
  above('Beams', {}),
  above('Wood boards', { ceilingStyle: 'wood' }),
  above('Coffered', { ceilingStyle: 'coffered' }),
  above('Plain', { ceilingStyle: 'plain' }),
  view('Forest', { view: 'forest' }, 11),
  view('Forest, snow', { view: 'forest', weather: 'snow' }, 18.4),
  view('Rainy hills', { view: 'rain' }, 11),
  view('Garden', { view: 'garden' }, 11),
  view('Seaside', { view: 'sea' }, 18.5),
  view('Seaside, storm', { view: 'sea', weather: 'storm' }, 11),
  view('City, evening', { view: 'city' }, 18),
  view('City, night', { view: 'city' }, 22),
  view('Garden, night', { view: 'garden' }, 22),
  view('Forest, night', { view: 'forest' }, 22),
];

/**
 * Each row is type, x, z and rot. TypeScript sees the rows as lists of mixed strings and numbers,
 * so the cast is needed, and a misspelt type would not be noticed. The party uses them all. The
 * rooms from above take just the first through `slice(0, 1)`, so the disco floor has to stay at
 * the top.
 */
const MUSIC: RoomShot['den']['items'] = [
  ['discoFloor', 0, -1, 0],
  ['jukebox', -2.2, -5.7, 0],
  ['arcade', 2.2, -5.5, 0],
  ['fishTank', -5.75, -2, 1],
  ['neonSign', 0, -5.95, 0],
  ['lavaLamp', -3.6, -5.2, 0],
  ['planetarium', 4.6, -4.6, 0],
  ['confettiCannon', 2.6, 1, 3],
  ['socialRadar', -5.95, 1.6, 1],
  ['beanbag', 3.4, -2.6, 3],
].map(([type, x, z, rot]) => ({ type, x, z, rot }) as RoomShot['den']['items'][number]);

/** All that glows at once, and inner walls from above. */
export const GATHERED: RoomShot[] = [
  {
    label: 'Party',
    den: { ...EMPTY_DEN, wall: '#3b3f5a', floor: '#5a4434', mood: 'night', view: 'city', items: MUSIC },
    hour: 22,
    from: [3.9, 1.75, 4.6],
    to: [-0.6, 1.15, -3],
  },
  {
    label: 'Rooms from above',
    den: {
      ...EMPTY_DEN,
      size: 16,
      items: [
        { type: 'bookshelf', x: -5, z: 2.2, rot: 2 },
        ...MUSIC.slice(0, 1),
        { type: 'sofa', x: 4.5, z: 5, rot: 0 },
      ],
      walls: [
        { x1: -8, z1: 2.5, x2: -3, z2: 2.5 },
        { x1: -3, z1: 2.5, x2: -1.8, z2: 2.5, door: true, style: 'wood' },
        { x1: -1.8, z1: 2.5, x2: 1, z2: 2.5 },
        { x1: 1, z1: 2.5, x2: 1, z2: 8 },
      ],
      windows: [
        { wall: 'S', x: -4, w: 2.2 },
        { wall: 'E', x: 0, w: 3.2 },
        { wall: 'N', x: 4, w: 1.2 },
        { wall: 'W', x: 3, w: 2.2 },
      ],
    },
    hour: 11,
    from: [4, 30, -22],
    to: [0, 0.5, 0],
    lens: 33,
    above: true,
  },
];
