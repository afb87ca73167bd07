import { mix } from '@/core/numbers';
import { clouds, noise } from './noise';
import type { Surface } from './painter';

/**
 * Upholstery, 0.4 m of it, to be multiplied with the piece's colour.
 * The threads vanish with distance; the broad mottling stays and keeps large cushions from looking like plastic.
 */
export const fabric: Surface = {
  size: [512, 512],
  metres: 0.4,
  at(u, v) {
    const n = 100;
    const x = u * n;
    const y = v * n;
    const over = (Math.floor(x) + Math.floor(y)) % 2 === 0;
    const [a, b] = over ? [x, y] : [y, x];
    const bulge = Math.sin((a % 1) * Math.PI) ** 0.6 * (0.72 + 0.28 * Math.sin((b % 1) * Math.PI));
    const thread = noise(u, v, over ? n : 18, over ? 18 : n, 3);
    const soft = clouds(u, v, 4, 4, 5);
    const tone = mix(0.84, 1, bulge) * (0.86 + 0.14 * thread) * (0.93 + 0.12 * soft);
    return { colour: [tone, tone * 0.995, tone * 0.985], relief: bulge * 0.5 };
  },
};
