/*
 * Reads and writes the list of outfits on this device, and accepts only entries that can be worn.
 */
import { parseAppearanceCode } from '@/characters/appearance/appearanceCode';
import { deviceValues } from '@/core/state/storedValues';

export const WARDROBE_SIZE = 6;
export const MAX_OUTFIT_NAME_LENGTH = 24;

const WARDROBE_KEY = 'velmora.wardrobe';

export interface Outfit {
  name: string;
  /** The look as people send it to each other. */
  code: string;
}

const isOutfit = (value: Partial<Outfit> | null): value is Outfit =>
  typeof value?.name === 'string' &&
  typeof value.code === 'string' &&
  parseAppearanceCode(value.code) !== null;

export function loadWardrobe(): Outfit[] {
  try {
    const stored = JSON.parse(deviceValues.read(WARDROBE_KEY) ?? '[]');
    // Damaged entries go before the list is cut, so they take up no places: eight entries, three
    // of them damaged, give five outfits.
    return Array.isArray(stored) ? stored.filter(isOutfit).slice(0, WARDROBE_SIZE) : [];
  } catch {
    // Text that is not JSON counts as an empty wardrobe.
    return [];
  }
}

export function saveWardrobe(outfits: readonly Outfit[]): void {
  deviceValues.write(WARDROBE_KEY, JSON.stringify(outfits));
}
