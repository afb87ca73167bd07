/*
 * Holds a set of invented game posters as data and paints one of them on a canvas. An entry gives
 * words, colours and a motif function that draws the picture with plain canvas calls.
 * paintGamePoster lays these over each other: a fading ground, the motif, the title and tagline,
 * and last the genre band. Coordinates are in a cell of 256 x 384, with the origin at its top left
 * corner. Nothing is random, so a poster comes out alike whenever it is painted.
 */
import { block, disc, fitText, line, linearFade, polygon, radialFade } from '@/core/three/paint';
import { boardFont } from './boardTools';

type Context = CanvasRenderingContext2D;

/**
 * `top` and `bottom` are the ends of the background fade, and `ink` colours the title and tagline.
 */
interface Poster {
  title: string;
  tagline: string;
  genre: string;
  top: string;
  bottom: string;
  ink: string;
  /**
   * May leave colours, dashes or fonts changed, as the caller restores the context. Its picture
   * should keep clear of the lettering down to about y 72; what falls below 330 is covered by the
   * genre band.
   */
  motif(c: Context): void;
}

/**
 * Posters are chosen by their place in this list, so a new order changes which one an index shows.
 */
export const GAME_POSTERS: Poster[] = [
  {
    title: 'REALM OF AETHER',
    tagline: 'A world of a thousand guilds',
    genre: 'MMORPG',
    top: '#6b4aa6',
    bottom: '#ec7c9f',
    ink: '#ffe9a8',
    motif(c) {
      disc(c, '#fff0d8', 182, 132, 34);
      polygon(c, '#59407f', 0, 270, 60, 215, 120, 262, 190, 205, 256, 268, 256, 330, 0, 330);
      for (const [x, top, w] of [
        [62, 185, 34],
        [106, 150, 44],
        [160, 190, 32],
      ] as const) {
        block(c, '#3a2758', x, top, w, 150);
        polygon(c, '#3a2758', x - 7, top, x + w / 2, top - 42, x + w + 7, top);
        // Windows come every 30 down to 285: the tower with its top at 150 gets them at 166, 196,
        // 226 and 256. The front wall, drawn afterwards from 262 down, covers the feet of the
        // towers.
        for (let y = top + 16; y < 285; y += 30) block(c, '#ffd36b', x + w / 2 - 4, y, 8, 13, 4);
      }
      block(c, '#3a2758', 50, 262, 156, 70);
      polygon(c, '#4fbfb6', 100, 262, 156, 262, 156, 296, 128, 324, 100, 296);
      line(c, '#ffd36b', 6, 128, 252, 128, 312);
      line(c, '#ffd36b', 5, 114, 270, 142, 270);
    },
  },
  {
    title: 'AGENT PROTOCOL',
    tagline: '5v5 · plant · defuse',
    genre: 'TACTICAL SHOOTER',
    top: '#16303f',
    bottom: '#e8484f',
    ink: '#ffffff',
    motif(c) {
      c.strokeStyle = '#ffffff';
      c.lineWidth = 6;
      c.beginPath();
      // An end angle of 7 is more than a full turn of about 6.28, which canvas draws as a closed
      // circle.
      c.arc(128, 200, 78, 0, 7);
      c.stroke();
      // The four strokes run from 62 to 96 from the centre and so cut across the ring at 78.
      for (const [x, y] of [
        [1, 0],
        [-1, 0],
        [0, 1],
        [0, -1],
      ] as const)
        line(c, '#ffffff', 6, 128 + x * 62, 200 + y * 62, 128 + x * 96, 200 + y * 96);
      disc(c, '#0d1b24', 128, 190, 36);
      c.fillStyle = '#0d1b24';
      c.beginPath();
      // The upper half of an ellipse makes the shoulders, from x 54 to 202. The two lines carry it
      // down to the band, and fill closes the shape.
      c.ellipse(128, 288, 74, 60, 0, Math.PI, 0);
      c.lineTo(202, 330);
      c.lineTo(54, 330);
      c.fill();
      block(c, '#ff5a63', 102, 182, 52, 13, 6);
    },
  },
  {
    title: 'LANE LEGENDS',
    tagline: 'Three lanes. One throne.',
    genre: 'MOBA',
    top: '#1f6b4a',
    bottom: '#7fbf6a',
    ink: '#fff6d8',
    motif(c) {
      block(c, '#2f8a5a', 34, 104, 188, 188, 16);
      line(c, '#f2d7a0', 13, 56, 270, 56, 126, 200, 126);
      line(c, '#f2d7a0', 13, 56, 270, 200, 270, 200, 126);
      line(c, '#f2d7a0', 13, 56, 270, 200, 126);
      c.strokeStyle = '#4fa3d8';
      c.lineWidth = 11;
      c.beginPath();
      c.moveTo(46, 116);
      c.bezierCurveTo(110, 150, 130, 236, 212, 282);
      c.stroke();
      // Drawn after the lanes, so that the bases hide the ends where these meet.
      disc(c, '#3d7bd6', 58, 268, 20);
      disc(c, '#e8484f', 198, 128, 20);
      disc(c, '#ffffff', 58, 268, 8);
      disc(c, '#ffffff', 198, 128, 8);
    },
  },
  {
    title: 'LAST CIRCLE',
    tagline: '100 drop. 1 stands.',
    genre: 'BATTLE ROYALE',
    top: '#ff9a4d',
    bottom: '#5ec8ff',
    ink: '#2a1a10',
    motif(c) {
      c.setLineDash([15, 9]);
      for (const [r, colour] of [
        [96, '#ffffff'],
        [62, '#2f6fd0'],
        [30, '#e23b3b'],
      ] as const) {
        c.strokeStyle = colour;
        c.lineWidth = 5;
        c.beginPath();
        c.arc(128, 208, r, 0, 7);
        c.stroke();
      }
      // Dashes stay on the context until reset; later strokes in this motif would be broken too.
      c.setLineDash([]);
      polygon(c, '#ffd36b', 112, 226, 144, 226, 128, 276);
      c.fillStyle = '#2a2d36';
      c.beginPath();
      c.ellipse(128, 196, 25, 40, 0, 0, 7);
      c.fill();
      disc(c, '#7fd6ff', 128, 186, 11);
    },
  },
  {
    title: 'TURBO DRIFT',
    tagline: 'Hold the line at 300',
    genre: 'RACING',
    top: '#2a1f4d',
    bottom: '#ff4fa8',
    ink: '#fff2a8',
    motif(c) {
      disc(c, '#ff9a6a', 128, 176, 58);
      // The remainder gives uneven lengths without chance: the lines end at x 70, 123, 86, 139,
      // 102, 155 and 118.
      for (let k = 0; k < 7; k++)
        line(c, 'rgba(255,255,255,.8)', 3, 0, 120 + k * 26, 70 + ((k * 53) % 90), 120 + k * 26);
      block(c, '#ffd23f', 50, 222, 164, 38, 16);
      polygon(c, '#ffd23f', 84, 226, 104, 192, 158, 192, 186, 226);
      polygon(c, '#9be3ff', 98, 222, 110, 200, 152, 200, 170, 222);
      for (const x of [88, 178]) {
        disc(c, '#1b1b24', x, 262, 21);
        disc(c, '#bfc3cc', x, 262, 9);
      }
    },
  },
  {
    title: 'DUNGEON LOOP',
    tagline: 'Die. Learn. Descend.',
    genre: 'ROGUELIKE',
    top: '#24203a',
    bottom: '#5a3f2a',
    ink: '#ffcf6b',
    motif(c) {
      // A brick of 46 x 25 on a step of 50 x 29 leaves joints of 4. Odd rows shift by half a step,
      // and k starts at -1 so that they still reach the left edge.
      for (let row = 0; row < 8; row++)
        for (let k = -1; k < 6; k++)
          block(c, '#3a3550', k * 50 + (row % 2) * 25 + 2, 96 + row * 29, 46, 25, 3);
      block(c, '#120f1c', 88, 170, 80, 160, 40);
      // The rounded block above makes an arch, as its radius is half its width; this square one
      // fills the lower corners that it also rounded off.
      block(c, '#120f1c', 88, 230, 80, 100);
      for (const x of [54, 202]) {
        c.fillStyle = radialFade(
          c,
          [x, 190],
          [2, 46],
          [
            [0, 'rgba(255,154,61,.8)'],
            [1, 'rgba(255,154,61,0)'],
          ],
        );
        // The square is just as wide as the glow, 2 * 46, so the fade reaches zero before its
        // edges.
        c.fillRect(x - 46, 144, 92, 92);
        block(c, '#7a5236', x - 4, 206, 8, 40);
        polygon(c, '#ff9a3d', x - 11, 206, x, 172, x + 11, 206);
      }
      for (const [x, colour] of [
        [98, '#e49bff'],
        [128, '#5ec8ff'],
        [158, '#8be06a'],
      ] as const)
        polygon(c, colour, x, 288, x + 11, 303, x, 318, x - 11, 303);
    },
  },
  {
    title: 'HARVEST HOLLOW',
    tagline: 'Grow a little life',
    genre: 'COZY SIM',
    top: '#8fd3f4',
    bottom: '#ffe0a0',
    ink: '#5a3420',
    motif(c) {
      disc(c, '#ffd23f', 194, 130, 28);
      c.fillStyle = '#7fbf6a';
      c.beginPath();
      c.ellipse(60, 320, 160, 90, 0, 0, 7);
      c.fill();
      c.fillStyle = '#5aa05a';
      c.beginPath();
      c.ellipse(220, 335, 150, 78, 0, 0, 7);
      c.fill();
      block(c, '#d2503e', 74, 194, 76, 62);
      polygon(c, '#a83c30', 64, 198, 84, 166, 140, 166, 160, 198);
      block(c, '#ffffff', 98, 216, 28, 40);
      for (let k = 0; k < 4; k++) block(c, '#8a5a36', 150 + k * 26, 268, 8, 38);
      for (const y of [276, 290]) block(c, '#8a5a36', 144, y, 104, 6);
    },
  },
  {
    title: 'CLASH KINGS',
    tagline: 'Round one. Fight!',
    genre: 'FIGHTING',
    top: '#e8484f',
    bottom: '#ffb03d',
    ink: '#ffffff',
    motif(c) {
      // Points lie 15 degrees apart and switch between radius 104 and 60, which makes twelve
      // spikes, the first pointing straight up.
      const burst = Array.from({ length: 24 }, (_, i) => {
        const r = i % 2 ? 60 : 104;
        return [128 + r * Math.sin((i * Math.PI) / 12), 204 - r * Math.cos((i * Math.PI) / 12)];
      });
      polygon(c, '#fff2a8', ...burst.flat());
      block(c, '#3d7bd6', 22, 168, 56, 88, 14);
      block(c, '#7a3bb8', 178, 168, 56, 88, 14);
      disc(c, '#3d7bd6', 50, 152, 20);
      disc(c, '#7a3bb8', 206, 152, 20);
      c.fillStyle = '#e8484f';
      c.font = boardFont(52, 900);
      c.textAlign = 'center';
      c.fillText('VS', 128, 218);
    },
  },
];

