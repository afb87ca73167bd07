import { linearFade } from '@/core/three/paint';
/** What a mirror shows while it may not draw the room again: a bright window far off, warm floor, two streaks. */
export function paintMirror(context: CanvasRenderingContext2D) {
  const { width, height } = context.canvas;
  const fill = (colour: string | CanvasGradient, x: number, y: number, wide: number, tall: number) => {
    context.fillStyle = colour;
    context.fillRect(x * width, y * height, wide * width, tall * height);
  };
  const air = linearFade(
    context,
    [0, 0, 0, height],
    [
      [0, '#6f8b93'],
      [0.6, '#8fb0ba'],
      [0.66, '#a9b3a8'],
      [0.8, '#9a8468'],
      [1, '#7d6144'],
    ],
  );
  fill(air, 0, 0, 1, 1);
  // Out of focus, so that it fits every room.
  context.filter = `blur(${Math.round(width / 80)}px)`;
  fill('#d5ddd4', -0.05, 0.575, 1.1, 0.018);
  fill('#c4cbbd', -0.05, 0.59, 1.1, 0.1);
  fill('#f4f8f4', 0.33, 0.27, 0.4, 0.25);
  fill('#a9c9a9', 0.33, 0.45, 0.4, 0.07);
  for (const x of [0.33, 0.515, 0.705]) fill('#8fa3a0', x, 0.27, 0.025, 0.25);
  for (const y of [0.265, 0.385, 0.515]) fill('#8fa3a0', 0.33, y, 0.4, 0.013);
  for (const x of [0.22, 0.74]) fill('#b99a7a', x, 0.24, 0.1, 0.35);
  fill('rgba(255,226,170,.4)', 0.34, 0.74, 0.38, 0.07);
  context.filter = 'none';
  context.rotate(-0.62);
  for (const [at, wide, light] of [
    [0.08, 0.17, 0.13],
    [0.33, 0.045, 0.2],
  ] as const) {
    context.fillStyle = `rgba(255,255,255,${light})`;
    context.fillRect(-height, height * at, height * 3, height * wide);
  }
}
