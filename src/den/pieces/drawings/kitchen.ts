/*
 * Kitchen and dining pieces from above, as markup for `drawPiece`. The chosen colour goes to the
 * body or seat, while food, crockery and metal keep fixed colours. What lies on a surface must
 * come after it in `layers`, or it would be hidden.
 */
import type { DrawPiece } from '../drawPiece';
import {
  disc,
  each,
  hard,
  layers,
  leaves,
  pick,
  placed,
  plate,
  repeat,
  ring,
  shade,
  soft,
  wood,
} from './shapes';

export const kitchen = {
  kitchenCounter: (c) =>
    layers(
      hard(0, 0, 118, 62, 3, c),
      placed(-28, 2, 8, wood(0, 0, 38, 25, 4, '#b98250')),
      disc(-32, 1, 6, '#d9483b'),
      disc(-20, 4, 5, '#e9b04c'),
      disc(34, -4, 12, '#6a8f9a'),
      disc(34, -4, 7, '#cfe0e2'),
    ),

  kitchenSink: (c) =>
    layers(
      hard(0, 0, 118, 62, 3, c),
      hard(-10, 4, 60, 38, 7, '#aeb8c0'),
      hard(-10, 5, 50, 29, 6, '#8d99a3'),
      '<path d="M-10-23v20" stroke="#dfe5ea" stroke-width="5" stroke-linecap="round"/><circle cx="-10" cy="8" r="3" fill="#55606a"/>',
      disc(40, -12, 5, '#8fc06a'),
    ),

  // Burner 3, at the front right, is the one that glows. The hob ends at 21 and the stove at 31,
  // so the knobs at 26.5 sit on the strip between them.
  stove: (c) =>
    layers(
      hard(0, 0, 73, 62, 4, c),
      hard(0, -3, 66, 48, 4, '#20232b'),
      each(
        [
          [-16, -13],
          [16, -13],
          [-16, 8],
          [16, 8],
        ],
        ([x, y], i) =>
          layers(
            ring(x, y, 9, i === 3 ? '#ff6a3c' : '#6a7280', 2.4),
            ring(x, y, 5, i === 3 ? '#ff9a5c' : '#4a515d', 2),
          ),
      ),
      repeat(4, (i) => `<circle cx="${-22 + i * 14.6}" cy="26.5" r="2.4" fill="#444b56"/>`),
    ),

  fridge: (c) =>
    layers(
      hard(0, -2, 83, 68, 6, c),
      hard(0, 32, 81, 8, 3, shade(c, 0.3)),
      '<path d="M24 37h12" stroke="#6f7a86" stroke-width="3" stroke-linecap="round"/>',
      placed(-14, -8, -8, hard(0, 0, 34, 24, 3, '#b98250')),
    ),

  // The jars go round a list of four colours; a fifth jar would start again with the first.
  pantry: (c) =>
    layers(
      wood(0, 0, 88, 57, 4, shade(c, 0.08)),
      hard(-21, 26, 41, 6, 2, shade(c, 0.25)),
      hard(21, 26, 41, 6, 2, shade(c, 0.25)),
      repeat(4, (i) => disc(-29 + i * 19, -6, 7, pick(['#d9704a', '#e9c46a', '#6f8a5a', '#efe0c8'], i))),
    ),

  // The fruit follows the bowl it lies in. Board and knife share a group, so the knife turns along
  // with the board.
  kitchenIsland: (c) =>
    layers(
      hard(0, 0, 158, 77, 6, shade(c, 0.3)),
      '<path d="M-70-20q30 16 60 4t50 14" fill="none" stroke="#b3a690" stroke-width="1.4" stroke-opacity=".7"/>',
      disc(-32, 2, 19, '#e8dfd0'),
      disc(-38, 0, 7, '#e2703c'),
      disc(-26, -3, 7, '#d9483b'),
      disc(-31, 9, 7, '#8fb84a'),
      placed(
        34,
        0,
        -12,
        layers(wood(0, 0, 44, 26, 4, '#b98250'), '<path d="M-14 3h18" stroke="#dfe5ea" stroke-width="4"/>'),
      ),
    ),

  // The leaves reach 13 from the middle, past the vase's 9, so they show all round it.
  diningTable: (c) =>
    layers(
      wood(0, 0, 158, 87, 10, shade(c, 0.1)),
      `<rect x="-76" y="-11" width="152" height="22" fill="#efe0c8" fill-opacity=".85"/>`,
      plate(-44, -27),
      plate(44, -27),
      plate(-44, 27),
      plate(44, 27),
      disc(0, 0, 9, '#cf7f4f'),
      leaves(7, 13, 5, '#6f9a5a'),
    ),

  // The back comes last because it overlaps the rear edge of the seat by 1.
  diningChair: (c) => layers(soft(0, 4, 42, 39, 8, c), wood(0, -19, 43, 9, 4, '#7a5233')),

  barStool: (c) => layers(ring(0, 0, 18, '#b8bec8', 2.5), disc(0, 0, 15, c)),
} satisfies Record<string, DrawPiece>;
