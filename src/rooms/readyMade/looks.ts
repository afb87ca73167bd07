import type { WorldTheme } from '@/core/rooms/roomLayouts';

/** How each theme is lit and seen. The engine makes its lamps from this, and the baker reads the same figures. */
export interface Look {
  background: string;
  fog?: { colour: string; near: number; far: number } | { colour: string; density: number };
  exposure: number;
  sky: [above: string, below: string, intensity: number];
  sun: { colour: string; intensity: number; from: [number, number, number] };
  bake: BakeRecipe;
}

/** Matched by eye, so that baked rooms are as bright as lamps would make them, but with real depth. */
interface BakeRecipe {
  /** How much stronger than its lamp the sun falls through a window. */
  sun: number;
  /** Brightness of the open sky, for rays that leave the room. */
  openSky: number;
  openColour: string;
  /** Light that has bounced more than once. It is kept near neutral, or everything turns yellow. */
  fill: number;
  fillColour: string;
  lamps: number;
  /** How strongly glowing pieces light what is near them. */
  glow: number;
}

const INDOORS: BakeRecipe = {
  sun: 3.2,
  openSky: 2.6,
  openColour: '#e3edf5',
  fill: 1.3,
  fillColour: '#efe2dc',
  lamps: 2.2,
  glow: 1,
};
const INDOOR_SUN: [number, number, number] = [-9, 12, 8];

export const LOOKS: Readonly<Record<WorldTheme, Look>> = {
  Lounge: {
    background: '#bdc9cb',
    fog: { colour: '#bdc9cb', near: 35, far: 85 },
    exposure: 1.1,
    sky: ['#e4f0f3', '#88755b', 1.3],
    sun: { colour: '#fff1d9', intensity: 2.2, from: INDOOR_SUN },
    bake: { ...INDOORS, sun: 4.6, openSky: 4.4, fill: 0.56, fillColour: '#f3f1ef', lamps: 1.5 },
  },
  NightLounge: {
    background: '#49394f',
    exposure: 1.15,
    sky: ['#d2badb', '#785040', 0.95],
    sun: { colour: '#ffe4d0', intensity: 1.15, from: INDOOR_SUN },
    bake: {
      sun: 0,
      openSky: 0.9,
      openColour: '#7f8cf0',
      fill: 0.75,
      fillColour: '#ead6e6',
      lamps: 2,
      glow: 1,
    },
  },
  GameRoom: {
    background: '#5e4a3e',
    exposure: 1.1,
    sky: ['#fff0e0', '#a35f3c', 1.15],
    sun: { colour: '#ffe8d0', intensity: 1, from: INDOOR_SUN },
    bake: {
      sun: 0,
      openSky: 0,
      openColour: '#7f8cf0',
      fill: 0.46,
      fillColour: '#ece4ee',
      lamps: 1.25,
      glow: 0.8,
    },
  },
  Cinema: {
    background: '#2b1c22',
    exposure: 1.1,
    sky: ['#ffd6c4', '#4a1418', 1.05],
    sun: { colour: '#ffd9bf', intensity: 0.55, from: INDOOR_SUN },
    bake: { sun: 0, openSky: 0, openColour: '#7f8cf0', fill: 0.6, fillColour: '#e6e0ea', lamps: 2, glow: 1 },
  },
  Campfire: {
    background: '#071018',
    fog: { colour: '#13211e', density: 0.006 },
    exposure: 1.28,
    sky: ['#6f85a6', '#64705a', 2.3],
    sun: { colour: '#b2c6e4', intensity: 0.95, from: [-16, 26, -22] },
    bake: {
      sun: 1.15,
      openSky: 0.42,
      openColour: '#7f9fd4',
      fill: 0.08,
      fillColour: '#8fa0b8',
      lamps: 1,
      glow: 0.6,
    },
  },
};
