import { type RefObject, useEffect } from 'react';
import { onPageEvent } from '@/core/pageEvents';

/**
 * Behind a 3D room or a call, it would be heard without a control in reach, unless it floats above them. In a voice
 * message, it would be heard by whoever gets that.
 */
export function usePauseBehind(media: RefObject<HTMLMediaElement | HTMLIFrameElement | null>): void {
  useEffect(() => {
    const pause = () => {
      const player = media.current;
      if (player instanceof HTMLMediaElement) player.pause();
      // The server's page in there passes it on to the video.
      else player?.contentWindow?.postMessage('pause', '*');
    };
    const stops = [
      onPageEvent('velmora:recording-begins', pause),
      onPageEvent('velmora:talk-begins', (talk) => {
        if (talk === 'left' && document.pictureInPictureElement !== media.current) pause();
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [media]);
}

// In the browser's small window, a film goes on without its conversation.
onPageEvent('velmora:recording-begins', () => {
  const floating = document.pictureInPictureElement as HTMLVideoElement | null;
  if (floating?.isConnected === false) floating.pause();
});
