/*
 * Paints the small square masks that give particles their shapes. Each shape is a function that
 * draws on a 2D context, some of them made by helpers from a few numbers. The mask function lays a
 * black ground, sets white for fill and stroke, and lets the chosen shape draw over it.
 */
import { CanvasTexture } from 'three';
import { canvasOf, disc, type Paint, radialFade } from '@/core/three/paint';

const SIZE = 64;
const MIDDLE = SIZE / 2;
const { PI } = Math;

const white = (opacity: number) => `rgba(255, 255, 255, ${opacity})`;

/**
 * Fades from the middle to nothing at 30 pixels, just inside the edge at 32, with half the light
 * left at 0.4 of the way.
 */
const glow =
  (opacity: number): Paint =>
  (context) => {
    context.fillStyle = radialFade(
      context,
      [MIDDLE, MIDDLE],
      [0, 30],
      [
        [0, white(opacity)],
        [0.4, white(opacity / 2)],
        [1, white(0)],
      ],
    );
    context.fillRect(0, 0, SIZE, SIZE);
  };

const star =
  (points: number, outer: number, inner: number, light: number): Paint =>
  (context) => {
    // The glow leaves its gradient as the fill style, hence the return to white before the star is
    // filled.
    glow(light)(context);
    context.beginPath();
    // Outer and inner corners take turns, starting at the top. Five points make ten corners, 36
    // degrees apart.
    for (let i = 0; i < 2 * points; i++) {
      const angle = (i * PI) / points - PI / 2;
      const radius = i % 2 ? inner : outer;
      context.lineTo(MIDDLE + radius * Math.cos(angle), MIDDLE + radius * Math.sin(angle));
    }
    context.fillStyle = 'white';
    context.fill();
  };

const glyph =
  (sign: string, size: number): Paint =>
  (context) => {
    context.font = `bold ${size}px system-ui, sans-serif`;
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    // Three pixels below the middle of the canvas, which is at 32.
    context.fillText(sign, MIDDLE, 35);
  };

/**
 * Sets no colour of its own and relies on the white fill set beforehand.
 */
const oval =
  (y: number, width: number, height: number, turn = 0): Paint =>
  (context) => {
    context.beginPath();
    context.ellipse(MIDDLE, y, width, height, turn, 0, 2 * PI);
    context.fill();
  };

const snow: Paint = (context) => {
  context.lineWidth = 5;
  context.lineCap = 'round';
  // Three lines through the middle, 60 degrees apart, make six arms of 24 pixels.
  for (const angle of [0, PI / 3, (2 * PI) / 3]) {
    const [x, y] = [24 * Math.cos(angle), 24 * Math.sin(angle)];
    context.beginPath();
    context.moveTo(MIDDLE - x, MIDDLE - y);
    context.lineTo(MIDDLE + x, MIDDLE + y);
    context.stroke();
  }
};

const bubble: Paint = (context) => {
  context.lineWidth = 5;
  context.beginPath();
  context.arc(MIDDLE, MIDDLE, 22, 0, 2 * PI);
  context.stroke();
  disc(context, 'white', 24, 24, 5);
};

/**
 * Overlapping soft discs; each fades out at its own radius, so no hard outline shows.
 */
const cloud: Paint = (context) => {
  for (const [x, y, radius] of [
    [20, 38, 15],
    [34, 30, 18],
    [47, 38, 13],
    [32, 42, 14],
  ] as const) {
    const fade = radialFade(
      context,
      [x, y],
      [0, radius],
      [
        [0, white(0.95)],
        [1, white(0)],
      ],
    );
    disc(context, fade, x, y, radius);
  }
};

const SPRITES = {
  sparkle: star(4, 28, 6, 0.5),
  heart: glyph('♥', 52),
  note: glyph('♪', 50),
  firefly: glow(1),
  dust: glow(1),
  rain: oval(36, 7, 20),
  leaf: oval(MIDDLE, 12, 24, 0.6),
  petal: oval(MIDDLE, 12, 24, 0.6),
  snow,
  star: star(5, 26, 11, 0.35),
  bubble,
  cloud,
} satisfies Record<string, Paint>;

/**
 * Follows from the table's keys, so a new entry there is a valid kind at once.
 */
export type SpriteKind = keyof typeof SPRITES;

/**
 * A mask: white shows the particle's colour, black nothing. A picture with clear edges would show a dark rim there,
 * because the browser forgets the colour of clear pixels.
 */
export const spriteMask = (kind: SpriteKind): CanvasTexture =>
  new CanvasTexture(
    canvasOf(SIZE, SIZE, (context) => {
      // The ground has to be painted first, as it would cover the shape otherwise.
      context.fillStyle = 'black';
      context.fillRect(0, 0, SIZE, SIZE);
      context.fillStyle = 'white';
      context.strokeStyle = 'white';
      SPRITES[kind](context);
    }),
  );
