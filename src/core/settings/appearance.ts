import { setMotionPreference } from '@/core/presence/quietMotion';
import type { Theme, UserSettings } from './userSettings';

export const DEFAULT_ACCENT = '#ff8552';

const DARK_PALETTE = {
  '--bg-app': '#08070f',
  '--bg-rail': '#100e1c',
  '--bg-sidebar': '#161327',
  '--bg-main': '#191630',
  '--bg-panel': '#161327',
  '--bg-input': '#231f3d',
  '--bg-hover': '#272345',
  '--bg-active': '#332e57',
  '--text': '#f3effa',
  '--text-muted': '#b9b2cb',
  '--text-dim': '#9891b0',
  '--border': '#2b2747',
  '--shadow-color': '#030208',
};

export type ColorVar = keyof typeof DARK_PALETTE;
export type Palette = Readonly<Record<ColorVar, string>>;

const THEME_PALETTES: Readonly<Record<Exclude<Theme, 'custom'>, Palette>> = {
  dark: DARK_PALETTE,
  light: {
    '--bg-app': '#efe5db',
    '--bg-rail': '#e8ddd2',
    '--bg-sidebar': '#fbf5ee',
    '--bg-main': '#fffaf4',
    '--bg-panel': '#fbf5ee',
    '--bg-input': '#f1e8de',
    '--bg-hover': '#ebe0d5',
    '--bg-active': '#dfd2c5',
    '--text': '#261d30',
    '--text-muted': '#584e64',
    '--text-dim': '#655a71',
    '--border': '#e4d8cb',
    '--shadow-color': '#5a4636',
  },
  amoled: {
    '--bg-app': '#000000',
    '--bg-rail': '#000000',
    '--bg-sidebar': '#070709',
    '--bg-main': '#0b0b0d',
    '--bg-panel': '#070709',
    '--bg-input': '#131216',
    '--bg-hover': '#18171c',
    '--bg-active': '#201f24',
    '--text': '#eceaf1',
    '--text-muted': '#a5a2ae',
    '--text-dim': '#8a8794',
    '--border': '#19181d',
    '--shadow-color': '#000000',
  },
};

/** The colours a person may set for the custom theme, in the order they are offered. */
export const CUSTOM_COLOR_VARS: readonly ColorVar[] = [
  '--bg-app',
  '--bg-rail',
  '--bg-sidebar',
  '--bg-main',
  '--bg-input',
  '--text',
  '--border',
];

/** A record may name a theme of another version, or none at all. */
export const isTheme = (name: unknown): name is Theme =>
  name === 'custom' || Object.hasOwn(THEME_PALETTES, String(name));

export function themePalette(theme: Theme): Palette {
  return theme === 'custom' ? DARK_PALETTE : THEME_PALETTES[theme];
}

/** The text size at which sizes stated in fixed pixels are shown unscaled. */
const UNSCALED_FONT_PX = 15;

/** Puts the appearance settings on the document, where every stylesheet reads them. */
export function applyAppearance(settings: UserSettings): void {
  const root = document.documentElement;
  const { body } = document;

  const colors = {
    ...themePalette(settings.theme),
    ...(settings.theme === 'custom' && settings.customColors),
    '--accent': settings.accent,
    '--accent-hover': settings.accent,
    '--on-accent': readableOn(settings.accent),
  };
  for (const [name, color] of Object.entries(colors)) root.style.setProperty(name, color);

  root.dataset.theme = settings.theme;
  // A custom theme may be light as well, and then needs the darker strengths of the accent and status colours.
  root.dataset.tone = readableOn(colors['--bg-main']) === WHITE ? 'dark' : 'light';
  root.dataset.backdrop = settings.fxBackdrop;
  root.dataset.glass = settings.fxGlass ? 'on' : 'off';
  root.dataset.glow = settings.fxGlow ? 'on' : 'off';
  root.style.colorScheme = settings.theme === 'light' ? 'light' : 'dark';

  body.style.fontSize = `${settings.fontSize}px`;
  body.style.setProperty('--font-scale', String(settings.fontSize / UNSCALED_FONT_PX));
  body.dataset.density = settings.density;
  body.dataset.channelDensity = settings.channelDensity;

  setMotionPreference(settings.motion);
}

const DARK_INK = '#1d0f14';
const WHITE = '#ffffff';
/** Contrast that ordinary text needs to be read by everyone. */
const READABLE_CONTRAST = 4.5;

/** The ink for words on a filled colour. Black always reads where neither of the softer inks does. */
export function readableOn(background: string): string {
  const dark = contrast(DARK_INK, background);
  const light = contrast(WHITE, background);
  if (Math.max(dark, light) < READABLE_CONTRAST) return '#000000';
  return light > dark ? WHITE : DARK_INK;
}

function contrast(a: string, b: string): number {
  const [lighter = 0, darker = 0] = [luminance(a), luminance(b)].sort((x, y) => y - x);
  return (lighter + 0.05) / (darker + 0.05);
}

/** Relative luminance of a colour written as "#" and six hex digits. */
function luminance(color: string): number {
  const channel = (start: number) => {
    const value = Number.parseInt(color.slice(start, start + 2), 16) / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  };
  return 0.2126 * channel(1) + 0.7152 * channel(3) + 0.0722 * channel(5);
}
