import { type RefObject, useEffect } from 'react';
import { onPageEvent } from '@/core/pageEvents';

/** Behind a 3D room or a call, it would be heard without a control in reach, unless it floats above them. */
export function usePauseBehind(media: RefObject<HTMLMediaElement | HTMLIFrameElement | null>): void {
  useEffect(
    () =>
      onPageEvent('velmora:talk-begins', (talk) => {
        const player = media.current;
        if (talk !== 'left' || !player || document.pictureInPictureElement === player) return;
        if (player instanceof HTMLMediaElement) player.pause();
        // The server's page in there passes it on to the video.
        else player.contentWindow?.postMessage('pause', '*');
      }),
    [media],
  );
}
