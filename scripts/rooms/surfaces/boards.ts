import { smoothstep } from '@/core/numbers';
import { clouds, hash, noise } from './noise';
import { dim, hex, mixTone, type Surface } from './painter';

const TONES = ['#b98f62', '#c59c70', '#a97f55', '#cda87c', '#b78a5b', '#bf9a72'].map(hex);
const ACROSS = 24;

/** Oak boards, 4 m of floor: each has its own tone, grain and end joint, so the eye finds no repeat. */
export const boards: Surface = {
  size: [1280, 1280],
  metres: 4,
  at(u, v) {
    const lane = Math.floor(u * ACROSS);
    const side = u * ACROSS - lane;
    // Two or three boards to a lane; the shift of the first joint differs from lane to lane.
    const count = hash(lane, 1) < 0.5 ? 2 : 3;
    const along = (v + hash(lane, 2)) * count;
    const board = Math.floor(along) % count;
    const end = along - Math.floor(along);
    const id = lane * 7 + board;
    const warp = noise(u, v, ACROSS * 2, 9, id) - 0.5;
    // Growth rings, cut lengthwise: slow arches near the middle of the board, tight lines at its sides.
    const rings =
      Math.abs((((side - 0.3 - 0.4 * hash(id, 3) + warp * 0.35) * (5 + 5 * hash(id, 4)) + 40) % 1) - 0.5) * 2;
    const fibre = noise(u, v, 420, 14, id) * 0.6 + noise(u, v, 800, 30, id + 1) * 0.4;
    const pores = smoothstep(0.74, 0.92, noise(u, v, 620, 46, id + 2));
    let tone = mixTone(
      TONES[Math.floor(hash(id, 5) * TONES.length)] as [number, number, number],
      hex('#d3b083'),
      hash(id, 6) * 0.35,
    );
    tone = dim(tone, 0.92 + 0.16 * hash(id, 7) + 0.05 * (clouds(u, v, 6, 6, 3) - 0.5));
    tone = mixTone(tone, dim(tone, 0.74), 0.42 * smoothstep(0.35, 1, rings) * (0.5 + fibre * 0.5));
    tone = dim(tone, 0.95 + 0.1 * fibre - 0.13 * pores);
    const gap = Math.min(side, 1 - side) / ACROSS;
    const joint = Math.min(end, 1 - end) / count;
    const edge = Math.min(gap, joint) * 4;
    const seam = 1 - smoothstep(0.0008, 0.0032, edge);
    return {
      colour: mixTone(tone, hex('#4a2f1c'), 0.75 * seam),
      relief:
        -1.2 * seam -
        0.25 * pores +
        0.12 * fibre +
        0.25 * smoothstep(0, 0.012, edge) +
        0.6 * noise(u, v, 12, 3, 9),
    };
  },
};
