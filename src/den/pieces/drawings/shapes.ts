/**
 * What the furniture is drawn of, as SVG markup. A piece is seen from above in centimetres: its middle is at 0 0, its
 * back at the top, its front at the bottom. The light and the glows are gradients of `PieceLight`.
 */

const LIGHT = [255, 246, 232];
const SHADOW = [26, 12, 20];

/** A colour lit (up to 1) or shaded (down to -1). */
export const shade = (hex: string, amount: number): string =>
  `#${(amount > 0 ? LIGHT : SHADOW)
    .map((target, channel) => {
      const value = Number.parseInt(hex.slice(1 + channel * 2, 3 + channel * 2), 16);
      return Math.round(value + (target - value) * Math.abs(amount))
        .toString(16)
        .padStart(2, '0');
    })
    .join('')}`;

export const repeat = (count: number, one: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => one(index)).join('');

export const each = <const T>(list: readonly T[], one: (item: T, index: number) => string): string =>
  list.map(one).join('');

/** Goes round the list. */
export const pick = <const T>(list: readonly [T, ...T[]], index: number): T =>
  list[index % list.length] ?? list[0];

/** From the lowest to the highest. */
export const layers = (...drawings: string[]): string => drawings.join('');

/** Markup moved to a point, and turned by degrees. */
export const placed = (x: number, y: number, turn: number, inner: string): string =>
  `<g transform="translate(${x} ${y})${turn ? ` rotate(${turn})` : ''}">${inner}</g>`;

type Block = (x: number, y: number, w: number, h: number, corner: number, color: string) => string;

const lit =
  (light: 'puff' | 'sheen'): Block =>
  (x, y, w, h, corner, color) => {
    const box = `x="${x - w / 2}" y="${y - h / 2}" width="${w}" height="${h}" rx="${corner}"`;
    return `<rect ${box} fill="${color}" stroke="${shade(color, -0.38)}" stroke-width="1.6"/><rect ${box} fill="url(#piece-${light})"/>`;
  };

/** Cushions, mattresses. */
export const soft = lit('puff');
/** Lacquer, stone, metal. */
export const hard = lit('sheen');

/** With its grain along the longer side. */
export const wood: Block = (x, y, w, h, corner, color) => {
  const [left, top] = [x - w / 2, y - h / 2];
  const grain = repeat(Math.max(1, Math.floor((Math.min(w, h) - 6) / 9)), (line) => {
    const bend = line % 2 ? 3 : -2;
    return w >= h
      ? `M${left + 4} ${top + 8 + line * 9}q${w / 4 - 2} ${bend} ${w / 2 - 4} 0t${w / 2 - 4} 0`
      : `M${left + 8 + line * 9} ${top + 4}q${bend} ${h / 4 - 2} 0 ${h / 2 - 4}t0 ${h / 2 - 4}`;
  });
  const ink = shade(color, -0.3);
  return `${hard(x, y, w, h, corner, color)}<path d="${grain}" fill="none" stroke="${ink}" stroke-width=".9" stroke-opacity=".55"/>`;
};

export const disc = (
  x: number,
  y: number,
  radius: number,
  color: string,
  light: 'puff' | 'sheen' = 'puff',
): string => {
  const circle = `cx="${x}" cy="${y}" r="${radius}"`;
  return `<circle ${circle} fill="${color}" stroke="${shade(color, -0.38)}" stroke-width="1.4"/><circle ${circle} fill="url(#piece-${light})"/>`;
};

export const ring = (x: number, y: number, radius: number, color: string, width = 2, opacity = 1): string =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="none" stroke="${color}" stroke-width="${width}" stroke-opacity="${opacity}"/>`;

/** The glow of a lamp on the floor. */
export const halo = (radius: number, tone: 'warm' | 'pink' | 'blue' = 'warm'): string =>
  `<circle r="${radius * 1.5}" fill="url(#piece-glow-${tone})"/>`;

/** Points turned round the middle by degrees. Hundreds of turned groups would slow down every change of a full plan. */
const turned = (degrees: number) => {
  const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
  return (x: number, y: number): string =>
    `${(x * cos - y * sin).toFixed(2)} ${(x * sin + y * cos).toFixed(2)}`;
};

/** An oval above the middle, turned round that. */
export const petal = (turn: number, far: number, rx: number, ry: number, color: string): string => {
  const at = turned(turn);
  const [top, foot] = [at(0, -far - ry), at(0, ry - far)];
  return `<path d="M${top}A${rx} ${ry} ${turn} 1 0 ${foot}A${rx} ${ry} ${turn} 1 0 ${top}z" fill="${color}"/>`;
};

const leaf = (turn: number, length: number, width: number, color: string): string => {
  const at = turned(turn);
  const [low, high] = [-length * 0.25, -length * 0.7];
  const [foot, tip] = [at(0, 3), at(0, -length)];
  const right = `C${at(width, low)} ${at(width * 0.8, high)} ${tip}`;
  const left = `C${at(-width * 0.8, high)} ${at(-width, low)} ${foot}`;
  return `<path d="M${foot}${right}${left}z" fill="${color}" stroke="${shade(color, -0.4)}"/><path d="M0 0L${at(0, -length * 0.82)}" stroke="${shade(color, 0.35)}" stroke-opacity=".7"/>`;
};

/** All round a stem. */
export const leaves = (count: number, length: number, width: number, color: string, twist = 0): string =>
  repeat(count, (index) =>
    leaf(
      (index * 360) / count + twist,
      length * (index % 2 ? 0.9 : 1),
      width,
      shade(color, pick([-0.12, 0.06, 0.16], index)),
    ),
  );

export const pillow = (x: number, y: number, turn: number, color: string, size = 34): string =>
  placed(x, y, turn, soft(0, 0, size, size * 0.84, 8, color));

const BOOK_COLORS = ['#b5483a', '#e0b25c', '#3f7f86', '#efe0c8', '#7a5aa8', '#5b8a5a', '#cf7f4f'] as const;

/** A row of spines from `x` on. */
export function books(x: number, y: number, width: number, depth: number): string {
  let row = '';
  let left = x;
  for (let n = 0; left < x + width - 4; n++) {
    const thickness = 4 + ((n * 7) % 5);
    const color = pick(BOOK_COLORS, n * 5);
    const height = depth * (0.72 + ((n * 3) % 4) * 0.07);
    row += `<rect x="${left}" y="${y - height / 2}" width="${thickness - 0.8}" height="${height}" rx="1" fill="${color}" stroke="${shade(color, -0.45)}" stroke-width=".7"/>`;
    left += thickness;
  }
  return row;
}

export const cup = (x: number, y: number, color = '#f3e7d2'): string =>
  `${disc(x, y, 5, color)}<circle cx="${x}" cy="${y}" r="3.3" fill="#5c3622"/>`;

export const plate = (x: number, y: number): string =>
  disc(x, y, 13, '#f6efe4') + ring(x, y, 8, '#d8c9b4', 1.2);

export const chair = (color: string, turn: number, x: number, y: number): string =>
  placed(x, y, turn, soft(0, 2, 42, 42, 9, color) + hard(0, -20, 42, 8, 4, shade(color, -0.2)));

export const flame = (scale = 1): string =>
  `<g transform="scale(${scale})"><circle r="17" fill="#ff9a3c" fill-opacity=".45"/><path d="M0-14C10-4 12 3 6 10 2 14-4 14-8 9-13 2-4-3 0-14z" fill="#ff8a2b"/><path d="M0-5c5 5 5 9 1 12-4 1-7-2-6-6 1-2 4-3 5-6z" fill="#ffe08a"/></g>`;
