import { type RefObject, useEffect } from 'react';
import { onPageEvent } from '@/core/pageEvents';

/** Behind a 3D room or a call, it would be heard without a control in reach, unless it floats above them. */
export function usePauseBehind(media: RefObject<HTMLMediaElement | null>): void {
  useEffect(
    () =>
      onPageEvent('velmora:talk-begins', (talk) => {
        if (talk === 'left' && document.pictureInPictureElement !== media.current) media.current?.pause();
      }),
    [media],
  );
}
