/*
 * Paints the pictures behind a figure, each on a canvas that becomes a texture. paintBackdrop
 * makes one brush for the canvas, hands it to the painting with the wanted id, and darkens the
 * corners of the result. Within a painting the order of calls matters, since later strokes cover
 * earlier ones. groundLineOf tells whoever frames the picture where its ground lies.
 */
import { CanvasTexture, SRGBColorSpace } from 'three';
import { block, canvasOf, disc, line, polygon, radialFade } from '@/core/three/paint';
import type { BackdropId } from '../scenery';
import { type Brush, createBrush, ellipse, HEIGHT, WIDTH } from './brush';

/** Where the ground begins, as a share from the top. */
const USUAL_GROUND = 0.7;
/**
 * Only grounds that differ from the usual one. The library and campfire paintings hand the same
 * numbers to their floor, so a change here moves the painted ground and the answer of groundLineOf
 * together.
 */
const GROUNDS = { library: 0.74, campfire: 0.78 };
export const groundLineOf = (id: BackdropId): number =>
  id in GROUNDS ? GROUNDS[id as keyof typeof GROUNDS] : USUAL_GROUND;

const PAINTINGS: Record<Exclude<BackdropId, 'none'>, (brush: Brush) => void> = {
  studio({ gradient, glow, sparkles }) {
    gradient([
      [0, '#5a6185'],
      [0.6, '#3a3f5c'],
      [1, '#232638'],
    ]);
    glow(512, 322.56, 520, '255,255,255', 0.22);
    sparkles(14, ['170,190,255', '255,220,240'], 0.9, [40, 460.8], [30, 70], [0.05, 0.12]);
  },

  cozy({ gradient, floor, blurred, glow, sparkles }) {
    gradient(
      [
        [0, '#e8b98d'],
        [1, '#c9875c'],
      ],
      0,
      537.6,
    );
    floor('#8a573c', '#5b3626', USUAL_GROUND);
    blurred(4, (layer) => {
      const [x, y, width, height, frame] = [620, 110, 260, 280, 18];
      block(layer, '#34446e', x, y, width, height);
      layer.strokeStyle = '#f6e3cb';
      layer.lineWidth = frame;
      layer.strokeRect(x, y, width, height);
      // The bars cross in the middle of the window: 750 is 620 + 260 / 2, and 250 is 110 + 280 /
      // 2. Both are written out, so they have to change with the frame.
      line(layer, '#f6e3cb', frame, 750, y, 750, y + height);
      line(layer, '#f6e3cb', frame, x, 250, x + width, 250);
      block(layer, '#7a4a33', 80, 300, 300, 22);
      ['#f0c26a', '#86b07f', '#d57b66', '#7c8fc7', '#c79ad6'].forEach((colour, book) => {
        // Every second book is 12 shorter and starts 12 lower, so all end at 300, where the board
        // begins: 225 + 75 and 237 + 63.
        const lower = 12 * (book % 2);
        block(layer, colour, 105 + 52 * book, 225 + lower, 38, 75 - lower);
      });
      ellipse(layer, '#5f8a57', 930, 520, 70, 110);
    });
    glow(750, 160, 120, '255,248,215', 0.75);
    glow(220, 420, 300, '255,196,120', 0.35);
    sparkles(10, ['255,214,150'], 1, [60, 422.4], [18, 40], [0.15, 0.3]);
  },

  library({ gradient, floor, blurred, glow, sparkles, within, random }) {
    gradient(
      [
        [0, '#4e3324'],
        [1, '#2a1b12'],
      ],
      0,
      568.32,
    );
    floor('#3b261a', '#1f140d', GROUNDS.library);
    const covers = ['#9c4848', '#466b9c', '#6a9c48', '#d1ac58', '#7a5a9c', '#b8744a', '#e0d3b8'];
    blurred(3.5, (layer) => {
      for (let shelf = 0; shelf < 5; shelf++) {
        // Boards lie 115 apart and are 14 thick, which leaves 101 for books of at most 98: none
        // reaches the board above.
        const y = 120 + 115 * shelf;
        block(layer, '#26170f', 0, y, WIDTH, 14);
        // The loop's head has no step, because each book moves x on by its own width. It is
        // painted 3 narrower, which leaves a gap to the next.
        for (let x = 0; x < WIDTH; ) {
          const width = within([16, 36]);
          const height = within([60, 98]);
          block(layer, covers[Math.floor(random() * covers.length)] ?? '', x, y - height, width - 3, height);
          x += width;
        }
      }
    });
    glow(512, 291.84, 520, '255,205,140', 0.32);
    sparkles(12, ['255,200,120'], 1, [40, 460.8], [16, 36], [0.12, 0.28]);
  },

  sunset({ context, gradient, glow, blurred }) {
    gradient(
      [
        [0, '#6b74c9'],
        [0.32, '#e58fa8'],
        [0.58, '#ffc48a'],
        [0.75, '#ffe1a8'],
      ],
      0,
      576,
    );
    glow(512, 476.16, 260, '255,236,190', 0.95);
    disc(context, '#fff4d6', 512, 476.16, 54);
    blurred(6, (layer) => {
      for (const [x, y, size] of [
        [180, 180, 1],
        [760, 130, 1.3],
        [520, 240, 0.8],
      ] as const) {
        ellipse(layer, 'rgba(255,255,255,.55)', x, y, 110 * size, 26 * size);
        ellipse(layer, 'rgba(255,255,255,.55)', x + 50 * size, y - 14 * size, 70 * size, 26 * size);
      }
    });
    ellipse(context, '#7fae76', 225.28, 783.36, 520, 230);
    ellipse(context, '#5f9a63', 737.28, 829.44, 640, 280);
  },

  campfire({ context, gradient, floor, blurred, glow, sparkles, within }) {
    gradient([
      [0, '#0b1020'],
      [0.55, '#19223a'],
      [0.8, '#2b2420'],
    ]);
    for (let star = 0; star < 70; star++) {
      const alpha = within([0.25, 0.8]);
      const at = [within([0, WIDTH]), within([0, 307.2])] as const;
      disc(context, `rgba(255,255,255,${alpha})`, ...at, within([0.4, 1.7]));
    }
    blurred(2.5, (layer) => {
      for (let tree = 0; tree < 12; tree++) {
        // Neighbours stand at most 92 + 30 = 122 apart, but each is 140 wide at its foot, so the
        // row has no gap at the ground.
        const x = 92 * tree + within([0, 30]);
        polygon(layer, '#070b14', x, within([268.8, 384]), x + 70, 599.04, x - 70, 599.04);
      }
    });
    floor('#2a211b', '#120d0a', GROUNDS.campfire);
    glow(512, 729.6, 520, '255,140,60', 0.55);
    sparkles(18, ['255,170,80', '255,120,60'], 1, [345.6, 691.2], [6, 18], [0.25, 0.55]);
  },

  gameroom({ context, gradient, glow, sparkles }) {
    gradient([
      [0, '#2b1650'],
      [0.7, '#1a0d33'],
      [1, '#0e0720'],
    ]);
    const grid = 'rgba(170,120,255,.28)';
    // Lines that start 22 apart end 110 apart at the bottom edge, which makes the grid look like a
    // floor seen from above.
    for (let column = -12; column <= 12; column++)
      line(context, grid, 2, 512 + 22 * column, 460.8, 512 + 110 * column, HEIGHT);
    for (let row = 0; row < 9; row++) {
      // The square widens the gaps towards the viewer: the first rows lie at 460.8, 465.3 and
      // 478.8, the last at 748.8.
      const y = 460.8 + 4.5 * row ** 2;
      line(context, grid, 2, 0, y, WIDTH, y);
    }
    glow(220, 190, 230, '255,90,200', 0.42);
    glow(820, 230, 240, '80,200,255', 0.38);
    sparkles(16, ['255,110,210', '110,210,255', '180,140,255'], 1, [30, 422.4], [14, 40], [0.12, 0.3]);
  },

  night({ context, gradient, glow, blurred, within, random }) {
    gradient([
      [0, '#060a1c'],
      [0.55, '#14204a'],
      [1, '#2a3a72'],
    ]);
    glow(204.8, 268.8, 380, '110,90,200', 0.22);
    for (let star = 0; star < 160; star++) {
      // Drawn once for both calls below, so that the halo sits around its own star.
      const at = [within([0, WIDTH]), within([0, 599.04])] as const;
      const size = random() < 0.08 ? 1.8 : within([0.35, 1.25]);
      glow(...at, 4 * size, '255,250,235', within([0.15, 0.45]));
      disc(context, `rgba(255,252,240,${within([0.5, 1])})`, ...at, size);
    }
    const [x, y] = [757.76, 230.4];
    glow(x, y, 230, '255,244,210', 0.35);
    // The bright inner circle is off centre, up and to the left, which makes the disc look round.
    // The outer circle has to match the disc's centre and radius.
    const moon = context.createRadialGradient(x - 14, y - 14, 4, x, y, 46);
    moon.addColorStop(0, '#fffdf2');
    moon.addColorStop(0.7, '#f2ead0');
    moon.addColorStop(1, '#d9cfae');
    disc(context, moon, x, y, 46);
    for (const [right, down, radius] of [
      [-12, 8, 9],
      [14, -10, 6],
      [8, 18, 5],
    ] as const)
      disc(context, 'rgba(190,180,150,.35)', x + right, y + down, radius);
    blurred(3, (layer) => {
      ellipse(layer, '#0b1230', 307.2, 806.4, 620, 220);
      ellipse(layer, '#0b1230', 870.4, 844.8, 530, 230);
    });
  },
};

/** Darker towards the corners, so that the eye stays with the figure. */
function vignette({ context }: Brush) {
  // Nothing within 268.8 of the middle gets darker; from there the shade grows outwards.
  context.fillStyle = radialFade(
    context,
    [WIDTH / 2, HEIGHT / 2],
    [268.8, 737.28],
    [
      [0, 'rgba(0,0,0,0)'],
      [1, 'rgba(0,0,0,.42)'],
    ],
  );
  context.fillRect(0, 0, WIDTH, HEIGHT);
}

export function paintBackdrop(id: Exclude<BackdropId, 'none'>): CanvasTexture {
  const canvas = canvasOf(WIDTH, HEIGHT, (context) => {
    const brush = createBrush(context);
    PAINTINGS[id](brush);
    vignette(brush);
  });
  const texture = new CanvasTexture(canvas);
  // The canvas holds sRGB colours. Without this three.js would take them for linear light, and the
  // backdrop would come out too pale.
  texture.colorSpace = SRGBColorSpace;
  return texture;
}
