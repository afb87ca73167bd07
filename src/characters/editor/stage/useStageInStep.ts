import { type RefObject, useEffect } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { useOnScreen } from '@/core/ui/hooks/useOnScreen';
import { useLookEdits } from '../look/lookEdits';
import { usePreviewStage } from './previewStage';

/** What can't be seen of a figure that stands there by itself. */
const { signature, tagStyle, tagEmoji, title } = normaliseAppearance();
const UNSEEN = { signature, tagStyle, tagEmoji, title };

/** Shows on the stage what is chosen beside it. */
export function useStageInStep(place: RefObject<HTMLElement | null>): void {
  const { stage, pose, backdrop, lighting, turntable } = usePreviewStage((state) => state);
  const isShown = useOnScreen(place);
  // Each look is a new figure, which breaks off the emote of the last one: only for what can be seen of it.
  const shown = useLookEdits(
    useShallow(({ triedOn, working }) => {
      const look = triedOn ?? working;
      return look && { ...look, ...UNSEEN };
    }),
  );

  useEffect(() => {
    if (!stage || !shown) return;
    // A dragged colour changes more often than the screen is drawn.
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
