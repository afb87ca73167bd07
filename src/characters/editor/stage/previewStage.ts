import type { FigureMode } from '@/characters/figure/characterArt';
import type { CharacterPreview } from '@/characters/stage/characterPreview';
import { BACKDROPS, type BackdropId, LIGHTS, type LightingId } from '@/characters/stage/scenery';
import { failureText } from '@/core/api/failureText';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { deviceValues } from '@/core/state/storedValues';
import { windowStore } from '@/core/ui/settings/windowStore';

const BACKDROP_KEY = 'velmora.characterBackdrop';
const LIGHTING_KEY = 'velmora.characterLighting';

interface PreviewStage {
  /** None until it is created, which takes a while and may fail. */
  stage: CharacterPreview | null;
  stageError: string | null;
  /** The device has taken the graphics away for now. */
  isDark: boolean;
  /** The figure on the stage isn't the chosen one, whose model didn't come. */
  isStandIn: boolean;
  pose: FigureMode;
  backdrop: BackdropId;
  lighting: LightingId;
  /** The stage turns the figure by itself. */
  turntable: boolean;

  /** Creates the stage in an element. Returns the way to end it, also while it is still on its way. */
  open(container: HTMLElement): () => void;
  setPose(pose: FigureMode): void;
  setBackdrop(backdrop: BackdropId): void;
  setLighting(lighting: LightingId): void;
  toggleTurntable(): void;
}

function storedChoice<Id extends string>(key: string, options: readonly { id: Id }[], fallback: Id): Id {
  const stored = deviceValues.read(key);
  return options.find(({ id }) => id === stored)?.id ?? fallback;
}

/** The stage beside the options, and how the figure is shown on it. */
export const usePreviewStage = windowStore<PreviewStage>((set, get) => {
  function rememberScene() {
    deviceValues.write(BACKDROP_KEY, get().backdrop);
    deviceValues.write(LIGHTING_KEY, get().lighting);
  }
  return {
    stage: null,
    stageError: null,
    isDark: false,
    isStandIn: false,
    pose: 'idle',
    backdrop: storedChoice(BACKDROP_KEY, BACKDROPS, 'cozy'),
    lighting: storedChoice(LIGHTING_KEY, LIGHTS, 'soft'),
    turntable: !isReducedMotion(),

    open(container) {
      let isWanted = true;
      let created: CharacterPreview | undefined;

      async function create() {
        // Most of its code draws in 3D, which nothing else on the way here needs.
        const { createCharacterPreview } = await import('@/characters/stage/createCharacterPreview');
        if (!isWanted) return;
        const stage = await createCharacterPreview(container, {
          onGraphics: (isThere) => isWanted && set({ isDark: !isThere }),
          onStandIn: (isStandIn) => isWanted && set({ isStandIn }),
        });
        if (!isWanted) return stage.dispose();
        created = stage;
        set({ stage, stageError: null, isDark: false, isStandIn: false });
        rememberScene();
      }

      create().catch((error) => {
        if (isWanted) set({ stageError: failureText(error, 'Could not load character preview.') });
      });
      return () => {
        isWanted = false;
        if (get().stage === created) set({ stage: null });
        created?.dispose();
      };
    },

    setPose: (pose) => set({ pose }),
    setBackdrop(backdrop) {
      set({ backdrop });
      rememberScene();
    },
    setLighting(lighting) {
      set({ lighting });
      rememberScene();
    },
    toggleTurntable: () => set(({ turntable }) => ({ turntable: !turntable })),
  };
});
