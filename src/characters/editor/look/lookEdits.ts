import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { keepTexts, keptText, store } from '@/core/state/keptTexts';
import { createListLoader } from '@/core/state/listLoader';
import { ownChanges } from '@/core/state/ownChanges';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { Appearance } from '@/core/wire/characters';
import {
  changeLook,
  isSameLook,
  type LookHistory,
  NO_HISTORY,
  rebaseLooks,
  redoLook,
  type Stroke,
  undoLook,
} from './lookHistory';

/** Keeps the figure from changing at every card that the pointer crosses on its way. */
const TRY_ON_DELAY_MS = 80;

const PLACE = 'character';
/**
 * The changes that aren't saved yet. They outlive the page, which phones end out of sight, and which begins afresh unasked
 * when the session ends. None until a look is there to be edited: an earlier page may have left some.
 */
let unsaved: (() => string) | undefined;
keepTexts(() => (unsaved ? [[PLACE, unsaved()]] : []));

export type ColorField = Extract<keyof Appearance, `${string}Color` | 'rim'>;

interface LookEdits extends LookHistory {
  /** As last loaded from the server or saved to it. */
  saved: Appearance | null;
  /** Shown on the stage while its option is pointed at. */
  triedOn: Appearance | null;
  loadError: string | null;
  saveError: string | null;
  /** The last colour picked for each field. In a look, it can't be told from one that came with a thing. */
  ownColours: Partial<Record<ColorField, string>>;
  /** Confirms what was done. */
  status: string | null;
  saving: boolean;
  /** Grows with every step, for the sparkle on the stage. */
  changeCount: number;

  load(): Promise<void>;
  /** The one way in which controls change the look. Changes of one stroke are undone together. */
  applyLookChange(change: Partial<Appearance>, stroke?: Stroke): void;
  pickColour(field: ColorField, colour: string, stroke?: Stroke): void;
  undo(): void;
  redo(): void;
  discard(): void;
  save(): Promise<void>;
  tryOn(look: Appearance | null): void;
  say(status: string): void;
  isUnsaved(): boolean;
  onWindowClose(): void;
}

/** The look as it is being edited. It outlives looks at other settings pages, and ends with their window. */
export const useLookEdits = windowStore<LookEdits>((set, get) => {
  let tryOnTimer: ReturnType<typeof setTimeout> | undefined;

  /** What is being edited stays, and everything else is as it was last saved. */
  const own = createListLoader(
    () => api.character(),
    (found) => {
      const now = normaliseAppearance(found);
      const isFirst = !get().saved;
      set((state) => ({
        ...(state.saved ? rebaseLooks(state, state.saved, now) : { working: now }),
        saved: now,
        loadError: null,
      }));
      if (isFirst) goOn();
    },
  );

  /** Takes up the changes that were left, also where the look could only be had once a lost line was back. */
  function goOn() {
    const left = unsaved ? unsaved() : keptText(PLACE);
    unsaved = () => {
      const { working, saved } = get();
      if (!working || !saved || isSameLook(working, saved)) return '';
      return JSON.stringify(ownChanges(working, saved, ['family', 'look']));
    };
    if (left) get().applyLookChange(JSON.parse(left));
  }

  const stopListening = onPageEvent(
    'velmora:character-refresh',
    () => void own.load().catch(() => undefined),
  );

  return {
    ...NO_HISTORY,
    saved: null,
    triedOn: null,
    loadError: null,
    saveError: null,
    ownColours: {},
    status: null,
    saving: false,
    changeCount: 0,

    async load() {
      if (get().working) return;
      try {
        await own.load();
      } catch (error) {
        set({ loadError: failureText(error, 'Could not load your character.') });
      }
    },

    applyLookChange(change, stroke) {
      const before = get();
      const after = changeLook(before, change, stroke);
      if (before.saving || after === before) return;
      clearTimeout(tryOnTimer);
      const isNewStep = after.undoable !== before.undoable;
      set({
        ...after,
        triedOn: null,
        status: null,
        saveError: null,
        changeCount: before.changeCount + (isNewStep ? 1 : 0),
      });
    },

    pickColour(field, colour, stroke) {
      get().applyLookChange({ [field]: colour }, stroke);
      set(({ ownColours }) => ({ ownColours: { ...ownColours, [field]: colour } }));
    },

    // What was said of the look before, such as that it is saved, may not hold for this one.
    undo: () => set((state) => ({ ...undoLook(state), status: null })),
    redo: () => set((state) => ({ ...redoLook(state), status: null })),
    discard: () => set(({ saved }) => ({ working: saved, stroke: null, status: null, saveError: null })),

    async save() {
      const { working: edited, saving } = get();
      if (!edited || saving) return;
      get().tryOn(null);
      set({ saving: true, saveError: null, status: null, stroke: null });
      try {
        // The whole look is sent, also what another device has just changed about it.
        await own.load();
        const saved = normaliseAppearance(await api.saveCharacter(get().working ?? edited));
        own.changedHere();
        set({ saved, status: 'Character saved to your account.' });
        sendPageEvent('velmora:character-saved', saved);
      } catch (error) {
        set({ saveError: failureText(error, 'Could not save your character.') });
      } finally {
        set({ saving: false });
      }
    },

    tryOn(triedOn) {
      clearTimeout(tryOnTimer);
      if (triedOn) tryOnTimer = setTimeout(() => set({ triedOn }), TRY_ON_DELAY_MS);
      else if (get().triedOn) set({ triedOn });
    },

    say: (status) => set({ status }),
    isUnsaved: () => isDirty(get()),
    onWindowClose() {
      // Whoever closes the window or signs out means it. A session that ends by itself is told of as an error.
      const { user, error } = useAuthStore.getState();
      if (unsaved && (user || !error)) {
        unsaved = () => '';
        // A copy of this tab, or the page after a crash, would go on with what was there at the last look elsewhere.
        store();
      }
      clearTimeout(tryOnTimer);
      stopListening();
    },
  };
});

export const isDirty = ({ working, saved }: LookEdits): boolean =>
  working !== null && saved !== null && !isSameLook(working, saved);

/** For what is only shown once there is a look to edit. */
export function useLook(): Appearance {
  const look = useLookEdits((state) => state.working);
  if (!look) throw new Error('There is no look to edit yet.');
  return look;
}
