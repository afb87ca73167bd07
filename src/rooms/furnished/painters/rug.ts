/*
 * Paints a rug of either shape in layers: base colour, pattern, then a weave or shag over the
 * whole body, so that the pattern looks woven in too. paintRug picks the painter for the shape,
 * and both painters finish with paintRugWeave. The rectangular one keeps 50 pixels free at its
 * left and right for a fringe; the round one fills its square and is cut to a circle at the end.
 * Pattern sizes are mostly fixed pixels, so a smaller canvas shows less of a pattern, not a
 * smaller one.
 */
import type { RUG_PATTERNS } from '@/core/den/itemOptions';
import { mixHex } from '@/core/three/colour';
import { disc } from '@/core/three/paint';

type Context = CanvasRenderingContext2D;
export type RugPattern = keyof typeof RUG_PATTERNS;

/**
 * w and h reach from the centre to a corner, so the shape is twice as wide and high. Callers
 * stroke or fill the path themselves.
 */
const diamondPath = (context: Context, x: number, y: number, w: number, h: number) => {
  context.beginPath();
  context.moveTo(x, y - h);
  context.lineTo(x + w, y);
  context.lineTo(x, y + h);
  context.lineTo(x - w, y);
  context.closePath();
};

const diamond = (context: Context, x: number, y: number, w: number, h: number, colour: string) => {
  diamondPath(context, x, y, w, h);
  context.fillStyle = colour;
  context.fill();
};

/**
 * A stroke lies half on each side of its line, so inset marks the middle of the band: inset 27
 * with width 54 covers the outer 54 pixels of the body.
 */
const insetStrokeRect = (context: Context, body: number[], inset: number, width: number, colour: string) => {
  const [x, y, w, h] = body as [number, number, number, number];
  context.strokeStyle = colour;
  context.lineWidth = width;
  context.strokeRect(x + inset, y + inset, w - 2 * inset, h - 2 * inset);
};

function paintRugWeave(
  context: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  random: () => number,
  shag: boolean,
) {
  // The clip holds until the restore and keeps tufts that start near an edge from spilling over
  // the fringe.
  context.save();
  context.beginPath();
  context.rect(x, y, w, h);
  context.clip();
  if (shag) {
    context.lineWidth = 1.4;
    // One tuft for 14 square pixels: a body of 700 x 400 takes 20,000 strokes.
    for (let tuft = 0; tuft < (w * h) / 14; tuft++) {
      const [px, py, turn, long] = [x + random() * w, y + random() * h, random() * Math.PI, 3 + 5 * random()];
      context.strokeStyle = random() > 0.5 ? 'rgba(255,255,255,.16)' : 'rgba(0,0,0,.2)';
      context.beginPath();
      context.moveTo(px, py);
      context.lineTo(px + long * Math.cos(turn), py + long * Math.sin(turn));
      context.stroke();
    }
  } else {
    context.fillStyle = 'rgba(0,0,0,.06)';
    for (let at = y; at < y + h; at += 3) context.fillRect(x, at, w, 1);
    context.fillStyle = 'rgba(255,255,255,.04)';
    for (let at = x; at < x + w; at += 3) context.fillRect(at, y, 1, h);
    for (let speck = 0; speck < (w * h) / 160; speck++) {
      context.fillStyle = random() > 0.5 ? 'rgba(255,255,255,.07)' : 'rgba(0,0,0,.07)';
      context.fillRect(x + random() * w, y + random() * h, 2, 2);
    }
  }
  context.restore();
}

