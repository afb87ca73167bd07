/*
 * Paints the card from back to front, so the order of the fills matters. The label strip uses the
 * canvas's own coordinates; after it the origin moves to the corner of the picture panel, and a
 * clip to the panel's rounded outline holds for the rest. The sky, stripes and star are therefore
 * placed relative to that panel.
 */
import { linearFade } from '@/core/three/paint';
/** Where the owner's own picture goes. */
export const CARD_FACE = { x: 33, y: 110, w: 224, h: 324 } as const;

/** A graded card on a 290 x 465 canvas: label strip above, gold star on a night sky below. */
export function paintCard(context: CanvasRenderingContext2D, colour: string, label: string) {
  context.fillStyle = '#e9e9e6';
  context.fillRect(0, 0, 290, 465);
  context.fillStyle = colour;
  context.fillRect(6, 6, 278, 76);
  context.fillStyle = '#f7f7f4';
  context.fillRect(15, 15, 260, 58);
  context.fillStyle = '#1b1b1b';
  context.font = 'bold 30px sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.fillText(label, 145, 46, 246);

  context.translate(19, 96);
  context.beginPath();
  context.roundRect(0, 0, 252, 352, 12);
  context.fillStyle = colour;
  context.fill();
  context.clip();
  const sky = linearFade(
    context,
    [0, 0, 252, 352],
    [
      [0, '#1b2350'],
      [0.5, '#3a2c74'],
      [1, '#14324f'],
    ],
  );
  context.fillStyle = sky;
  // On the canvas this rectangle starts at 19 + 14 = 33 and 96 + 14 = 110, matching CARD_FACE;
  // change the two together.
  context.fillRect(14, 14, 224, 324);
  context.strokeStyle = 'rgba(255,255,255,.18)';
  context.lineWidth = 2;
  // Each stripe climbs 352 to the right, so starting at -352 brings stripes to the upper left
  // corner too.
  for (let x = -352; x < 252; x += 18) {
    context.beginPath();
    context.moveTo(x, 352);
    context.lineTo(x + 352, 0);
    context.stroke();
  }
  context.beginPath();
  for (let point = 0; point < 10; point++) {
    // Even points lie on the outer radius and odd ones on the inner, 36 degrees apart; point 0 is
    // straight up, at (126, 122).
    const radius = point % 2 ? 22 : 54;
    const angle = (point * Math.PI) / 5;
    context.lineTo(126 + radius * Math.sin(angle), 176 - radius * Math.cos(angle));
  }
  context.closePath();
  context.fillStyle = '#ffd56b';
  context.fill();
}
