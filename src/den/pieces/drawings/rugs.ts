/*
 * Pieces that lie on the floor, from above. The two rugs also use an accent colour; without one,
 * which includes one that `cleanLook` dropped, `rugPatternColor` derives it from the rug's own
 * colour.
 */
import { rugPatternColor } from '@/core/den/itemOptions';
import type { DrawPiece } from '../drawPiece';
import { disc, layers, petal, repeat, ring, shade } from './shapes';
import { weaves } from './weaves';

export const rugs = {
  catBed: (c) =>
    layers(
      disc(0, 0, 33, c),
      disc(0, 0, 22, shade(c, 0.45)),
      '<path d="M-13 6C-16-8-4-15 7-11S18 6 10 12-8 15-13 6z" fill="#5c5664" stroke="#3a3544"/><path d="M10 10C4 17-10 15-14 7" fill="none" stroke="#7c7686" stroke-width="5" stroke-linecap="round"/><path d="M2-12l-1-7 6 4 6-3 1 7z" fill="#5c5664"/><circle cx="8" cy="-8" r="7" fill="#6a6472"/>',
    ),

  plushie: (c) =>
    layers(
      disc(-9, -11, 4.5, c),
      disc(9, -11, 4.5, c),
      disc(0, 7, 9, c),
      disc(-9, 9, 4, c),
      disc(9, 9, 4, c),
      disc(0, -4, 10, shade(c, 0.1)),
      '<circle cx="-3.5" cy="-4" r="1.3" fill="#3a2420"/><circle cx="3.5" cy="-4" r="1.3" fill="#3a2420"/><ellipse cy="0" rx="3.5" ry="2.5" fill="#fff3df"/>',
    ),

  // The petals reach from 15 to 77, between the middle disc of 12 and the ring at 86.
  rugRound(c, { accentColor }) {
    const accent = accentColor ?? rugPatternColor(c);
    return layers(
      `<circle r="129" fill="${c}"/>`,
      ring(0, 0, 121, accent, 9),
      ring(0, 0, 107, accent, 1.8),
      repeat(12, (i) => petal(i * 30, 46, 11, 31, i % 2 ? accent : shade(accent, -0.18))),
      ring(0, 0, 86, accent, 2, 0.6),
      disc(0, 0, 12, accent),
    );
  },

  rugRect(c, { accentColor, variant }) {
    const accent = accentColor ?? rugPatternColor(c);
    const weave = weaves[variant as keyof typeof weaves] ?? weaves.classic;
    // Threads 6 apart run from -96 to 96. Those on the left end at -144, 2 inside the rug's edge,
    // and the rug is drawn over them, so no gap shows.
    const fringe = repeat(33, (i) => `M-154 ${-96 + i * 6}h10M144 ${-96 + i * 6}h10`);
    return layers(
      `<path d="${fringe}" stroke="${shade(accent, 0.2)}" stroke-width="2"/>`,
      `<rect x="-146" y="-99" width="292" height="198" rx="3" fill="${c}"/>`,
      weave(292, 198, c, accent),
    );
  },
} satisfies Record<string, DrawPiece>;
