/*
 * Builds a telescope on a wooden tripod, with a tray of small things between the legs. Nested
 * groups carry the angles: each leg is built once facing +z and turned to its heading, while the
 * tube group pivots on the fork's axle and takes the barrel, eyepiece and finder with it. Parts
 * added to the tube therefore use its own axis, with y running from the eye end to the lens.
 */
import { Group, TorusGeometry } from 'three';
import { GOLD } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import type { Piece } from '../tools/types';

/**
 * The brass here is the shared gold, while the steel is a grey of its own that doesn't follow the
 * shared metals.
 */
const BRASS = GOLD;
const STEEL = '#9aa1ab';
const QUARTER = Math.PI / 2;
/** From a leg's foot to its hinge. */
const SLANT = Math.atan2(0.22, 0.96);

export const telescope: Piece = (den) => (group, _item, colour) => {
  const {
    cachedGeometry,
    cylinder,
    ellipsoid,
    finish,
    mesh,
    metal,
    metalBox,
    metalCylinder,
    shade,
    woodBox,
  } = den;
  for (const heading of [30, 150, 270]) {
    const leg = new Group();
    leg.rotation.y = (heading * Math.PI) / 180;
    group.add(leg);
    // Two slats above, one that slides between them below.
    for (const x of [-0.021, 0.021])
      woodBox([0.014, 0.6, 0.026], [x, 0.69, 0.114], '#8a5f3c', leg, 0.004).rotation.x = -SLANT;
    // At 0.024 wide it fits the 0.028 gap between the upper slats.
    woodBox([0.024, 0.6, 0.022], [0, 0.32, 0.199], '#6b4a2c', leg, 0.004).rotation.x = -SLANT;
    // Both heights lie where upper and lower slats overlap, roughly 0.40 to 0.61.
    for (const y of [0.42, 0.58]) {
      // Follows the leg's slope, 0.22 over 0.96 or about 0.229: at height 0.58 the clamp sits at z
      // 0.137.
      const clamp = metalBox([0.062, 0.022, 0.034], [0, y, 0.05 + (0.96 - y) * 0.229], BRASS, 0.25, leg);
      clamp.rotation.x = -SLANT;
    }
    metalCylinder(0.02, 0.07, [0, 0.965, 0.05], BRASS, 0.25, leg).rotation.z = QUARTER;
    ellipsoid([0, 0.02, 0.268], [0.02, 0.02, 0.02], '#101012', leg);
    metalBox([0.008, 0.006, 0.13], [0, 0.415, 0.08], STEEL, 0.35, leg);
  }
  metalCylinder(0.05, 0.06, [0, 0.96, 0], STEEL, 0.35, group);
  cylinder(0.17, 0.17, 0.01, [0, 0.42, 0], '#3a3f46', group);
  mesh(
    cachedGeometry('tray rim', () => new TorusGeometry(0.17, 0.007, 6, 40)),
    metal(BRASS, 0.25),
    [0, 0.427, 0],
    group,
  ).rotation.x = QUARTER;
  // Two spare eyepieces and a cup of tea for long nights.
  cylinder(0.017, 0.02, 0.045, [0.09, 0.447, 0.04], '#1b1d22', group);
  cylinder(0.014, 0.016, 0.035, [0.05, 0.442, 0.1], '#1b1d22', group);
  cylinder(0.034, 0.03, 0.07, [-0.08, 0.46, 0.06], '#d9694a', group);
  cylinder(0.028, 0.028, 0.003, [-0.08, 0.495, 0.06], '#5a3420', group);

  metalCylinder(0.032, 0.12, [0, 1.03, 0], STEEL, 0.35, group);
  for (const x of [-0.062, 0.062]) metalBox([0.016, 0.15, 0.05], [x, 1.13, 0], STEEL, 0.35, group);
  metalBox([0.14, 0.016, 0.05], [0, 1.065, 0], STEEL, 0.35, group);
  metalCylinder(0.014, 0.17, [0, 1.17, 0], STEEL, 0.35, group).rotation.z = QUARTER;
  for (const x of [-0.095, 0.095])
    metalCylinder(0.026, 0.022, [x, 1.17, 0], BRASS, 0.25, group).rotation.z = QUARTER;

  const tube = new Group();
  // The group's origin is the axle at height 1.17, so changing the tilt swings the tube about the
  // fork and not about the floor.
  tube.position.set(0, 1.17, 0);
  // Tips the lens end forwards, about 41 degrees from upright.
  tube.rotation.x = 0.72;
  group.add(tube);
  // The profile climbs the outside to the lip at 0.67, then turns back down inside to 0.42, which
  // gives the open end a real inner wall.
  const barrel = cachedGeometry('telescope barrel', () =>
    turned(
      [
        [0.036, -0.46],
        [0.038, -0.34],
        [0.05, -0.3],
        [0.052, 0.3],
        [0.056, 0.34],
        [0.066, 0.37],
        [0.07, 0.4],
        [0.07, 0.67],
        [0.064, 0.67],
        [0.06, 0.42],
      ],
      36,
    ),
  );
  mesh(barrel, finish('polish', colour), [0, 0, 0], tube);
  const ring = (y: number, radius: number, height: number, tint: string) =>
    metalCylinder(radius, height, [0, y, 0], tint, 0.25, tube);
  mesh(
    cachedGeometry('telescope lip', () => new TorusGeometry(0.067, 0.006, 8, 40)),
    metal(BRASS, 0.25),
    [0, 0.672, 0],
    tube,
  ).rotation.x = QUARTER;
  for (const y of [-0.2, 0.1, 0.3]) ring(y, 0.054, 0.022, BRASS);
  for (const y of [-0.08, 0.12]) ring(y, 0.057, 0.014, STEEL);
  // A dark disc that fills the inner wall's radius at this height, so nobody looks down into an
  // empty barrel.
  cylinder(0.061, 0.061, 0.004, [0, 0.5, 0], '#0d0f16', tube);
  // The new material replaces the one made from the first colour.
  ellipsoid([0, 0.6, 0], [0.06, 0.014, 0.06], '#6a4cff', tube).material = finish('polish', '#5b43d0');
  metalBox([0.03, 0.3, 0.016], [0, 0.02, -0.06], STEEL, 0.35, tube);
  ring(-0.42, 0.04, 0.05, '#dfe3e8');
  metalCylinder(0.026, 0.12, [0, -0.5, 0], '#dfe3e8', 0.2, tube);
  for (const x of [-0.055, 0.055])
    metalCylinder(0.016, 0.02, [x, -0.43, 0], BRASS, 0.25, tube).rotation.z = QUARTER;
  // The eyepiece turns up to whoever stands behind.
  const eye = new Group();
  eye.position.set(0, -0.56, 0);
  // Counted from the tube, so the two tilts add up: 0.72 minus 0.95 leaves the eyepiece 0.23
  // radians from upright, leaning backwards. A new tube tilt changes this too.
  eye.rotation.x = -0.95;
  tube.add(eye);
  ellipsoid([0, 0, 0], [0.032, 0.032, 0.032], '#17181c', eye);
  cylinder(0.024, 0.02, 0.08, [0, 0.045, 0], '#17181c', eye);
  cylinder(0.03, 0.026, 0.02, [0, 0.09, 0], '#26282e', eye);
  ellipsoid([0, 0.1, 0], [0.018, 0.004, 0.018], '#3a8a5a', eye);

  const finder = new Group();
  finder.position.set(0.035, -0.16, -0.085);
  // As a child of the tube with no turn of its own, the finder stays parallel to the barrel at any
  // tilt.
  tube.add(finder);
  const small = shade(colour, 0.8);
  cylinder(0.018, 0.015, 0.2, [0, 0, 0], small, finder).material = finish('polish', small);
  cylinder(0.022, 0.02, 0.04, [0, 0.11, 0], small, finder).material = finish('polish', small);
  for (const y of [-0.05, 0.05]) {
    metalCylinder(0.022, 0.01, [0, y, 0], STEEL, 0.35, finder);
    metalBox([0.008, 0.01, 0.04], [-0.006, y, 0.025], STEEL, 0.35, finder);
  }
};
