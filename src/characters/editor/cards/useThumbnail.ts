import { useCallback, useRef, useSyncExternalStore } from 'react';
import type { CharacterPreview } from '@/characters/stage/characterPreview';
import type { Appearance } from '@/core/wire/characters';
import { usePreviewStage } from '../stage/previewStage';
import { portrayedLook } from './portrayedLook';
import { finishedThumbnail, isMissing, wantThumbnail } from './thumbnailCache';

/** While a colour is dragged, cards would have a new picture drawn for every shade on the way. */
const SETTLE_MS = 250;

interface Thumbnail {
  /** The one before stays until the new one is there. */
  image: string | undefined;
  isWaiting: boolean;
  /** What it should show could not be loaded. */
  isMissing: boolean;
}

type Draw = (stage: CharacterPreview, signal: AbortSignal) => Promise<string>;

function useThumbnail(key: string, draw: Draw): Thumbnail {
  const stage = usePreviewStage((state) => state.stage);
  const lastImage = useRef<string>(undefined);

  // The key tells what `draw` draws.
  const subscribe = useCallback(
    (onDrawn: () => void) => {
      if (!stage) return () => undefined;
      let stopWanting: (() => void) | undefined;
      const want = () => {
        stopWanting = wantThumbnail(key, (signal) => draw(stage, signal), onDrawn);
      };
      const timer = setTimeout(want, lastImage.current === undefined ? 0 : SETTLE_MS);
      return () => {
        clearTimeout(timer);
        stopWanting?.();
      };
    },
    [key, stage],
  );
  const drawn = useSyncExternalStore(subscribe, () => (isMissing(key) ? null : finishedThumbnail(key)));
  if (drawn === null) return { image: undefined, isWaiting: false, isMissing: true };
  if (drawn !== undefined) lastImage.current = drawn;
  return { image: lastImage.current, isWaiting: drawn === undefined, isMissing: false };
}

export function useLookThumbnail(look: Appearance, portrait: boolean): Thumbnail {
  const seen = portrayedLook(look, portrait);
  return useThumbnail(`${portrait}|${JSON.stringify(seen)}`, (stage, signal) =>
    stage.thumbnail(seen, { portrait, signal }),
  );
}

export function usePetThumbnail(kind: number, colour: string): Thumbnail {
  return useThumbnail(`pet|${kind}|${colour}`, (stage, signal) =>
    stage.petThumbnail(kind, colour, { signal }),
  );
}
