import { useEffect, useRef, useState } from 'react';
import type { DenPhoto } from '@/core/den/currentDen';
import type { DenLayout } from '@/core/wire/den';

const EDITING_PAUSE_MS = 90;

/** The Den that the 3D room is to show: another object only when the room has to be built anew. */
export function useDrawnDen(
  shown: DenLayout | undefined,
  photos: readonly DenPhoto[],
  isDecorating: boolean,
): DenLayout | undefined {
  const [drawn, setDrawn] = useState<DenLayout>();
  const lastKey = useRef('');

  useEffect(() => {
    if (!shown) return;
    // Quick edits are drawn together. Writing the Den out for each would hold up the piece under the pointer.
    const timer = setTimeout(
      () => {
        const key = `${JSON.stringify(shown)}|${photos.map(({ id }) => id).join()}`;
        if (key === lastKey.current) return;
        lastKey.current = key;
        setDrawn({ ...shown });
      },
      isDecorating ? EDITING_PAUSE_MS : 0,
    );
    return () => clearTimeout(timer);
  }, [shown, photos, isDecorating]);
  return drawn;
}
