/** What a Den's room can look like. The first entry of a table is its usual one. */

interface Named {
  label: string;
}

export interface DenMood extends Named {
  /** Colour of the lamps. */
  light: string;
  /** How strong they are. */
  fill: number;
  /** Tints the sky outside. */
  sky: string;
}

export const DEN_MOODS = {
  warm: { label: 'Warm', light: '#ffd6a0', fill: 1, sky: '#f2c79a' },
  golden: { label: 'Golden hour', light: '#ffbf73', fill: 1.15, sky: '#f59f5b' },
  dusk: { label: 'Dusk', light: '#e0a6c8', fill: 0.8, sky: '#6f5a8f' },
  night: { label: 'Night', light: '#ffc98a', fill: 0.55, sky: '#1c2340' },
} as const satisfies Record<string, DenMood>;

const named = <const K extends string>(labels: Record<K, string>) =>
  Object.fromEntries(
    Object.entries<string>(labels).map(([key, label]) => [key, { label }]),
  ) as unknown as Readonly<Record<K, Named>>;

export const DEN_VIEWS = named({
  forest: 'Forest',
  rain: 'Rainy hills',
  city: 'City lights',
  garden: 'Garden',
  sea: 'Seaside',
});

export const DEN_WEATHER = named({ clear: 'Clear', rain: 'Rain', snow: 'Snow', storm: 'Thunderstorm' });

export const FLOOR_STYLES = named({
  planks: 'Wood planks',
  parquet: 'Parquet',
  tiles: 'Square tiles',
  checker: 'Checkerboard',
  marble: 'Marble',
  stone: 'Flagstone',
  carpet: 'Carpet',
  concrete: 'Concrete',
});

export const WALL_STYLES = named({
  wallpaper: 'Wallpaper',
  paint: 'Plain paint',
  brick: 'Brick',
  tiles: 'Bathroom tiles',
  stripes: 'Stripes',
  panels: 'Wood panels',
});

export const CEILING_STYLES = named({
  beams: 'Beams',
  plain: 'Plain',
  wood: 'Wood boards',
  coffered: 'Coffered',
});

export const DEFAULT_CEILING_COLOR = '#f2e6d0';
export const WOOD_CEILING_COLOR = '#9a6b43';
export const DEFAULT_WINDOW_POT_COLOR = '#c4704a';
export const DEFAULT_TV_COLOR = '#334f55';

export const DOOR_STYLES = named({
  open: 'Open doorway',
  wood: 'Wooden door',
  glass: 'Glass door',
  double: 'Double doors',
  sliding: 'Sliding door',
  curtain: 'Curtain',
});

/** A door's colour until somebody chooses one. */
export const DOOR_COLORS: Readonly<Record<string, string>> = {
  wood: '#8a5f3c',
  double: '#8a5f3c',
  sliding: '#8a5f3c',
  glass: '#252a31',
  curtain: '#efe1c6',
};

export const WALL_SIDES = named({ S: 'South', N: 'North', E: 'East', W: 'West' });
