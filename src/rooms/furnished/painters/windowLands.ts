/*
 * Paints the land for each window view into the scene that a Sight describes. The caller looks up
 * a view in LANDS and passes the Sight and the horizon; forest and rain share one painter. Woods
 * and garden build on the same hills and the same scatter of plants, the city puts two rows of
 * houses before a hill, and the sea is the one that uses the horizon it is given. Everything is
 * painted from far to near, in pixels of WINDOW_VIEW_SIZE.
 */
import type { DEN_VIEWS } from '@/core/den/styles';
import { blend, shade } from '@/core/three/colour';
import { disc, linearFade, radialFade } from '@/core/three/paint';

export type DenView = keyof typeof DEN_VIEWS;
export const WINDOW_VIEW_SIZE = { width: 1024, height: 420 } as const;
export const FLOWERS = ['#f2a3b8', '#ffe08a', '#f6f1e9', '#b9a2f2'] as const;

export interface Sight {
  context: CanvasRenderingContext2D;
  night: boolean;
  rainy: boolean;
  random: () => number;
  /** The colour of a thing by clear day, under rain or at night. */
  pick: (day: string, rainy: string, dark: string) => string;
  /** What distance does to colours: the sky at the horizon. */
  haze: string;
  /** Where sun or moon stands, and their path on water. */
  sunX: number;
}

const { width: WIDE, height: HIGH } = WINDOW_VIEW_SIZE;

/** One range of hills: mist lies at its foot, so the next one stands clear of it. */
function hill(
  { context, random, haze }: Sight,
  base: number,
  swing: number,
  period: number,
  colour: string,
  mist = 0.45,
) {
  const phase = 10 * random();
  context.fillStyle = linearFade(
    context,
    [0, base - swing * 1.3, 0, base + 70],
    [
      [0, shade(colour, 1.08)],
      [0.25, colour],
      [1, blend(colour, haze, mist)],
    ],
  );
  // The shape runs down to the bottom of the canvas, so a range hides whatever was painted below
  // its crest. Ranges therefore have to come from the farthest to the nearest.
  context.beginPath();
  context.moveTo(0, HIGH);
  for (let x = 0; x <= WIDE; x += 8)
    context.lineTo(
      x,
      base + swing * Math.sin(x / period + phase) + 0.35 * swing * Math.sin(x / (0.37 * period) + phase),
    );
  context.lineTo(WIDE, HIGH);
  context.fill();
}

/** Plants from far to near, so that none stands behind the ground it grows on. */
function plants({ random }: Sight, draw: (x: number, y: number, size: number, n: number) => void) {
  // Sorting by y puts the lowest, and so the nearest, last. The n that draw receives counts in
  // this order, not in the order of the random calls.
  const rows = Array.from({ length: 70 }, () => [WIDE * random(), 300 + 110 * random()] as const).sort(
    (a, b) => a[1] - b[1],
  );
  // Size grows with nearness: 14 at y = 300, and 32.2 to 40 at y = 410.
  for (const [n, [x, y]] of rows.entries())
    draw(x, y, 14 + 26 * ((y - 300) / 110) * (0.7 + 0.3 * random()), n);
}

/**
 * size is not the height: the tip of the third tier stands 2.21 times size above y, so a size of
 * 20 gives a tree of about 44.
 */
function fir({ context }: Sight, x: number, y: number, size: number, colour: string) {
  context.fillStyle = shade(colour, 0.45);
  context.fillRect(x - 1.5, y - size * 0.3, 3, size * 0.3);
  for (let tier = 0; tier < 3; tier++) {
    const half = size * (0.54 - 0.1 * tier);
    const [foot, tip] = [y - size * (0.2 + 0.5 * tier), y - size * (1.25 + 0.48 * tier)];
    for (const [side, tone] of [
      [-1, 1.2],
      [1, 0.8],
    ] as const) {
      context.fillStyle = shade(colour, tone);
      context.beginPath();
      context.moveTo(x, tip);
      context.quadraticCurveTo(x + side * half * 0.3, (tip + foot) / 2, x + side * half, foot);
      context.lineTo(x, foot + size * 0.07);
      context.fill();
    }
  }
}

