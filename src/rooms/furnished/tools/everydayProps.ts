/*
 * Holds the builders of plain household things, looked up by prop name. Each builder draws into
 * the group it is handed, from y 0 upward, so the caller only has to place that group. Turned and
 * ring shapes come from the geometry cache under a fixed name, so their form must not depend on
 * colour; colour goes in through the material.
 */
import { TorusGeometry } from 'three';
import { turned } from '@/rooms/three/shapes';
import type { BuildProp } from './keepsakes';

/**
 * Pairs of radius and height. The line climbs the outside to the lip at 0.165, then comes down the
 * inside to the axis at 0.099, which makes the cup hollow with a closed floor.
 */
const TROPHY_CUP_PROFILE = [
  [0, 0],
  [0.032, 0],
  [0.033, 0.006],
  [0.014, 0.016],
  [0.008, 0.03],
  [0.008, 0.052],
  [0.016, 0.058],
  [0.008, 0.066],
  [0.01, 0.074],
  [0.03, 0.082],
  [0.048, 0.098],
  [0.058, 0.125],
  [0.062, 0.155],
  [0.067, 0.162],
  [0.063, 0.165],
  [0.057, 0.158],
  [0.052, 0.13],
  [0.04, 0.106],
  [0, 0.099],
] as const;

/** What lies about in most homes. Each stands on the origin of its own group. */
export const EVERYDAY_PROPS: Record<string, BuildProp> = {
  book({ box }, at, colour, light) {
    box([0.05, 0.24, 0.17], [0, 0.12, 0], colour, 0, at);
    box([0.0505, 0.02, 0.171], [0, 0.2, 0], light, 0, at);
    box([0.045, 0.22, 0.16], [0.066, 0.108, 0], light, 0, at).rotation.z = 0.15;
  },
  bookStack({ box }, at, colour, light) {
    for (let n = 0; n < 4; n++) {
      const width = 0.2 - 0.015 * n;
      const y = 0.0225 + 0.045 * n;
      // The sine gives turns that look careless but are the same each time: about 0, 0.09, -0.12
      // and 0.07 radians.
      const turn = 0.12 * Math.sin(n * 2.3);
      box([width, 0.042, 0.15], [0.01 * (n % 2), y, 0], n % 2 ? light : colour, 0, at).rotation.y = turn;
      // The pages are thinner and narrower than the cover but sit 0.002 further forward, so they
      // show only as a pale strip at the front.
      box([width - 0.012, 0.03, 0.15], [0.01 * (n % 2) + 0.004, y, 0.002], '#efe6d2', 0, at).rotation.y =
        turn;
    }
  },
  mug(den, at, colour) {
    den.cylinder(0.042, 0.037, 0.09, [0, 0.045, 0], colour, at);
    // The drink reaches 0.091, just above the mug's top at 0.09, or the mug would hide it.
    den.cylinder(0.035, 0.035, 0.004, [0, 0.089, 0], '#5a3420', at);
    const ring = den.mesh(
      den.cachedGeometry('mug handle', () => new TorusGeometry(0.026, 0.006, 8, 16)),
      den.material(colour),
      [0.048, 0.046, 0],
      at,
    );
    ring.scale.x = 0.8;
  },
  plant(den, at, colour) {
    den.cylinder(0.05, 0.036, 0.08, [0, 0.04, 0], '#b8673f', at);
    den.foliage(at, 0.08, 0.11, colour, 0.2);
  },
  candle(den, at, colour) {
    den.cylinder(0.035, 0.035, 0.12, [0, 0.06, 0], colour, at);
    den.ellipsoid([0, 0.145, 0], [0.009, 0.022, 0.009], '#ffb347', at, false, true);
  },
  trophy(den, at, colour) {
    den.box([0.1, 0.045, 0.1], [0, 0.0225, 0], '#1b1a1a', 0, at);
    den.box([0.076, 0.03, 0.076], [0, 0.06, 0], '#2a2624', 0, at);
    den.metalBox([0.06, 0.02, 0.004], [0, 0.0225, 0.051], '#c9a85a', 0.35, at);
    den.mesh(
      den.cachedGeometry('cup', () => turned(TROPHY_CUP_PROFILE, 32)),
      den.metal(colour),
      [0, 0.075, 0],
      at,
    );
    // The handles are whole rings centred near the cup's wall, so about half of each stands out.
    for (const x of [-0.06, 0.06])
      den.mesh(
        den.cachedGeometry('cup handle', () => new TorusGeometry(0.026, 0.005, 8, 16)),
        den.metal(colour),
        [x, 0.21, 0],
        at,
      );
  },
};
