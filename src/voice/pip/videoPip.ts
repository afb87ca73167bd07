/** Safari's own way, from before there was a standard. */
interface PresentationVideo extends HTMLVideoElement {
  webkitPresentationMode?: string;
  webkitSupportsPresentationMode?: (mode: string) => boolean;
  webkitSetPresentationMode?: (mode: string) => void;
}

const MODE = 'picture-in-picture';

/**
 * Needs both the document's permission and the method on the element, as browsers without the
 * standard leave these undefined.
 */
const hasStandard = (video: HTMLVideoElement) =>
  !!document.pictureInPictureEnabled && typeof video.requestPictureInPicture === 'function';
/**
 * The answer can change once the element has media, so it is asked for each time and not kept.
 */
const hasPresentation = (video: PresentationVideo) =>
  !!video.webkitSetPresentationMode && !!video.webkitSupportsPresentationMode?.(MODE);

export const isPipSupported = (video: HTMLVideoElement): boolean =>
  hasStandard(video) || hasPresentation(video);

/** To be called while a press is being handled, or browsers refuse. */
export async function requestVideoPip(video: PresentationVideo): Promise<void> {
  if (hasStandard(video)) await video.requestPictureInPicture();
  else if (hasPresentation(video)) video.webkitSetPresentationMode?.(MODE);
  else throw new Error('Picture-in-picture is not available for live calls in this browser.');
}

/**
 * Does nothing while this element is not floating, so a cleanup cannot close the window of another
 * video.
 */
export async function exitPip(video: PresentationVideo): Promise<void> {
  if (document.pictureInPictureElement === video) await document.exitPictureInPicture();
  else if (video.webkitPresentationMode === MODE) video.webkitSetPresentationMode?.('inline');
}

/** Returns the way to stop listening. */
export function onPipChange(video: PresentationVideo, onChange: (isOpen: boolean) => void): () => void {
  const ending = new AbortController();
  const { signal } = ending;
  video.addEventListener('enterpictureinpicture', () => onChange(true), { signal });
  video.addEventListener('leavepictureinpicture', () => onChange(false), { signal });
  // Safari's event is followed only where the standard is missing, or one change could be reported
  // twice.
  if (!hasStandard(video)) {
    // The event comes with each change of mode, so the mode is read afresh: going from inline to
    // full screen reports false.
    const follow = () => onChange(video.webkitPresentationMode === MODE);
    video.addEventListener('webkitpresentationmodechanged', follow, { signal });
  }
  // One abort takes off all the listeners that were given this signal.
  return () => ending.abort();
}
