import { linearFade } from '@/core/three/paint';

interface Wording {
  colour: string;
  text: string;
  ink: string;
}

/** A brushed plate with engraved words, on a field of 256 x 60 whatever the canvas measures. */
export function paintWallLabel(
  context: CanvasRenderingContext2D,
  random: () => number,
  { colour, text, ink }: Wording,
) {
  context.scale(context.canvas.width / 256, context.canvas.height / 60);
  context.fillStyle = colour;
  context.fillRect(0, 0, 256, 60);
  context.fillStyle = linearFade(
    context,
    [0, 0, 256, 60],
    (
      [
        [0, 0.1],
        [0.3, 0],
        [0.45, 0.22],
        [0.6, 0],
        [1, 0.12],
      ] as const
    ).map(([at, light]) => [at, `rgba(255,255,255,${light})`] as const),
  );
  context.fillRect(0, 0, 256, 60);
  for (let line = 0; line < 260; line++) {
    context.fillStyle = random() > 0.5 ? 'rgba(255,255,255,.05)' : 'rgba(42,32,24,.05)';
    context.fillRect(256 * random() - 40, 60 * random(), 30 + 90 * random(), 0.3);
  }
  context.strokeStyle = 'rgba(42,32,24,.45)';
  context.lineWidth = 3;
  context.strokeRect(5.5, 5.5, 245, 49);
  context.font = 'bold 30px sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  // Light on the lower edge of each letter: cut in, not printed on.
  context.fillStyle = 'rgba(255,255,255,.45)';
  context.fillText(text, 128, 32.7, 222);
  context.fillStyle = ink;
  context.fillText(text, 128, 32, 222);
}