function hills(sight: Sight) {
  const { pick } = sight;
  hill(sight, 215, 26, 160, pick('#a8b9a0', '#6c7a80', '#2b3550'));
  hill(sight, 255, 20, 110, pick('#7f9d6e', '#566868', '#22304a'));
  hill(sight, 305, 16, 80, pick('#5f8552', '#3f5450', '#1a2638'), 0.12);
}

function woods(sight: Sight) {
  const { context, night, rainy, random, pick } = sight;
  hills(sight);
  // Two edges of the wood on the far hills: through a window only what stands above the sill is seen.
  for (const [y, size, day, rainy, dark] of [
    [243, 12, '#7f9f82', '#64757a', '#24314a'],
    [276, 21, '#52795a', '#4c5f60', '#1b273a'],
  ] as const)
    for (let tree = 0; tree < 95; tree++) {
      // The width is cut into 95 slots of about 10.8, with one place somewhere in each, which
      // spreads the trees more evenly than free random places would.
      const x = (WIDE * (tree + random())) / 95;
      // Clearings: the sine leaves out about 31% of the row, in gaps some 93 wide that come back
      // after 295. Adding size moves the gaps of one row against those of the other.
      if (Math.sin(x / 47 + size) > 0.55) continue;
      // Inside this loop rainy is the wet colour and hides the flag of the same name.
      fir(sight, x, y + 14 * random(), size * (0.7 + 0.6 * random()), pick(day, rainy, dark));
    }
  // The veil goes over the hills and the far trees but before the plants, which stay clear in
  // front of it.
  if (rainy) {
    context.fillStyle = night ? 'rgba(60,70,86,.25)' : 'rgba(200,210,220,.25)';
    context.fillRect(0, 0, WIDE, HIGH);
  }
  plants(sight, (x, y, size) =>
    fir(sight, x, y, size, pick(random() > 0.5 ? '#2f5236' : '#3a6040', '#2c3a33', '#141e2a')),
  );
}

