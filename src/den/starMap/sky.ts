/** What stands in the northern sky, and when. */

const DAY_MS = 86_400_000;
/** A moment when the moon was new, as a Julian date. */
const NEW_MOON = 2_451_550.1;
const SYNODIC_MONTH = 29.530588853;
const J2000 = 2_451_545;
const SIDEREAL_AT_J2000_H = 18.697374558;
const SIDEREAL_PER_DAY_H = 24.06570982441908;
/** Degrees; stars further south are not on the chart. */
const SOUTHERN_LIMIT = 10;

export interface Star {
  /** Right ascension in hours. */
  ra: number;
  /** Declination in degrees. */
  dec: number;
  /** Smaller is brighter. */
  mag: number;
}

export interface Constellation {
  name: string;
  stars: readonly Star[];
  /** Pairs of places in `stars`. */
  lines: readonly (readonly [number, number])[];
}

const star = (ra: number, dec: number, mag: number): Star => ({ ra, dec, mag });

export const CONSTELLATIONS: readonly Constellation[] = [
  {
    name: 'Big Dipper',
    stars: [
      star(11.06, 61.75, 1.8),
      star(11.03, 56.38, 2.3),
      star(11.9, 53.69, 2.4),
      star(12.26, 57.03, 3.3),
      star(12.9, 55.96, 1.8),
      star(13.4, 54.93, 2.2),
      star(13.79, 49.31, 1.9),
    ],
    lines: [
      [0, 1],
      [1, 2],
      [2, 3],
      [3, 0],
      [3, 4],
      [4, 5],
      [5, 6],
    ],
  },
  {
    name: 'Cassiopeia',
    stars: [
      star(0.15, 59.15, 2.3),
      star(0.68, 56.54, 2.2),
      star(0.95, 60.72, 2.5),
      star(1.43, 60.24, 2.7),
      star(1.91, 63.67, 3.4),
    ],
    lines: [
      [0, 1],
      [1, 2],
      [2, 3],
      [3, 4],
    ],
  },
  {
    name: 'Cygnus',
    stars: [
      star(20.69, 45.28, 1.3),
      star(20.37, 40.26, 2.2),
      star(19.51, 27.96, 3.1),
      star(20.77, 33.97, 2.5),
      star(19.75, 45.13, 2.9),
    ],
    lines: [
      [0, 1],
      [1, 2],
      [3, 1],
      [1, 4],
    ],
  },
];

export const POLARIS = star(2.53, 89.26, 2);

const wrap = (value: number, length: number): number => ((value % length) + length) % length;
const julianDate = (date: Date): number => date.getTime() / DAY_MS + 2_440_587.5;

/** Degrees to the east of Greenwich at which the viewer's time zone has its middle. */
export const zoneLongitude = (date: Date): number => -date.getTimezoneOffset() / 4;

/** Days since the last new moon. */
export const moonAge = (date: Date): number => wrap(julianDate(date) - NEW_MOON, SYNODIC_MONTH);

/** From 0 to 1 and round again; 0.5 is the full moon. */
export const moonTurn = (date: Date): number => moonAge(date) / SYNODIC_MONTH;

const PHASES = [
  'New moon',
  'Waxing crescent',
  'First quarter',
  'Waxing gibbous',
  'Full moon',
  'Waning gibbous',
  'Last quarter',
  'Waning crescent',
];

export function moonPhase(date: Date): { name: string; illumination: number; age: number } {
  const turn = moonTurn(date);
  return {
    name: PHASES[Math.floor(8 * turn + 0.5) % 8] ?? '',
    illumination: (1 - Math.cos(2 * Math.PI * turn)) / 2,
    age: moonAge(date),
  };
}

/** In hours: which right ascension stands in the south now. */
export const localSiderealTime = (date: Date, longitude: number): number =>
  wrap(SIDEREAL_AT_J2000_H + SIDEREAL_PER_DAY_H * (julianDate(date) - J2000) + longitude / 15, 24);

/** The star's place in a circle of radius 1 round the pole, y upwards; null when it is too far south. */
export function projectStar({ ra, dec }: Star, siderealHours: number): { x: number; y: number } | null {
  const far = (90 - dec) / (90 - SOUTHERN_LIMIT);
  if (far < 0 || far > 1) return null;
  const angle = ((siderealHours - ra) * 15 * Math.PI) / 180;
  return { x: Math.sin(angle) * far, y: Math.cos(angle) * far };
}
