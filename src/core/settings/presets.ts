/*
 * Holds ready-made setting values: layout templates, and graphics levels for the three effect
 * settings. Both are plain data that can be merged into a person's settings. For graphics the way
 * back exists too: the level is worked out from the current values, so a single changed effect
 * shows as custom.
 */
import type { UserSettings } from './userSettings';

export interface LayoutPreset {
  id: string;
  name: string;
  description: string;
  /** Only what the template decides; everything else stays as the person has it. */
  settings: Partial<UserSettings>;
}

/**
 * Templates that hide the members name no side for them, so the person's own choice of side
 * survives.
 */
export const LAYOUT_PRESETS: readonly LayoutPreset[] = [
  {
    id: 'velmora',
    name: 'Velmora',
    description: 'Channels left · members right',
    settings: {
      channelsSide: 'left',
      membersSide: 'right',
      showMembers: true,
      density: 'cozy',
      theme: 'dark',
    },
  },
  {
    id: 'focus',
    name: 'Focus',
    description: 'Channels left · no members',
    settings: { channelsSide: 'left', showMembers: false, density: 'cozy', theme: 'dark' },
  },
  {
    id: 'mirror',
    name: 'Mirror',
    description: 'Channels right · members left',
    settings: {
      channelsSide: 'right',
      membersSide: 'left',
      showMembers: true,
      density: 'cozy',
      theme: 'dark',
    },
  },
  {
    id: 'compact',
    name: 'Compact',
    description: 'Dense messages · members right',
    settings: {
      channelsSide: 'left',
      membersSide: 'right',
      showMembers: true,
      density: 'compact',
      theme: 'dark',
    },
  },
  {
    id: 'midnight',
    name: 'Midnight',
    description: 'AMOLED black theme',
    settings: {
      channelsSide: 'left',
      membersSide: 'right',
      showMembers: true,
      density: 'cozy',
      theme: 'amoled',
    },
  },
  {
    id: 'daylight',
    name: 'Daylight',
    description: 'Light theme · no members',
    settings: { channelsSide: 'left', showMembers: false, density: 'cozy', theme: 'light' },
  },
  {
    id: 'reading',
    name: 'Reading',
    description: 'Light · channels right · members left',
    settings: {
      channelsSide: 'right',
      membersSide: 'left',
      showMembers: true,
      density: 'cozy',
      theme: 'light',
    },
  },
];

/**
 * Only these fields decide the level; a change to another setting can't turn it into custom.
 */
type GraphicsSettings = Pick<UserSettings, 'fxBackdrop' | 'fxGlass' | 'fxGlow'>;
export type QualityPreset = 'full' | 'balanced' | 'lite';

/**
 * The rows must differ from one another, since the lookup stops at the first that fits.
 */
export const QUALITY_PRESETS: Readonly<Record<QualityPreset, GraphicsSettings>> = {
  full: { fxBackdrop: 'animated', fxGlass: true, fxGlow: true },
  balanced: { fxBackdrop: 'still', fxGlass: true, fxGlow: true },
  lite: { fxBackdrop: 'off', fxGlass: false, fxGlow: false },
};

/**
 * All three fields must be equal. A still backdrop with glass but no glow misses "balanced" on the
 * glow alone and gives "custom".
 */
export function qualityPresetOf(settings: GraphicsSettings): QualityPreset | 'custom' {
  // Object.keys is typed as plain strings; the cast holds because the table has exactly the preset
  // names as keys.
  const names = Object.keys(QUALITY_PRESETS) as QualityPreset[];
  const match = names.find((name) => {
    const preset = QUALITY_PRESETS[name];
    return (
      preset.fxBackdrop === settings.fxBackdrop &&
      preset.fxGlass === settings.fxGlass &&
      preset.fxGlow === settings.fxGlow
    );
  });
  return match ?? 'custom';
}
