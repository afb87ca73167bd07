/*
 * Seats and the bed from above, padded with `soft` and `pillow`. One colour gives the whole
 * upholstery: `shade` darkens the base and lightens the seat, which sets the parts off from each
 * other. Colours for cushions, frame and throw are optional and fall back to fixed ones.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, hard, layers, pillow, repeat, shade, soft, wood } from './shapes';

export const seating = {
  // The seats run from -84 to -2 and from 2 to 84, and the arms begin where they end. Only the
  // first two pillows follow `cushionColor`.
  sofa: (c, piece) =>
    layers(
      soft(0, 0, 208, 92, 20, shade(c, -0.16)),
      soft(0, -34, 204, 24, 11, shade(c, -0.04)),
      soft(-43, 9, 82, 68, 10, shade(c, 0.08)),
      soft(43, 9, 82, 68, 10, shade(c, 0.08)),
      soft(-94, 4, 20, 82, 10, c),
      soft(94, 4, 20, 82, 10, c),
      pillow(-62, -14, -12, piece.cushionColor ?? '#e8d8bc'),
      pillow(64, -13, 14, shade(piece.cushionColor ?? '#c98a2e', 0)),
      pillow(38, -16, -6, '#a8553a', 28),
    ),

  armchair: (c) =>
    layers(
      soft(0, 0, 98, 92, 22, shade(c, -0.14)),
      soft(0, -33, 92, 26, 12, shade(c, -0.02)),
      soft(0, 10, 62, 68, 12, shade(c, 0.1)),
      soft(-39, 6, 19, 76, 9, c),
      soft(39, 6, 19, 76, 9, c),
    ),

  // The five legs are 35 long, so their ends show from under the seat drawn over them.
  gamingChair: (c) =>
    layers(
      repeat(
        5,
        (i) =>
          `<path transform="rotate(${i * 72})" d="M0 0V35" stroke="#1c2029" stroke-width="6" stroke-linecap="round"/>`,
      ),
      soft(0, 4, 52, 50, 12, '#2b3140'),
      soft(-21, 4, 9, 46, 4, c),
      soft(21, 4, 9, 46, 4, c),
      soft(0, -24, 50, 15, 7, '#222735'),
      `<path d="M-15-29v10M15-29v10" stroke="${c}" stroke-width="4"/>`,
    ),

  // The outline is there twice, for the colour and for the light on it; both must keep the same
  // path.
  beanbag: (c) =>
    layers(
      `<path d="M-4-43C24-46 45-24 43 3S22 44-4 43-45 22-43-4-28-41-4-43z" fill="${c}" stroke="${shade(c, -0.38)}" stroke-width="1.6"/><path d="M-4-43C24-46 45-24 43 3S22 44-4 43-45 22-43-4-28-41-4-43z" fill="url(#piece-puff)"/><path d="M-2-40C2-22-6-16-4-4M36-18C22-12 12-12 2-4M-38-14C-22-12-14-8-8-2M-24 34C-18 20-8 12-2 4M28 30C18 18 8 12 2 4" fill="none" stroke="${shade(c, -0.32)}" stroke-width="1.8" stroke-opacity=".7"/>`,
      disc(-1, 0, 5, shade(c, -0.12)),
    ),

  windowSeat: (c, piece) =>
    layers(
      hard(0, 0, 178, 68, 5, '#e9dcc6'),
      soft(0, 3, 170, 58, 9, c),
      pillow(-62, -14, -5, piece.cushionColor ?? '#c4704a'),
      pillow(4, -15, 6, '#6f8a5a'),
      pillow(62, -14, -3, '#e8d8bc'),
    ),

  // Made up in order: frame, sheet, pillows, then the duvet, whose upper edge at -35 is covered by
  // the turned-down strip, and the throw. The headboard repeats the frame's fallback colour, so
  // the two have to be changed together.
  bed: (c, piece) =>
    layers(
      wood(0, 2, 198, 214, 6, piece.frameColor ?? '#6b4a30'),
      soft(0, 6, 184, 202, 12, '#f6efe2'),
      soft(-46, -70, 78, 44, 12, '#fffaf0'),
      soft(46, -70, 78, 44, 12, '#fffaf0'),
      pillow(-26, -48, -8, piece.cushionColor ?? '#c98a2e', 36),
      pillow(24, -47, 7, piece.cushionColor ?? '#c98a2e', 36),
      soft(0, 36, 188, 142, 12, c),
      soft(0, -28, 188, 18, 8, shade(c, 0.28)),
      soft(0, 74, 192, 46, 6, piece.accentColor ?? '#d9a441'),
      `<path d="M-60-14q8 40-2 66M50-14q-10 30 6 62" fill="none" stroke="${shade(c, -0.3)}" stroke-width="2" stroke-opacity=".5"/>`,
      wood(0, -104, 200, 10, 3, shade(piece.frameColor ?? '#6b4a30', 0.08)),
    ),
} satisfies Record<string, DrawPiece>;
