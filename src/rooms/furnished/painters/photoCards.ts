/** Instant photographs on one sheet, six in a row. */
export const PHOTO_CARD = { width: 256, height: 300, columns: 6, most: 12 } as const;
const { width: WIDE, height: HIGH, columns } = PHOTO_CARD;

/** Where the n-th photograph goes on the sheet. */
export const photoFrame = (n: number) => ({
  x: (n % columns) * WIDE + 14,
  y: Math.floor(n / columns) * HIGH + 14,
  w: 228,
  h: 228,
});

/** White paper, a dark field until the photograph is there, and words in somebody's handwriting. */
export function paintPhotoCards(context: CanvasRenderingContext2D, captions: readonly string[]) {
  context.textAlign = 'center';
  context.font = '22px "Segoe Print", "Comic Sans MS", cursive';
  for (const [n, caption] of captions.entries()) {
    const { x, y, w, h } = photoFrame(n);
    context.fillStyle = '#fbf8f1';
    context.fillRect(x - 14, y - 14, WIDE, HIGH);
    context.fillStyle = '#2b2622';
    context.fillRect(x, y, w, h);
    context.fillStyle = '#3b332c';
    context.fillText([...caption].slice(0, 40).join(''), x + w / 2, y + 264, 236);
  }
}
