import { useEffect, useRef, useState } from 'react';
import { hasOwnPhotoBoard } from '@/core/den/denParts';
import type { DenLayout } from '@/core/wire/den';
import type { RoomPhoto } from '@/core/wire/rooms';
import type { ShownDen } from '@/rooms/scene/visitScene';
import { textOf } from './textOf';

const EDITING_PAUSE_MS = 90;

/** The Den that the 3D room is to show: another object only when the room has to be built anew. */
export function useDrawnDen(
  shown: DenLayout | undefined,
  photos: readonly RoomPhoto[],
  isDecorating: boolean,
): ShownDen | undefined {
  const [drawn, setDrawn] = useState<ShownDen>();
  const lastKey = useRef('');

  useEffect(() => {
    if (!shown) return;
    // Quick edits are drawn together. Writing the Den out for each would hold up the piece under the pointer.
    const timer = setTimeout(
      () => {
        const ownPhotos = hasOwnPhotoBoard(shown) ? photos : [];
        const next: ShownDen = {
          layout: shown,
          photos: ownPhotos.map(({ imageUrl, text }) => ({ imageUrl, caption: text })),
        };
        // What was just saved comes back as another revision, and looks the same.
        const key = textOf([{ ...shown, revision: 0 }, next.photos]);
        if (key === lastKey.current) return;
        lastKey.current = key;
        setDrawn(next);
      },
      isDecorating ? EDITING_PAUSE_MS : 0,
    );
    return () => clearTimeout(timer);
  }, [shown, photos, isDecorating]);
  return drawn;
}
