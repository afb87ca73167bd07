/*
 * Draws a clock face from the background outwards in layers: graded ground, two rings, minute
 * marks, numerals, and a small window with stars. The origin is moved to the centre first, so
 * positions are offsets from the middle and angles run clockwise from twelve. The hands are not
 * part of this picture.
 */
import { radialFade } from '@/core/three/paint';

const NUMERALS = ['XII', 'I', 'II', 'III', 'IIII', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI'];
const FULL_TURN = Math.PI * 2;

/** The face of a grandfather clock, drawn on a field of 256 x 256 whatever the canvas measures. */
export function paintClockDial(context: CanvasRenderingContext2D) {
  context.scale(context.canvas.width / 256, context.canvas.height / 256);
  context.translate(128, 128);
  context.fillStyle = radialFade(
    context,
    [0, 0],
    [20, 128],
    [
      [0, '#f8ebcb'],
      [0.75, '#f2e9d2'],
      [1, '#d9c8a2'],
    ],
  );
  context.fillRect(-128, -128, 256, 256);
  context.strokeStyle = context.fillStyle = '#2a2018';
  for (const [radius, width] of [
    [118, 3],
    [90, 1.5],
  ] as const) {
    context.lineWidth = width;
    context.beginPath();
    context.arc(0, 0, radius, 0, FULL_TURN);
    context.stroke();
  }
  for (let tick = 0; tick < 60; tick++) {
    const angle = (tick / 60) * FULL_TURN;
    // With y pointing down, sine and negative cosine put tick 0 at the top and tick 15 at the
    // right.
    const [x, y] = [Math.sin(angle), -Math.cos(angle)];
    // Every fifth mark starts further in and is thicker; they all end at 117, under the edge of
    // the outer ring's stroke.
    const from = tick % 5 ? 112 : 108;
    context.lineWidth = tick % 5 ? 1 : 2;
    context.beginPath();
    context.moveTo(x * from, y * from);
    context.lineTo(x * 117, y * 117);
    context.stroke();
  }
  context.font = '700 24px Georgia, serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  for (const [hour, numeral] of NUMERALS.entries()) {
    // Without the save and restore the rotations would add up. Hour 3 turns a quarter, so III
    // stands at the right with its foot towards the centre.
    context.save();
    context.rotate((hour / 12) * FULL_TURN);
    context.fillText(numeral, 0, -101);
    context.restore();
  }
  // The night window over the middle.
  context.beginPath();
  // Going from PI to 0 clockwise passes over the top, and closing the path adds the flat sill at y
  // = -34.
  context.arc(0, -34, 26, Math.PI, 0);
  context.closePath();
  context.fillStyle = '#16243f';
  context.fill();
  context.strokeStyle = '#b8893f';
  context.lineWidth = 2;
  context.stroke();
  context.fillStyle = '#ffe9a0';
  for (const [x, y, radius] of [
    [-12, -42, 1.6],
    [13, -41, 1.8],
    [1, -52, 1.4],
  ] as const) {
    context.beginPath();
    context.arc(x, y, radius, 0, FULL_TURN);
    context.fill();
  }
}
