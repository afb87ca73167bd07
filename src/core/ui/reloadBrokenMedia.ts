import { onLineBack } from '@/core/hub/onLineBack';

const hasFailed = ({ error, networkState, NETWORK_NO_SOURCE }: HTMLMediaElement) =>
  error !== null || networkState === NETWORK_NO_SOURCE;

/** Browsers never try a picture, film or sound again that a lost line has kept from them. */
export function startReloadingBrokenMedia(): () => void {
  return onLineBack(() => {
    for (const image of document.images) {
      const { src, complete, naturalWidth } = image;
      // The same address once more makes it load anew.
      if (src && complete && naturalWidth === 0) image.src = src;
    }
    for (const media of document.querySelectorAll<HTMLMediaElement>('audio, video')) {
      if (!hasFailed(media)) continue;
      const { currentTime } = media;
      media.load();
      media.currentTime = currentTime;
    }
  });
}
