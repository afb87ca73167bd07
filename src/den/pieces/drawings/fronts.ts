/*
 * Wall pieces face on, for cards. `drawFront` looks a type up here and gives an empty string when
 * there is none, upon which `PieceIcon` draws the piece from above instead. The box it shows a
 * front in reaches 56 from the middle to each side, so everything has to fit in there, glows
 * included. The keys are not checked against the catalog's types: a misspelt one compiles and is
 * simply not found.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, each, halo, hard, layers, pick, placed, repeat, ring, wood } from './shapes';

/** What hangs on a wall is a sliver from above, so cards show it from the front. */
export const fronts = {
  wallArt: (c) =>
    layers(
      wood(0, 0, 96, 72, 2, c),
      '<rect x="-41" y="-29" width="82" height="58" fill="#264653"/><circle cx="-16" cy="6" r="17" fill="#f4a261"/><circle cx="12" cy="-6" r="20" fill="#e9c46a"/><circle cx="20" cy="16" r="10" fill="#e76f51"/>',
    ),

  // Each photo has a place, a tilt and a picture colour. The pin belongs to the photo's own markup
  // and so stays on its top edge however it is tilted.
  photoBoard: (c) =>
    layers(
      wood(0, 0, 104, 62, 3, c),
      '<rect x="-47" y="-26" width="94" height="52" fill="#c79a66"/>',
      each(
        [
          [-31, -6, -6, '#7fb4d8'],
          [-2, 4, 4, '#e88a6a'],
          [28, -5, -3, '#8fb86a'],
        ],
        ([x, y, t, f]) =>
          placed(
            x,
            y,
            t,
            `<rect x="-12" y="-14" width="24" height="28" fill="#fffaf0"/><rect x="-9.5" y="-11" width="19" height="17" fill="${f}"/><circle cy="-14" r="2.4" fill="#d9483b"/>`,
          ),
      ),
    ),

  socialRadar: (c) =>
    layers(
      wood(0, 0, 102, 64, 3, c),
      '<rect x="-45" y="-26" width="90" height="52" rx="2" fill="#10241f"/>',
      ring(0, 0, 20, '#5fd39a', 1.6, 0.8),
      ring(0, 0, 10, '#5fd39a', 1.4, 0.6),
      '<path d="M0 0l15-13" stroke="#9ff5cc" stroke-width="2"/><circle cx="-9" cy="8" r="3" fill="#ffd27a"/><circle cx="13" cy="5" r="3" fill="#ff9f7a"/>',
    ),

  wallLabel: (c) =>
    layers(
      hard(0, 0, 100, 34, 5, c),
      '<text y="6" font-size="17" font-weight="700" text-anchor="middle" fill="#2a2018">My label</text>',
    ),

  // Marks run from 27 to 31, just inside the dial of 32. Mark 3 is turned by 90 degrees and lands
  // on the right; the hands show four o'clock.
  clock: (c) =>
    layers(
      disc(0, 0, 38, '#6b4a30'),
      disc(0, 0, 32, c),
      repeat(
        12,
        (i) => `<path transform="rotate(${i * 30})" d="M0-27v-4" stroke="#2a2018" stroke-width="2"/>`,
      ),
      '<path d="M0 0V-21M0 0l13 7" stroke="#2a2018" stroke-width="3.4" stroke-linecap="round"/>',
    ),

  // Corners of half the width, 26 of 52 and 21 of 42, round the ends fully and keep the frame 5
  // wide all round.
  wallMirror: (c) =>
    layers(
      hard(0, 0, 52, 84, 26, c),
      '<rect x="-21" y="-37" width="42" height="74" rx="21" fill="#bfdcea"/><path d="M-12 14L10-22M-6 24L14-8" stroke="#fff" stroke-width="5" stroke-opacity=".6"/>',
    ),

  // One heart twice: a broad line in the sign's colour, then a thin pale one along its middle.
  // Both paths must stay the same.
  neonSign: (c) =>
    layers(
      halo(34, 'pink'),
      `<path d="M0 26C-34 4-30-22-12-22-4-22 0-15 0-11 0-15 4-22 12-22 30-22 34 4 0 26z" fill="none" stroke="${c}" stroke-width="8" stroke-linejoin="round"/><path d="M0 26C-34 4-30-22-12-22-4-22 0-15 0-11 0-15 4-22 12-22 30-22 34 4 0 26z" fill="none" stroke="#ffe6f3" stroke-width="2.4"/>`,
    ),

  // The hills span exactly the 56 of the poster's width and end at its lower edge, 40.
  poster: (c) =>
    layers(
      hard(0, 0, 56, 80, 1.5, c),
      '<circle cy="-8" r="17" fill="#ffd27a"/><path d="M-28 14l18-16 14 10 12-9 12 12v29h-56z" fill="#3a1a3c"/><path d="M-16 30h32" stroke="#ffe9c9" stroke-width="4"/>',
    ),

  // Takes no colour, so every card shows the same lights. The bulbs' places are written out and do
  // not follow the wire if its path changes.
  stringLights: () =>
    layers(
      `<path d="M-50-16Q-25 22 0 0T50-12" fill="none" stroke="#9a8f8a" stroke-width="2"/>`,
      each(
        [
          [-40, -3],
          [-24, 6],
          [-6, 4],
          [10, -4],
          [27, -8],
          [43, -10],
        ],
        ([x, y], i) =>
          `<circle cx="${x}" cy="${y + 5}" r="12" fill="#ffd98a" fill-opacity=".25"/><ellipse cx="${x}" cy="${y + 6}" rx="5" ry="7" fill="${pick(['#ffe3a0', '#ffb7a0', '#ffd06a'], i)}"/>`,
      ),
    ),
} satisfies Record<string, DrawPiece>;