export const LANDS: Record<DenView, (sight: Sight, horizon: number) => void> = {
  forest: woods,
  rain: woods,
  garden(sight) {
    const { context, night, random } = sight;
    hills(sight);
    // An orchard in bloom behind the beds.
    for (let tree = 0; tree < 34; tree++) {
      const [x, y, size] = [(WIDE * (tree + random())) / 34, 268 + 22 * random(), 15 + 12 * random()];
      context.fillStyle = night ? '#151a28' : '#6b5138';
      context.fillRect(x - 1.4, y - size * 0.5, 2.8, size * 0.7);
      const crown = tree % 3 ? (tree % 2 ? '#5f8f4a' : '#6d9c52') : '#e9b4bf';
      for (const [dx, dy, part, tone] of [
        [0, -0.8, 0.5, 0.8],
        [-0.32, -0.95, 0.34, 1],
        [0.28, -1.05, 0.36, 1.08],
        [-0.04, -1.3, 0.32, 1.22],
      ] as const) {
        disc(context, shade(crown, tone * (night ? 0.035 : 1)), x + dx * size, y + dy * size, part * size);
      }
    }
    const path = linearFade(
      context,
      [0, 300, 0, HIGH],
      [
        [0, night ? '#3a3f55' : '#cdbf94'],
        [1, night ? '#4a4d62' : '#e2d0a8'],
      ],
    );
    context.fillStyle = path;
    // The path narrows from about 174 at the bottom to 20 at y = 300, which gives depth. It has to
    // be there before the plants, which may grow over its edges.
    context.beginPath();
    context.moveTo(460.8, HIGH);
    context.bezierCurveTo(540, 380, 480, 340, 532.48, 300);
    context.lineTo(552.96, 300);
    context.bezierCurveTo(540, 345, 640, 375, 634.88, HIGH);
    context.fill();
    plants(sight, (x, y, size, n) => {
      const green = night ? (random() > 0.5 ? '#1b2b33' : '#1f3236') : random() > 0.5 ? '#4c7a3e' : '#5f8f4a';
      for (const [dx, dy, part, tone] of [
        [0, 0, 0.55, 0.75],
        [-0.28, -0.12, 0.36, 0.95],
        [0.26, -0.16, 0.36, 1.05],
        [-0.05, -0.3, 0.34, 1.25],
      ] as const) {
        disc(context, shade(green, tone), x + size * dx, y + size * dy, size * part);
      }
      for (let flower = 0; flower < 6; flower++) {
        // A plant mixes two neighbouring colours, and the remainder wraps: n = 3 takes the fourth
        // and the first.
        const bloom = FLOWERS[(n + (flower % 2)) % 4] as string;
        disc(
          context,
          night ? shade(bloom, 0.22) : bloom,
          x + size * (random() - 0.5) * 0.9,
          y - 0.5 * size * random(),
          1.3 + size * 0.035,
        );
      }
    });
  },
  city(sight) {
    const { night } = sight;
    hill(sight, 250, 10, 140, night ? '#2a2c4a' : '#b98a7a');
    // The far row is taller, 140 to 240 against 95 to 210, so its roofs can show above the nearer
    // row painted next. It gets more mist and fewer lit windows.
    street(sight, night ? '#262a48' : '#a7a0ae', 140, 100, 0.25, 0.4);
    street(sight, night ? '#161a2e' : '#8b7f8c', 95, 115, 0.5, 0.12);
  },
  sea({ context, night, random, haze, sunX }, horizon) {
    // The haze at the horizon is gone after 0.18 of the depth, about 31 of the 170 pixels from y =
    // 250 to the bottom.
    const water = linearFade(
      context,
      [0, horizon, 0, HIGH],
      [
        [0, blend(night ? '#2b3b66' : '#5f9bb8', haze, 0.35)],
        [0.18, night ? '#2b3b66' : '#5f9bb8'],
        [1, night ? '#101830' : '#2f5f7a'],
      ],
    );
    context.fillStyle = water;
    context.fillRect(0, horizon, WIDE, HIGH - horizon);
    // A headland gives the eye something between the water and the sky.
    context.fillStyle = blend(night ? '#1a2440' : '#6d8a7c', haze, 0.3);
    context.beginPath();
    context.moveTo(0, horizon);
    context.bezierCurveTo(60, horizon - 42, 150, horizon - 46, 215, horizon - 20);
    context.bezierCurveTo(250, horizon - 8, 290, horizon - 6, 330, horizon);
    context.fill();
    // A lighthouse, so that there is somewhere to look; by night it is lit.
    context.fillStyle = night ? '#8b90a8' : '#f6efe2';
    // The tower's foot, 36 above the horizon, sits at the crest of the headland, so a change to
    // that curve has to move the tower too.
    context.beginPath();
    for (const [x, y] of [
      [140, horizon - 36],
      [143, horizon - 78],
      [151, horizon - 78],
      [154, horizon - 36],
    ] as const)
      context.lineTo(x, y);
    context.fill();
    context.fillStyle = night ? '#5a3040' : '#c9523f';
    context.fillRect(141.5, horizon - 58, 11, 8);
    context.fillRect(142, horizon - 89, 10, 4);
    context.fillStyle = night ? '#fff0b8' : '#6f8f9c';
    context.fillRect(143.5, horizon - 85, 7, 7);
    if (night) {
      context.fillStyle = radialFade(
        context,
        [147, horizon - 82],
        [1, 46],
        [
          [0, 'rgba(255,240,184,.7)'],
          [1, 'rgba(255,240,184,0)'],
        ],
      );
      // The square of 94 around the lamp just holds the glow of radius 46.
      context.fillRect(100, horizon - 130, 94, 94);
    }
    for (let line = 0; line < 90; line++) {
      // The power of 1.6 crowds the ripples towards the horizon: with the horizon at 250, a random
      // 0.5 becomes 0.33 and y is 309 instead of 338.
      const y = horizon + 3 + (HIGH - horizon) * random() ** 1.6;
      context.strokeStyle = night ? 'rgba(170,190,240,.1)' : 'rgba(235,248,255,.2)';
      context.lineWidth = 0.7 + ((y - horizon) / 170) * 1.6;
      const x = WIDE * random();
      context.beginPath();
      context.moveTo(x, y);
      context.quadraticCurveTo(x + 12, y - 2, x + 16 + 40 * random(), y);
      context.stroke();
    }
    context.strokeStyle = night ? 'rgba(240,240,255,.35)' : 'rgba(255,235,180,.45)';
    context.lineWidth = 2;
    for (let y = horizon + 4; y < HIGH; y += 6) {
      const away = y - horizon;
      // The start moves left by 0.3 for each pixel below the horizon while the length can grow by
      // 0.6, so the path widens about sunX. At 100 below, a strip starts 20 to 40 left of sunX and
      // is up to 80 long.
      const x = sunX - 10 - 0.3 * away + 20 * random();
      context.beginPath();
      context.moveTo(x, y);
      context.lineTo(x + (20 + 0.6 * away) * random(), y);
      context.stroke();
    }
    // Each shape lies lower than the one before and covers it but for a thin strip, 5 and then 4
    // high at the left edge.
    for (const [colour, lift] of [
      [night ? '#6b7488' : '#f4fbf8', 9],
      [night ? '#4a4d60' : '#c9b58a', 4],
      [night ? '#5a5b68' : '#e9d4a6', 0],
    ] as const) {
      context.fillStyle = colour;
      context.beginPath();
      context.moveTo(0, 352 - lift);
      context.quadraticCurveTo(307.2, 362 - lift, 563.2 + lift * 3, HIGH);
      context.lineTo(0, HIGH);
      context.fill();
    }
  },
};