function paintRectRug(
  context: Context,
  W: number,
  H: number,
  pattern: RugPattern,
  base: string,
  accent: string,
  random: () => number,
) {
  const body = [50, 0, W - 100, H];
  context.clearRect(0, 0, W, H);
  // Threads go down before the body and start 2 pixels inside it, so that the base colour hides
  // their roots. At 46 to 52 long they end 0 to 6 pixels from the canvas edge, within the free
  // margin.
  if (pattern !== 'shag')
    for (const side of [-1, 1])
      for (let y = 4; y < H - 2; y += 6) {
        const from = side < 0 ? 52 : W - 52;
        const long = 46 + 6 * random();
        context.strokeStyle = mixHex(accent, '#ffffff', 0.25 + 0.2 * random());
        context.lineWidth = 3;
        context.beginPath();
        context.moveTo(from, y);
        context.quadraticCurveTo(
          from + side * 0.6 * long,
          y + (random() - 0.5) * 8,
          from + side * long,
          y + (random() - 0.5) * 10,
        );
        context.stroke();
      }
  context.fillStyle = base;
  context.fillRect(50, 0, W - 100, H);
  const [cx, cy] = [W / 2, H / 2];
  if (pattern === 'classic') {
    insetStrokeRect(context, body, 27, 54, accent);
    insetStrokeRect(context, body, 70, 5, accent);
    insetStrokeRect(context, body, 84, 2, mixHex(base, accent, 0.6));
    const small = mixHex(base, accent, 0.55);
    for (let x = 180; x < W - 170; x += 46)
      for (const y of [108, H - 108]) diamond(context, x, y, 9, 12, small);
    for (let y = 150; y < H - 140; y += 46)
      for (const x of [158, W - 158]) diamond(context, x, y, 9, 12, small);
    // From here on, smaller shapes lie on larger ones: 250 in accent under 220 in base leaves a
    // band of accent. In another order the large ones would bury the small.
    diamond(context, cx, cy, 250, 150, accent);
    diamond(context, cx, cy, 220, 128, base);
    diamondPath(context, cx, cy, 190, 110);
    context.strokeStyle = accent;
    context.lineWidth = 4;
    context.stroke();
    diamond(context, cx, cy, 140, 82, mixHex(base, accent, 0.5));
    diamond(context, cx, cy, 100, 58, accent);
    for (let k = 0; k < 8; k++) {
      const a = (k * Math.PI) / 4;
      context.fillStyle = base;
      context.beginPath();
      context.ellipse(cx + 30 * Math.cos(a), cy + 22 * Math.sin(a), 16, 9, a, 0, Math.PI * 2);
      context.fill();
    }
    disc(context, accent, cx, cy, 11);
    for (const x of [220, W - 220])
      for (const y of [170, H - 170]) diamond(context, x, y, 40, 40, mixHex(base, accent, 0.3));
  } else if (pattern === 'stripes') {
    const widths = [40, 14, 22, 14, 40, 8, 40, 14, 22, 14];
    // Just the start of a stripe is tested. The widest is 40, so one that starts right before W -
    // 90 still ends before the body's edge at W - 50. The end bands painted afterwards cover such
    // an overrun.
    for (let x = 90, n = 0; x < W - 90; n++) {
      const wide = widths[n % 10] as number;
      context.fillStyle = n % 2 ? mixHex(base, accent, 0.25) : accent;
      context.fillRect(x, 0, wide, H);
      x += wide + 26;
    }
    context.fillStyle = accent;
    for (const x of [50, W - 78]) context.fillRect(x, 0, 28, H);
  } else if (pattern === 'geometric') {
    context.save();
    context.beginPath();
    context.rect(50, 0, W - 100, H);
    context.clip();
    // Even rows start at x = 0 and odd ones at -50, which staggers the diamonds by half a step.
    // Both axes begin outside the body, so the clip is what cuts them at its edge.
    for (let k = 0; -50 + 100 * k < H + 100; k++)
      for (let x = -50 + (k % 2 ? 0 : 50); x < W + 100; x += 100) {
        diamondPath(context, x, -50 + 100 * k, 42, 42);
        context.strokeStyle = accent;
        context.lineWidth = 5;
        context.stroke();
        diamond(context, x, -50 + 100 * k, 10, 10, mixHex(base, accent, 0.45));
      }
    context.restore();
    insetStrokeRect(context, body, 12, 22, accent);
  } else {
    // Shag, and any pattern without a branch of its own, gets a darker rim: the line of 16 runs 8
    // inside the body, so its outer side meets the edge.
    context.strokeStyle = mixHex(base, '#000000', 0.18);
    context.lineWidth = 16;
    context.strokeRect(58, 8, W - 116, H - 16);
  }
  paintRugWeave(context, 50, 0, W - 100, H, random, pattern === 'shag');
}

