/*
 * Holds the open tab, the chosen wearable slot and the emote menu for the editor's tabs.
 */
import type { EmoteId } from '@/core/characters/emotes';
import { loadEmoteWheel, saveEmoteWheel } from '@/core/characters/emoteWheel';
import type { ACCESSORIES_BY_SLOT } from '@/core/characters/extraOptions';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { EditorTabId } from './editorTabs';

type WearSlot = keyof typeof ACCESSORIES_BY_SLOT;

interface TabState {
  /**
   * The id comes in as a type only: `editorTabs` imports panels that import this store, and a real
   * import would close the circle.
   */
  tab: EditorTabId;
  slot: WearSlot;
  emoteWheel: readonly EmoteId[];
  selectTab(tab: EditorTabId): void;
  selectSlot(slot: WearSlot): void;
  setEmoteWheel(wheel: readonly EmoteId[]): void;
}

/** Where somebody is in the editor, to come back to. */
export const useTabState = windowStore<TabState>((set) => ({
  tab: 'style',
  slot: 'head',
  emoteWheel: loadEmoteWheel(),
  selectTab: (tab) => set({ tab }),
  selectSlot: (slot) => set({ slot }),
  setEmoteWheel(emoteWheel) {
    set({ emoteWheel });
    // Tab and slot stay in the store; the emote menu alone is also saved, and read again when a
    // store is created.
    saveEmoteWheel(emoteWheel);
  },
}));
