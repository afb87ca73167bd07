/*
 * Paints three tiles of outdoor ground. Each painter works point by point from u and v alone:
 * noise and cells pick the colour, and the same values then give the relief, so that bumps and
 * tints fall in the same places.
 */
import { smoothstep } from '@/core/numbers';
import { cells, clouds, hash, noise } from './noise';
import { dim, hex, mixTone, type Point, type Surface } from './painter';

/**
 * Lays one scattering of leaves over a colour. A cell whose id is below `share` gets a leaf,
 * tinted at 0.8 up to a `first` of 0.16 and fading out by 0.22; elsewhere the colour passes
 * through unchanged.
 */
const litter = (u: number, v: number, colour: Point['colour'], seed: number, share: number, tint: string) => {
  const leaf = cells(u, v, 26, 26, seed, 0.9);
  return leaf.id < share
    ? mixTone(colour, hex(tint), 0.8 * (1 - smoothstep(0.16, 0.22, leaf.first)))
    : colour;
};

/** Forest floor, 4 m of it: moss and short grass over earth, with fallen leaves. */
export const meadow: Surface = {
  size: [768, 768],
  metres: 4,
  at(u, v) {
    const patch = clouds(u, v, 4, 4, 1);
    // The finer noise is read along the diagonals. `v - u` can fall almost to -1, and adding 1
    // keeps the remainder from going negative.
    const blades =
      noise(u, v, 150, 150, 3) * 0.45 + clouds((u + v) % 1, (v - u + 1) % 1, 60, 60, 4, 3) * 0.55;
    let colour = mixTone(hex('#66784f'), hex('#8f9862'), clouds(u, v, 9, 9, 6));
    colour = mixTone(colour, hex('#7a6446'), 0.75 * smoothstep(0.56, 0.7, patch));
    colour = dim(colour, 0.62 + 0.6 * blades);
    colour = litter(u, v, colour, 5, 0.13, '#a9763f');
    colour = litter(u, v, colour, 6, 0.08, '#8a5a34');
    return { colour, relief: blades * 16 + patch * 18 };
  },
};

/** Trodden flagstones in sand, 4 m of them. */
export const cobble: Surface = {
  size: [768, 768],
  metres: 4,
  at(u, v) {
    const bend = 0.02 * (clouds(u, v, 8, 8, 2) - 0.5);
    const stone = cells((u + bend + 1) % 1, (v - bend + 1) % 1, 11, 11, 4, 0.7);
    // Where `second` and `first` differ by 0.03 or less there is bare sand; from 0.2 on it is all
    // stone.
    const top = smoothstep(0.03, 0.2, stone.second - stone.first);
    const grain = clouds(u, v, 24, 24, 7);
    const face = mixTone(hex('#a89782'), hex('#c8a98a'), stone.id);
    const sand = mixTone(hex('#7d664c'), hex('#93805c'), grain);
    const colour = mixTone(sand, dim(face, 0.8 + 0.35 * grain), top);
    return {
      colour,
      relief: top * 12 + grain * 6 + hash(Math.floor(stone.id * 999), 1) * 4 * top,
    };
  },
};

/** A path of earth and small stones, 2.6 m of it. */
export const trail: Surface = {
  size: [512, 512],
  metres: 2.6,
  at(u, v) {
    const stone = cells(u, v, 22, 22, 3, 0.9);
    // Ids under 0.3 become pebbles, so `stone.id * 3` stays below 0.9 in their tint.
    const pebble = stone.id < 0.3 ? 1 - smoothstep(0.2, 0.3, stone.first) : 0;
    const earth = clouds(u, v, 7, 7, 8, 5);
    let colour = mixTone(hex('#8f7152'), hex('#c09b70'), earth);
    colour = mixTone(colour, mixTone(hex('#a79a89'), hex('#d2c2aa'), stone.id * 3), pebble * 0.85);
    return {
      colour: dim(colour, 0.88 + 0.2 * noise(u, v, 150, 150, 9)),
      relief: pebble * 9 + earth * 14,
    };
  },
};