/**
 * Houses stand on the bottom edge of the canvas, least to least + more high. lit is the chance
 * that a window has light, and mist is how far the walls fade into the haze, less so at night.
 */
function street(sight: Sight, colour: string, least: number, more: number, lit: number, mist: number) {
  const { context, night, random, haze } = sight;
  const wall = blend(colour, haze, mist * (night ? 0.6 : 1));
  for (let x = -10; x < WIDE; ) {
    const wide = 26 + 46 * random();
    const high = least + more * random();
    const top = HIGH - high;
    const tone = 0.88 + 0.28 * random();
    context.fillStyle = linearFade(
      context,
      [x, 0, x + wide, 0],
      [
        [0, shade(wall, tone * 1.18)],
        [0.8, shade(wall, tone * 0.85)],
        [1, shade(wall, tone * 0.65)],
      ],
    );
    context.fillRect(x, top, wide, high);
    context.fillStyle = shade(wall, tone * 1.4);
    context.fillRect(x, top, wide, 1.5);
    // Three roofs in ten get a mast with a red light. Half of the others get a box, about 35% of
    // the whole, and the rest stay bare.
    if (random() > 0.7) {
      context.fillStyle = wall;
      context.fillRect(x + wide / 2, top - 16, 1.6, 16);
      context.fillStyle = 'rgba(255,90,80,.9)';
      context.fillRect(x + wide / 2 - 0.6, top - 17.5, 2.8, 2.8);
    } else if (random() > 0.5) {
      context.fillStyle = shade(wall, 0.8);
      context.fillRect(x + wide * 0.25, top - 8, wide * 0.3, 8);
    }
    for (let wx = x + 4; wx < x + wide - 5; wx += 7)
      for (let wy = top + 8; wy < 410; wy += 11) {
        // The tint calls random again for lit windows alone, so another value of lit shifts the
        // numbers that later windows and houses get.
        const on = random() < lit;
        context.fillStyle = !on
          ? shade(wall, night ? 0.6 : 0.75)
          : random() > 0.3
            ? 'rgba(255,214,140,.85)'
            : 'rgba(170,215,255,.75)';
        context.fillRect(wx, wy, 3, 5);
      }
    x += wide + 2 + 6 * random();
  }
}
