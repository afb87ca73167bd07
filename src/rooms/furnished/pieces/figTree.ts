import { Vector3 } from 'three';
import { figStage } from '@/core/den/fig';
import { seededRandom } from '@/core/three/random';
import { bentTube } from '@/rooms/three/shapes';
import { type Leaf, leaves } from '../kit/leaves';
import type { Piece } from '../tools/types';

/** Grows with the weeks since its owner planted it: from six leaves at the knee to a tree above the head. */
export const figTree: Piece = (den) => (group, item, colour) => {
  const { cachedGeometry, finish, mesh, shade } = den;
  const stage = figStage(item.planted);
  den.pot(group, 0.2, 0.15, 0.36, '#b8673f');
  const tall = 0.3 + 0.17 * stage;
  // A slight sway, the same all the way up, so that branches know where the trunk is.
  const sway = (y: number): [x: number, z: number] => [
    0.018 * Math.sin((y - 0.36) * 4.2) * Math.min(1, tall),
    0.014 * Math.sin((y - 0.36) * 3.1 + 0.4) * Math.min(1, tall) - 0.005,
  ];
  const trunk = [0, 0.25, 0.5, 0.75, 1].map((share): [number, number, number] => {
    const y = 0.34 + share * (tall + 0.02);
    const [x, z] = sway(y);
    return [x, y, z];
  });
  const thick = 0.011 + 0.0016 * stage;
  mesh(
    cachedGeometry(`fig trunk ${stage}`, () => bentTube(trunk, thick, 16, 10)),
    finish('wood', '#7a5a3a'),
    [0, 0, 0],
    group,
  );
  const random = seededRandom(13 + stage);
  const greens = [shade(colour, 0.55), shade(colour, 0.9), shade(colour, 1.25)];
  const list: Leaf[] = [];
  const count = 6 + 5 * stage;
  for (let branch = 0; branch < count; branch++) {
    const share = branch / count;
    const heading = 2.4 * branch + random();
    const y = 0.5 + share * (tall - 0.1) + 0.08 * random();
    const reach = 0.06 + 0.22 * Math.min(share, 0.6) + 0.012 * stage;
    const [x, z] = sway(y);
    const tip = new Vector3(x + Math.cos(heading) * reach, y + 0.03, z + Math.sin(heading) * reach);
    // The blade covers the outer half of its twig: bare sticks would make a dead tree of it.
    const stalk = tip.clone().lerp(new Vector3(x, y, z), 0.5);
    mesh(
      bentTube(
        [[x, Math.min(y - 0.02, 0.36 + tall), z], [(x + stalk.x) / 2, y, (z + stalk.z) / 2], stalk.toArray()],
        0.005,
        6,
        5,
      ),
      finish('wood', '#6b4a2a'),
      [0, 0, 0],
      group,
    );
    const top = share > 0.85;
    list.push({
      from: stalk,
      toward: new Vector3(Math.cos(heading), top ? 1.9 : 0.7 + 0.5 * random(), Math.sin(heading)),
      length: (0.27 + 0.016 * stage) * (top ? 0.85 : 1.15 - 0.2 * share),
      width: (0.18 + 0.012 * stage) * (top ? 0.8 : 1),
      colour: (branch % 3 ? greens[1 + (branch % 2)] : greens[0]) as string,
      droop: top ? 0.1 : 0.3 + 0.2 * random(),
      tip: 0.3,
    });
  }
  // In tiers, each lit from its own middle: one middle for the whole tree turns the lowest leaves grey.
  for (let from = 0; from < count; from += 6) {
    const tier = list.slice(from, from + 6);
    const low = Math.min(...tier.map((leaf) => leaf.from.y));
    mesh(leaves(tier, new Vector3(0, low - 0.22, 0), 0.66), finish('leaf', '#ffffff'), [0, 0, 0], group);
  }
};
