/** What the drawings of the catalogue are made with. */

/** Makes a fill that fades downwards through the given colours. */
type Fade = (...colours: string[]) => string;
/** The shapes of one picture. */
export type Draw = (fade: Fade) => string;

/**
 * The motifs use fixed coordinates within 200 by 300, so changing these two numbers resizes the
 * background but not the scenes.
 */
export const POSTER_WIDTH = 200;
export const POSTER_HEIGHT = 300;

/** A picture as a file of its own. `view` shows a part of it. */
export function picture(draw: Draw, width: number, height: number, view = `0 0 ${width} ${height}`): string {
  // Filled while draw runs, so the shapes must be made before the file is put together. Ids count
  // from fade0 again in each picture.
  const fades: string[] = [];
  const shapes = draw((...colours) => {
    // Three colours land at 0, 0.5 and 1. A fade needs at least two, as a single one would divide
    // 0 by 0.
    const stops = colours.map(
      (colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`,
    );
    const id = `fade${fades.length}`;
    fades.push(`<linearGradient id="${id}" x2="0" y2="1">${stops.join('')}</linearGradient>`);
    return `url(#${id})`;
  });
  // Only the outer size is doubled: a 200 by 300 poster becomes 400 by 600 while its coordinates
  // stay. A view of other proportions fills the frame and is cropped around its middle.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${view}" width="${width * 2}" height="${height * 2}" preserveAspectRatio="xMidYMid slice" font-family="Arial, Roboto, sans-serif">${fades.join('')}${shapes}</svg>`;
}

export const rep = (count: number, one: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => one(index)).join('');

export const bg = (fill: string, width = POSTER_WIDTH, height = POSTER_HEIGHT): string =>
  `<rect width="${width}" height="${height}" fill="${fill}"/>`;

export const serif = "font-family=\"Georgia, Gelasio, 'Noto Serif', 'Liberation Serif', serif\"";

export const word = (text: string, x: number, y: number, size: number, fill: string, more = ''): string =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" text-anchor="middle" font-weight="700" ${more}>${text.replaceAll('&', '&amp;')}</text>`;

/**
 * Scattered by remainders instead of chance, so the same arguments give the same sky. On 200 by
 * 300, star 3 sits at x 238 % 200 = 38, y 152.
 */
export const stars = (count: number, width: number, height: number, colour = '#fff'): string =>
  rep(
    count,
    (i) =>
      `<circle cx="${(i * 73 + 19) % width}" cy="${(i * 47 + 11) % height}" r="${0.6 + (i % 3) * 0.4}" fill="${colour}" opacity="${0.4 + (i % 4) * 0.15}"/>`,
  );

/**
 * The point x, y lies 40 units below the tip and 8 above the foot, before scaling. At y 240 and
 * size 1.5 the tree reaches from 180 to 252.
 */
export const fir = (x: number, y: number, size: number, fill: string): string =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-40l11 17h-5l10 15h-6l11 16H-21l11-16h-6l10-15h-5z" fill="${fill}"/>`;
