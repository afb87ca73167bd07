/** So small that tiles take it for no picture, and show the person's face. */
const SIZE_PX = 2;

/** A track with a single black picture, after which nothing is sent. */
export function blackPicture(): MediaStreamTrack | null {
  const canvas = document.createElement('canvas');
  canvas.width = SIZE_PX;
  canvas.height = SIZE_PX;
  canvas.getContext('2d')?.fillRect(0, 0, SIZE_PX, SIZE_PX);
  return canvas.captureStream().getVideoTracks()[0] ?? null;
}
