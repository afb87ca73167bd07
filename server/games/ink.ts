/** What the drawings of invented games are made with: flat shapes on a canvas as wide as a store's header pictures. */
export const [WIDTH, HEIGHT] = [460, 215];
export const SERIF = 'font-family="Georgia, serif"';

export interface Ink {
  /** A fill that fades downwards. */
  fade(...colours: string[]): string;
  /** Lettering, which pictures without a title leave out. */
  word(text: string, x: number, y: number, size: number, fill: string, more?: string): string;
}

export type Drawing = (ink: Ink) => string;

export const scene = (fill: string, ...shapes: string[]): string =>
  `<rect width="${WIDTH}" height="${HEIGHT}" fill="${fill}"/>${shapes.join('')}`;

export const repeat = (count: number, one: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => one(index)).join('');

/** One shape at several places. */
export const at = (
  places: readonly (readonly [x: number, y: number, size: number])[],
  shape: (x: number, y: number, size: number) => string,
): string => places.map((place) => shape(...place)).join('');

export const stars = (count: number, width = WIDTH, height = HEIGHT, fill = '#fff'): string =>
  repeat(
    count,
    (i) =>
      `<circle cx="${(i * 73 + 19) % width}" cy="${(i * 47 + 11) % height}" r="${0.6 + (i % 3) * 0.4}" fill="${fill}" opacity="${0.4 + (i % 4) * 0.15}"/>`,
  );

export const fir = (x: number, y: number, size: number, fill: string): string =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-40l11 17h-5l10 15h-6l11 16H-21l11-16h-6l10-15h-5z" fill="${fill}"/>`;

interface View {
  /** The part that is shown, as an SVG view box. */
  box?: string;
  /** In pixels. */
  size?: readonly [width: number, height: number];
  bare?: boolean;
  /** Drawn over it. */
  above?: string;
}

export function paint(drawing: Drawing, view: View = {}): string {
  const { box = `0 0 ${WIDTH} ${HEIGHT}`, size = [WIDTH * 2, HEIGHT * 2], bare, above = '' } = view;
  const fades: string[] = [];
  const shapes = drawing({
    fade(...colours) {
      const id = `fade${fades.length}`;
      const stops = colours.map(
        (colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`,
      );
      fades.push(`<linearGradient id="${id}" x2="0" y2="1">${stops.join('')}</linearGradient>`);
      return `url(#${id})`;
    },
    word: (text, x, y, fontSize, fill, more = '') =>
      bare
        ? ''
        : `<text x="${x}" y="${y}" font-size="${fontSize}" fill="${fill}" text-anchor="middle" font-weight="700" ${more}>${text}</text>`,
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${size[0]}" height="${size[1]}" font-family="Arial, 'Liberation Sans', Helvetica, sans-serif"><svg viewBox="${box}" preserveAspectRatio="xMidYMid slice">${fades.join('')}${shapes}</svg>${above}</svg>`;
}