/** One poster on a cell of 256 x 384. */
export function paintGamePoster(c: Context, index: number): void {
  // The index must lie within the list; taking fields from a missing entry would throw.
  const { title, tagline, genre, top, bottom, ink, motif } = GAME_POSTERS[index] as Poster;
  c.fillStyle = linearFade(
    c,
    [0, 0, 0, 384],
    [
      [0, top],
      [1, bottom],
    ],
  );
  c.fillRect(0, 0, 256, 384);
  // The pair of save and restore covers the motif alone. Font, alignment and fill set below stay
  // on the context after the return.
  c.save();
  motif(c);
  c.restore();
  c.textAlign = 'center';
  c.textBaseline = 'alphabetic';
  c.fillStyle = ink;
  // Shrinks the title a step at a time until it fits 240. The font is set before the test, so the
  // smallest size used is 15, and a title still too wide at that size is drawn as it is.
  let size = 28;
  do c.font = boardFont(size, 900);
  while (c.measureText(title).width > 240 && --size >= 15);
  c.fillText(title, 128, 50);
  c.font = boardFont(14, 600);
  c.globalAlpha = 0.85;
  c.fillText(tagline, 128, 72);
  // Must be back at 1 here, or the motif would shine through the genre band.
  c.globalAlpha = 1;
  c.fillStyle = '#241a33';
  c.fillRect(0, 330, 256, 54);
  c.fillStyle = '#ffcf9a';
  c.fillRect(0, 330, 256, 4);
  c.fillStyle = '#ffffff';
  c.font = boardFont(20, 900);
  c.fillText(fitText(c, genre, 236), 128, 366);
}
