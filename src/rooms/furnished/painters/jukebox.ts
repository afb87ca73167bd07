/*
 * Holds three independent pictures for a jukebox: the record rack, the rising bubbles and the name
 * sign. Each uses fixed coordinates and sets no scale, so the context must already be fitted to
 * the field it expects. No random source is involved, so a repaint gives the same picture.
 */
import { disc, linearFade } from '@/core/three/paint';
/** The lit cabinet behind the glass, on a 256 x 256 field: records standing in their rack. */
export function paintRack(context: CanvasRenderingContext2D) {
  context.fillStyle = linearFade(
    context,
    [0, 0, 0, 256],
    [
      [0, '#7a4418'],
      [0.45, '#e59a38'],
      [1, '#5a2e12'],
    ],
  );
  context.fillRect(0, 0, 256, 256);
  // Pleated cloth behind the rack catches the bulb above.
  for (let x = 0; x < 256; x += 8) {
    // The sine of x in radians varies the folds unevenly, with opacity between 0.02 and 0.18.
    context.fillStyle = `rgba(60,20,0,${0.1 + 0.08 * Math.sin(x)})`;
    context.fillRect(x, 0, 3, 256);
  }
  const labels = ['#c9362b', '#e8b64e', '#3a74c8'];
  for (let n = 0; n < 9; n++) {
    const x = 30 + 24 * n;
    // Tall narrow ellipses, painted from rim to hole, show a record almost edge-on.
    for (const [a, b, colour] of [
      [11, 52, '#120e0c'],
      [9, 47, '#2a221d'],
      [4.5, 21, labels[n % 3] as string],
      [1.2, 5, '#f3e6cc'],
    ] as const) {
      context.fillStyle = colour;
      context.beginPath();
      context.ellipse(x, 90, a, b, 0, 0, 7);
      context.fill();
    }
  }
  context.fillStyle = '#3a1c0a';
  // Painted after the records, this shelf hides their lowest part: they reach 90 + 52 = 142 and it
  // starts at 138.
  context.fillRect(0, 138, 256, 5);
  context.fillStyle = 'rgba(20,8,2,.55)';
  context.fillRect(0, 190, 256, 66);
}

/** Bubbles on a 32 x 128 field that repeats upwards; grey, since the neon colours them. */
export function paintBubbles(context: CanvasRenderingContext2D) {
  const spread = (n: number) => Math.abs((43758.5453 * Math.sin(91.7 * n)) % 1);
  context.fillStyle = '#7a7a7a';
  context.fillRect(0, 0, 32, 128);
  // Copies 128 above and below close the vertical seam. Sideways none are needed, as x stays
  // within 6 to 26 and the radius is at most 5.
  for (let n = 0; n < 18; n++)
    for (const copy of [-128, 0, 128]) {
      const [x, y, size] = [6 + 20 * spread(n), 128 * spread(n + 40) + copy, 2 + 3 * spread(n + 7)];
      disc(context, `rgba(255,255,255,${0.5 + 0.5 * spread(n + 3)})`, x, y, size);
      disc(context, 'rgba(90,90,90,.5)', x + size * 0.2, y + size * 0.25, size * 0.55);
    }
}

/**
 * A gold-edged sign on a 256 x 56 field; its border is centred 4 in from the edge and so covers 3
 * to 5.
 */
export function paintNameplate(context: CanvasRenderingContext2D) {
  context.fillStyle = '#16100c';
  context.fillRect(0, 0, 256, 56);
  context.strokeStyle = context.fillStyle = '#e8b64e';
  context.lineWidth = 2;
  context.strokeRect(4, 4, 248, 48);
  context.font = 'italic 800 36px Georgia, serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.fillText('Jukebox', 128, 29);
}
