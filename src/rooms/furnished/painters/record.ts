/*
 * Draws a cloth of fine crossing lines, 64 x 64, and a vinyl disc centred in 256 x 256, both in
 * fixed pixels that don't follow the canvas.
 */
import { disc } from '@/core/three/paint';
export function paintGrille(context: CanvasRenderingContext2D) {
  context.fillStyle = '#b9a47f';
  context.fillRect(0, 0, 64, 64);
  context.fillStyle = 'rgba(70,50,30,.35)';
  for (let at = 0; at < 64; at += 3) {
    context.fillRect(at, 0, 1, 64);
    context.fillRect(0, at, 64, 1);
  }
}

/** Grooves and the two bright fans that a lamp draws on vinyl. */
export function paintRecord(context: CanvasRenderingContext2D, random: () => number) {
  context.beginPath();
  context.arc(128, 128, 127, 0, Math.PI * 2);
  context.fillStyle = '#0c0c0c';
  context.fill();
  for (let radius = 26; radius < 126; radius += 2.1) {
    context.beginPath();
    context.arc(128, 128, radius, 0, Math.PI * 2);
    context.strokeStyle = `rgba(255,255,255,${0.03 + 0.09 * random()})`;
    context.stroke();
  }
  // Light peaks at 0.1 and 0.6, half a turn apart, so the fans face each other. Both ends are 0,
  // which hides the seam where the turn closes.
  const sheen = context.createConicGradient(0, 128, 128);
  for (const [at, light] of [
    [0, 0],
    [0.1, 0.14],
    [0.2, 0],
    [0.5, 0],
    [0.6, 0.14],
    [0.7, 0],
    [1, 0],
  ] as const)
    sheen.addColorStop(at, `rgba(255,255,255,${light})`);
  disc(context, sheen, 128, 128, 126);
}
