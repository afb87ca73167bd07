/**
 * Paints a white square with 900 short, nearly upright grey strokes, placed by a small generator
 * with a fixed seed.
 */
const SIZE = 128;
const STROKES = 900;
const MODULUS = 2 ** 31 - 1;

/** Short pale hairs, the same ones every time: all pets share one coat. */
export function drawFurTexture(context: CanvasRenderingContext2D): void {
  let seed = 3;
  const draw = () => {
    seed = (seed * 16807) % MODULUS;
    return seed / MODULUS;
  };
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, SIZE, SIZE);
  context.lineWidth = 1;
  for (let i = 0; i < STROKES; i++) {
    // Draws stay below 1, so the greys run from 215 to 254, a little darker than the white ground.
    const grey = 215 + Math.floor(draw() * 40);
    const [x, y] = [draw() * SIZE, draw() * SIZE];
    const angle = draw() * 0.6 - 0.3;
    context.strokeStyle = `rgb(${grey},${grey},${grey})`;
    context.beginPath();
    context.moveTo(x, y);
    context.lineTo(x + 5 * Math.sin(angle), y + 5 * Math.cos(angle));
    context.stroke();
  }
}
