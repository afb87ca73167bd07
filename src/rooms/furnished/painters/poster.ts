/*
 * Paints an evening poster from back to front: sky, stars, sun, two ranges, lake and firs. Later
 * layers hide parts of earlier ones, so the order of the calls is the depth of the picture. The
 * scale set at the start stays on the context, and a second call on the same context would
 * multiply it.
 */
import { disc, linearFade, radialFade } from '@/core/three/paint';
/** Evening over the mountains, on a field of 128 x 190 whatever the canvas measures. */
export function paintPoster(context: CanvasRenderingContext2D, random: () => number, colour: string) {
  context.scale(context.canvas.width / 128, context.canvas.height / 190);
  context.fillStyle = linearFade(
    context,
    [0, 0, 0, 190],
    [
      [0, '#1b1230'],
      [0.6, colour],
      [1, '#f2c14e'],
    ],
  );
  context.fillRect(0, 0, 128, 190);
  context.fillStyle = '#ffffff';
  for (let star = 0; star < 14; star++) {
    context.beginPath();
    context.arc(128 * random(), 60 * random(), 0.5 + 0.6 * random(), 0, Math.PI * 2);
    context.fill();
  }
  // The glow begins at radius 26, under the edge of the disc of radius 28, so no gap shows between
  // them. It ends at 58, which the rectangle from y = 40 to 160 encloses.
  context.fillStyle = radialFade(
    context,
    [64, 100],
    [26, 58],
    [
      [0, 'rgba(255,243,196,.5)'],
      [1, 'rgba(255,243,196,0)'],
    ],
  );
  context.fillRect(0, 40, 128, 120);
  disc(context, '#fff3c4', 64, 100, 28);
  // The first lineTo after beginPath acts as a moveTo, and fill closes the outline, so a list of
  // points needn't repeat its start.
  const range = (points: number[][], fill: string) => {
    context.fillStyle = fill;
    context.beginPath();
    for (const [x, y] of points) context.lineTo(x as number, y as number);
    context.fill();
  };
  range(
    [
      [0, 190],
      [0, 118],
      [18, 108],
      [40, 124],
      [74, 104],
      [100, 122],
      [128, 106],
      [128, 190],
    ],
    'rgba(70,32,66,.55)',
  );
  range(
    [
      [0, 190],
      [0, 130],
      [34, 100],
      [62, 135],
      [92, 95],
      [128, 140],
      [128, 190],
    ],
    '#1b1230',
  );
  // Moonlit sides, a lake and firs give the outline something to stand in.
  range(
    [
      [34, 100],
      [48, 118],
      [40, 122],
      [44, 132],
      [33, 126],
    ],
    'rgba(255,214,160,.32)',
  );
  range(
    [
      [92, 95],
      [110, 118],
      [100, 122],
      [106, 134],
      [91, 124],
    ],
    'rgba(255,214,160,.32)',
  );
  // The lake keeps the sun in narrow strips.
  const lake = linearFade(
    context,
    [0, 150, 0, 176],
    [
      [0, '#5a2a48'],
      [1, colour],
    ],
  );
  context.fillStyle = lake;
  context.fillRect(0, 152, 128, 38);
  context.fillStyle = 'rgba(255,226,160,.8)';
  for (const [y, wide] of [
    [154, 40],
    [158, 30],
    [162, 35],
    [167, 22],
    [172, 14],
  ] as const)
    context.fillRect(64 - wide / 2 + ((y * 7) % 5) - 2, y, wide, 1.6);
  for (let fir = 0; fir < 16; fir++) {
    const x = fir * 8.6 + 3 * random();
    // Firs grow taller towards the sides and leave the middle open: 7 to 13 units at x = 64, but
    // 33 to 39 at x = 0.
    const tall = (Math.abs(x - 64) / 64) * 26 + 7 + 6 * random();
    for (let tier = 0; tier < 3; tier++) {
      const wide = (tall * (0.34 - 0.07 * tier)) / 1.4;
      const foot = 190 - tall * 0.26 * tier;
      range(
        [
          [x - wide, foot],
          [x, foot - tall * 0.52],
          [x + wide, foot],
        ],
        '#0f0a1e',
      );
    }
  }
}
