import { type RefObject, useEffect } from 'react';
import { useOnScreen } from '@/core/ui/hooks/useOnScreen';
import { useLookEdits } from '../look/lookEdits';
import { usePreviewStage } from './previewStage';

/** Shows on the stage what is chosen beside it. */
export function useStageInStep(place: RefObject<HTMLElement | null>): void {
  const { stage, pose, backdrop, lighting, turntable } = usePreviewStage((state) => state);
  const isShown = useOnScreen(place);
  const shown = useLookEdits((state) => state.triedOn ?? state.working);

  useEffect(() => {
    if (!stage || !shown) return;
    // A dragged colour changes more often than the screen is drawn, and each look is a new figure.
    const frame = requestAnimationFrame(() => stage.setAppearance(shown));
    return () => cancelAnimationFrame(frame);
  }, [stage, shown]);

  useEffect(() => stage?.setPose(pose), [stage, pose]);
  useEffect(() => stage?.setBackdrop(backdrop), [stage, backdrop]);
  useEffect(() => stage?.setLighting(lighting), [stage, lighting]);
  useEffect(() => stage?.setAutoRotate(turntable), [stage, turntable]);

  // On phones, the list of settings pages covers the stage without closing it.
  useEffect(() => stage?.setPaused(!isShown), [stage, isShown]);
}
