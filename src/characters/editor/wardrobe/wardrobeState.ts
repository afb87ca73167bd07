/*
 * Holds the wardrobe of one window and the texts typed there. Before saving or deleting, the
 * stored list is read again and changed, so that the window's older copy does not overwrite
 * another window's work.
 */
import { encodeAppearanceCode } from '@/characters/appearance/appearanceCode';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { Appearance } from '@/core/wire/characters';
import { loadWardrobe, MAX_OUTFIT_NAME_LENGTH, type Outfit, saveWardrobe, WARDROBE_SIZE } from './outfits';

interface WardrobeState {
  outfits: readonly Outfit[];
  /** What is typed in the two fields. */
  name: string;
  code: string;
  setName(name: string): void;
  setCode(code: string): void;
  keep(look: Appearance): void;
  remove(outfit: Outfit): void;
  isNeeded(): boolean;
}

export const useWardrobe = windowStore<WardrobeState>((set, get) => {
  function store(outfits: readonly Outfit[]) {
    set({ outfits });
    saveWardrobe(outfits);
  }

  return {
    outfits: loadWardrobe(),
    name: '',
    code: '',
    setName: (name) => set({ name }),
    setCode: (code) => set({ code }),

    keep(look) {
      // Another window may have saved or deleted some.
      const outfits = loadWardrobe();
      // No place left: the window shows the current list, and the typed name stays.
      if (outfits.length >= WARDROBE_SIZE) return set({ outfits });
      // Trimmed before it is cut, so blanks in front use up no length. If nothing remains, the
      // third outfit is called 'Outfit 3'.
      const given = get().name.trim().slice(0, MAX_OUTFIT_NAME_LENGTH);
      store([
        ...outfits,
        { name: given || `Outfit ${outfits.length + 1}`, code: encodeAppearanceCode(look) },
      ]);
      set({ name: '' });
    },
    remove({ name, code }) {
      const outfits = loadWardrobe();
      // Found by content, as places may have moved since. Of two equal outfits only the first
      // goes; if it is already gone, -1 matches no place and nothing is removed.
      const place = outfits.findIndex((outfit) => outfit.name === name && outfit.code === code);
      store(outfits.filter((_, index) => index !== place));
    },

    // True while either field holds text, even if only blanks.
    isNeeded: () => get().name !== '' || get().code !== '',
  };
});
