/** What playing an invented game might look like: parts of its picture at other times of the day, under a display. */
import { HEIGHT, type Ink, paint, WIDTH } from './ink';
import type { NumberedGame } from './storeFront';

const ACCENTS = ['#ffd25e', '#7df0c8', '#ff8f9f', '#9fc4ff'];

/** Corner x and y, and width, of what is seen; all as shares. The last colour lies over it. */
const VIEWS: [x: number, y: number, width: number, tint: string][] = [
  [0.2, 0.2, 0.72, '#ffb04a18'],
  [0.02, 0.26, 0.68, '#1b2a8a55'],
  [0.3, 0.3, 0.52, '#00000000'],
  [0.42, 0.08, 0.58, '#ff5a8a30'],
];
export const SCREENSHOTS = VIEWS.length;

type Size = readonly [width: number, height: number];

const bar = (x: number, y: number, width: number, share: number, colour: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="9" rx="4.5" fill="#0008"/><rect x="${x}" y="${y}" width="${width * share}" height="9" rx="4.5" fill="${colour}"/>`;

/** Drawn for 600 pixels of width. */
const display = (shot: number, colour: string) =>
  [
    `<g transform="translate(22 22)"><circle cx="17" cy="17" r="17" fill="#0009" stroke="${colour}" stroke-width="3"/>${bar(44, 5, 130, 0.85 - shot * 0.17, colour)}${bar(44, 20, 92, 0.3 + shot * 0.2, '#fff')}</g>`,
    shot % 2
      ? `<g transform="translate(244 282)">${[0, 1, 2, 3].map((slot) => `<rect x="${slot * 30}" width="25" height="25" rx="6" fill="#0008" stroke="${slot === shot ? colour : '#fff6'}" stroke-width="2"/>`).join('')}</g>`
      : `<g transform="translate(536 56)"><circle r="36" fill="#0008" stroke="#fff8" stroke-width="2"/><path d="M-20 8l14-18 14 12 10-14" stroke="#fff8" stroke-width="2" fill="none"/><path d="M0-8l6 14-6-4-6 4z" fill="${colour}"/></g>`,
  ].join('');

export function paintScreenshot(game: NumberedGame, shot: number, size: Size): string {
  const [x, y, width, tint] = VIEWS[shot % VIEWS.length] ?? [0, 0, 1, '#0000'];
  const colour = ACCENTS[(game.appId + shot) % ACCENTS.length] ?? '#fff';
  const seen = [x * WIDTH, y * HEIGHT, width * WIDTH, width * HEIGHT].map(Math.round).join(' ');
  const flipped = (ink: Ink) =>
    (game.appId + shot) % 2
      ? game.draw(ink)
      : `<g transform="matrix(-1 0 0 1 ${WIDTH} 0)">${game.draw(ink)}</g>`;
  return paint(flipped, {
    box: seen,
    size,
    bare: true,
    above: `<rect width="100%" height="100%" fill="${tint}"/><g transform="scale(${size[0] / 600})">${display(shot, colour)}</g>`,
  });
}
