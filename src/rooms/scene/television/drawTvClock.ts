/*
 * Paints the idle clock picture, background first and then three centred lines, over the whole
 * canvas, so the previous minute needs no clearing.
 */
import { radialFade } from '@/core/three/paint';

/** What a television shows on 1024 x 576 pixels while nobody uses it. */
export function drawTvClock(context: CanvasRenderingContext2D, time: string): void {
  const night = radialFade(
    context,
    [400, 260],
    [30, 650],
    [
      [0, '#1b293e'],
      [1, '#080e17'],
    ],
  );
  context.fillStyle = night;
  context.fillRect(0, 0, 1024, 576);
  context.textAlign = 'center';
  const write = (text: string, colour: string, weight: number, size: number, y: number) => {
    context.fillStyle = colour;
    context.font = `${weight} ${size}px system-ui, sans-serif`;
    // The last argument squeezes a longer line into 930 pixels, which leaves 47 free on either
    // side of the middle at 512.
    context.fillText(text, 512, y, 930);
  };
  write(time, '#d9dfeb', 300, 112, 255);
  write('No one is sharing their screen', '#d9dfeb', 600, 27, 342);
  write('Share a screen or play something on the room TV.', '#98a3b5', 400, 23, 386);
}
