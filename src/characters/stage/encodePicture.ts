const toLinear = (value: number) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4);
const toSrgb = (value: number) => (value <= 0.0031308 ? value * 12.92 : 1.055 * value ** (1 / 2.4) - 0.055);

const LINEAR = Float32Array.from({ length: 256 }, (_, value) => toLinear(value / 255));

/**
 * Edges come with their colour mixed with the clear black behind them, which would show as a dark rim on light
 * pages: gives them the full colour back. The graphics mix linear light, so this must undo it there.
 */
export function clearEdges(pixels: Uint8ClampedArray | Uint8Array): void {
  for (let at = 0; at < pixels.length; at += 4) {
    const alpha = pixels[at + 3] as number;
    if (alpha === 0 || alpha === 255) continue;
    for (let channel = at; channel < at + 3; channel++) {
      const light = (LINEAR[pixels[channel] as number] as number) / (alpha / 255);
      pixels[channel] = Math.round(255 * toSrgb(Math.min(1, light)));
    }
  }
}

/** The address of a PNG picture of square pixels as the graphics give them: from the bottom row up. */
export function encodePicture(pixels: Uint8Array, size: number): string {
  clearEdges(pixels);
  const row = size * 4;
  const picture = new ImageData(size, size);
  for (let y = 0; y < size; y++)
    picture.data.set(pixels.subarray((size - 1 - y) * row, (size - y) * row), y * row);
  const canvas = document.createElement('canvas');
  canvas.width = size;
  canvas.height = size;
  // Else the picture goes to the graphics card and back, and waits there for the stage to be drawn.
  canvas.getContext('2d', { willReadFrequently: true })?.putImageData(picture, 0, 0);
  return canvas.toDataURL('image/png');
}
