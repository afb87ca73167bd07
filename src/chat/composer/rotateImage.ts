export type QuarterTurn = 'left' | 'right';

/** Quality of formats that lose detail on every encoding. */
const QUALITY = 0.95;

/** Turns an image and encodes it anew; null when the platform cannot. */
export async function rotateImage(url: string, turn: QuarterTurn, type: string): Promise<Blob | null> {
  try {
    const image = new Image();
    image.src = url;
    await image.decode();
    const canvas = document.createElement('canvas');
    canvas.width = image.naturalHeight;
    canvas.height = image.naturalWidth;
    const context = canvas.getContext('2d');
    if (!context) return null;
    context.translate(canvas.width / 2, canvas.height / 2);
    context.rotate(turn === 'left' ? -Math.PI / 2 : Math.PI / 2);
    context.drawImage(image, -image.naturalWidth / 2, -image.naturalHeight / 2);
    return await new Promise((resolve) => {
      canvas.toBlob(resolve, type.startsWith('image/') ? type : 'image/png', QUALITY);
    });
  } catch {
    return null;
  }
}
