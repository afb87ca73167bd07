import { deviceValues } from '@/core/state/storedValues';
import { DEFAULT_ACCENT, isTheme } from './appearance';
import { DEFAULT_KEYBINDS } from './keybinds';
import { DEFAULT_SETTINGS, type UserSettings } from './userSettings';

export const SETTINGS_KEY = 'velmora.settings';
/** Set once this device has left the old default accent behind. */
const ACCENT_MOVED_KEY = 'velmora:accentMoved';
/** The default accent of earlier versions, and still one of the swatches. */
const LEGACY_ACCENT = '#6d5cff';

const FIELDS = Object.keys(DEFAULT_SETTINGS) as (keyof UserSettings)[];

/** Exactly the settings' own fields, in a fixed order. */
function pickSettings(source: Partial<UserSettings>): Partial<UserSettings> {
  return Object.fromEntries(FIELDS.filter((field) => field in source).map((field) => [field, source[field]]));
}

/** Lays a stored record over the defaults; nothing when the text is not a usable record. */
function parseSettings(text: string): UserSettings | undefined {
  try {
    const stored = JSON.parse(text) as Partial<UserSettings>;
    const settings = { ...DEFAULT_SETTINGS, ...pickSettings(stored) };
    if (typeof settings.accent !== 'string') return undefined;
    if (!isTheme(settings.theme)) settings.theme = DEFAULT_SETTINGS.theme;
    // An action added since the record was written gets its default shortcut.
    return { ...settings, keybinds: { ...DEFAULT_KEYBINDS, ...stored.keybinds } };
  } catch {
    return undefined;
  }
}

export function loadSettings(): UserSettings {
  const text = deviceValues.read(SETTINGS_KEY);
  return leaveLegacyAccent((text && parseSettings(text)) || { ...DEFAULT_SETTINGS });
}

/** Once per device only, so that whoever picks the old colour later keeps it. */
function leaveLegacyAccent(settings: UserSettings): UserSettings {
  if (deviceValues.read(ACCENT_MOVED_KEY)) return settings;
  const isLegacy = settings.accent.toLowerCase() === LEGACY_ACCENT;
  const moved = isLegacy ? { ...settings, accent: DEFAULT_ACCENT } : settings;
  // Stored before the mark is set: a mark without the new colour would bring the old one back.
  if (!isLegacy || deviceValues.write(SETTINGS_KEY, JSON.stringify(moved))) {
    deviceValues.write(ACCENT_MOVED_KEY, '1');
  }
  return moved;
}

export function saveSettings(settings: UserSettings): void {
  if (!deviceValues.write(SETTINGS_KEY, JSON.stringify(pickSettings(settings)))) {
    console.warn('[settings] Could not save the settings on this device');
  }
}

/**
 * What another page's record changes here. Equal lists and objects are left out, so that whoever
 * compares them by identity sees only real changes.
 */
export function changesFromRecord(current: UserSettings, text: string): Partial<UserSettings> {
  const settings = parseSettings(text);
  if (!settings) return {};
  const changed = FIELDS.filter(
    (field) => JSON.stringify(settings[field]) !== JSON.stringify(current[field]),
  );
  return Object.fromEntries(changed.map((field) => [field, settings[field]]));
}