function paintRoundRug(
  context: Context,
  size: number,
  pattern: RugPattern,
  base: string,
  accent: string,
  random: () => number,
) {
  const R = size / 2;
  context.clearRect(0, 0, size, size);
  context.fillStyle = base;
  context.fillRect(0, 0, size, size);
  const ring = (radius: number, width: number, colour: string) => {
    context.strokeStyle = colour;
    context.lineWidth = width;
    context.beginPath();
    context.arc(R, R, radius, 0, Math.PI * 2);
    context.stroke();
  };
  if (pattern === 'classic') {
    ring(R - 24, 48, accent);
    ring(R - 70, 6, accent);
    ring(R - 88, 3, mixHex(base, accent, 0.6));
    for (let k = 0; k < 28; k++) {
      const a = (k * Math.PI * 2) / 28;
      diamond(
        context,
        R + (R - 118) * Math.cos(a),
        R + (R - 118) * Math.sin(a),
        9,
        13,
        mixHex(base, accent, 0.55),
      );
    }
    for (let k = 0; k < 12; k++) {
      const a = (k * Math.PI) / 6;
      context.fillStyle = k % 2 ? accent : mixHex(base, accent, 0.4);
      context.beginPath();
      context.ellipse(R + 120 * Math.cos(a), R + 120 * Math.sin(a), 70, 24, a, 0, Math.PI * 2);
      context.fill();
    }
    ring(78, 10, accent);
    disc(context, accent, R, R, 36);
  } else if (pattern === 'stripes') {
    // The radius shrinks by 38 while it stays above 20: R = 512 gives 13 rings, from 492 down to
    // 36. Width repeats after three rings and colour after two, so the whole order repeats after
    // six.
    for (let k = 0; R - 20 - 38 * k > 20; k++)
      ring(R - 20 - 38 * k, k % 3 ? 10 : 22, k % 2 ? mixHex(base, accent, 0.3) : accent);
  } else if (pattern === 'geometric') {
    context.strokeStyle = accent;
    context.lineWidth = 5;
    for (let k = 0; k < 16; k++) {
      context.beginPath();
      context.moveTo(R, R);
      context.lineTo(R + R * Math.cos((k * Math.PI) / 8), R + R * Math.sin((k * Math.PI) / 8));
      context.stroke();
    }
    // These radii are fixed and don't follow R; what lies beyond the canvas doesn't show.
    for (const radius of [90, 170, 250, 330, 410]) ring(radius, 4, accent);
    ring(R - 16, 26, accent);
  } else ring(R - 8, 18, mixHex(base, '#000000', 0.18));
  paintRugWeave(context, 0, 0, size, size, random, pattern === 'shag');
  // Cut out at the end: a round clip would slow down each of the weave's thousands of strokes.
  context.globalCompositeOperation = 'destination-in';
  // In this mode the disc's colour doesn't matter, just its alpha, so base has to be opaque.
  // Without the return to source-over, later painting on this context would erase what lies
  // outside it.
  disc(context, base, R, R, R - 1);
  context.globalCompositeOperation = 'source-over';
}

/**
 * A round rug takes width as its diameter and ignores height.
 */
export function paintRug(
  context: Context,
  shape: 'rect' | 'round',
  width: number,
  height: number,
  pattern: RugPattern,
  base: string,
  accent: string,
  random: () => number,
) {
  if (shape === 'rect') paintRectRug(context, width, height, pattern, base, accent, random);
  else paintRoundRug(context, width, pattern, base, accent, random);
}
