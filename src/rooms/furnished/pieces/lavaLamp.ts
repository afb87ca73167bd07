/*
 * Builds a lava lamp on a wooden stand and keeps its wax moving. The BOTTLE table shapes the
 * liquid and the glass, and bottleRadius reads the same table to hold the blobs inside, so a
 * change to it moves all three. The wax is one instanced mesh whose matrices are rewritten by a
 * step enlisted with the den. Everything in the lamp subgroup is measured before its scale of
 * 0.78.
 */
import {
  BackSide,
  BufferAttribute,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { blend } from '@/core/three/colour';
import { GOLD } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import { animated, motionOf } from '../tools/motion';
import type { Piece } from '../tools/types';

/** Radius of the bottle at each height. */
const BOTTLE = [
  [0.05, 0.24],
  [0.056, 0.32],
  [0.07, 0.46],
  [0.075, 0.58],
  [0.066, 0.72],
  [0.052, 0.85],
  [0.038, 0.95],
  [0.03, 1],
] as const;
/**
 * Counts the rising blobs; the mesh has one instance more, for the pool of wax at the bottom.
 */
const BLOBS = 6;

/**
 * Interpolates linearly between neighbouring rows of BOTTLE. At 0.39, halfway from 0.32 to 0.46,
 * the radius is halfway from 0.056 to 0.07, which is 0.063. Heights outside 0.24 to 1 give 0.03.
 */
function bottleRadius(height: number) {
  let [radius, from] = BOTTLE[0] as readonly [number, number];
  for (const [next, to] of BOTTLE) {
    // The first row is compared with itself, and to > from skips it; otherwise a height of 0.24
    // would divide zero by zero.
    if (height >= from && height <= to && to > from)
      return radius + ((next - radius) * (height - from)) / (to - from);
    [radius, from] = [next, to];
  }
  return 0.03;
}

export const lavaLamp: Piece = (den) => (group, _item, colour) => {
  const { cachedGeometry, finish, glow, halo, mesh, metal, ownMaterial, shade, track } = den;
  const stand = turned([
    [0, 0],
    [0.15, 0],
    [0.155, 0.012],
    [0.15, 0.03],
    [0.06, 0.05],
    [0.032, 0.09],
    [0.028, 0.24],
    [0.04, 0.3],
    [0.03, 0.36],
    [0.03, 0.47],
    [0.05, 0.51],
    [0.15, 0.53],
    [0.16, 0.545],
    [0.155, 0.56],
    [0, 0.56],
  ]);
  mesh(stand, finish('wood', '#6b4a2c'), [0, 0, 0], group);

  const lamp = new Group();
  group.add(lamp);
  lamp.position.set(0, 0.56, 0);
  lamp.scale.setScalar(0.78);
  const tin = metal(shade(blend(colour, GOLD, 0.5), 0.6), 0.28);
  const foot = turned([
    [0, 0],
    [0.1, 0],
    [0.102, 0.008],
    [0.062, 0.13],
    [0.055, 0.16],
    [0.056, 0.2],
    [0.06, 0.24],
    [0.05, 0.245],
  ]);
  mesh(foot, tin, [0, 0, 0], lamp);
  const cap = turned([
    [0.034, 0.985],
    [0.037, 0.99],
    [0.024, 1.09],
    [0.02, 1.1],
    [0, 1.1],
  ]);
  mesh(cap, tin, [0, 0, 0], lamp);

  // The liquid is brightest at the bulb. Only its far side is drawn: a dark ground that the wax glows before.
  const liquid = turned(
    BOTTLE.map(([radius, height]) => [radius * 0.96, height] as const),
    28,
  );
  const at = liquid.getAttribute('position');
  const light = new Float32Array(at.count * 3);
  // Brightness falls from 0.87 at height 0.24 to 0.12 at height 1, and faster near the bottom:
  // halfway up it is already about 0.39.
  for (let i = 0; i < at.count; i++)
    light.fill(0.12 + 0.75 * (1 - (at.getY(i) - 0.24) / 0.76) ** 1.5, i * 3, i * 3 + 3);
  liquid.setAttribute('color', new BufferAttribute(light, 3));
  const glowing = track(
    new MeshBasicMaterial({
      color: shade(colour, 0.4),
      vertexColors: true,
      side: BackSide,
    }),
  );
  const inside = mesh(liquid, glowing, [0, 0, 0], lamp);
  const glass = mesh(turned(BOTTLE, 28), den.glass('#f2f8ff', 0.16), [0, 0, 0], lamp);
  glass.renderOrder = 1;
  inside.castShadow = glass.castShadow = false;

  const wax = ownMaterial('glow', blend(colour, '#ffb347', 0.3));
  wax.emissiveIntensity = 1.6;
  wax.roughness = 0.25;
  const ball = cachedGeometry('wax', () => {
    const made = new SphereGeometry(1, 18, 14);
    // A sphere of 18 by 14 segments has 19 by 15 vertices, with three colour parts for each. The
    // array must follow when the segments change.
    const [points, tint] = [made.getAttribute('position'), new Float32Array(19 * 15 * 3)];
    // Lit from the bulb below: the under side of each blob is the bright one.
    for (let i = 0; i < points.count; i++) tint.fill(0.95 - 0.4 * points.getY(i), i * 3, i * 3 + 3);
    made.setAttribute('color', new BufferAttribute(tint, 3));
    return made;
  });
  const blobs = animated(new InstancedMesh(ball, wax, BLOBS + 1));
  track(blobs);
  // The instances move all the time, so bounds computed once would no longer fit them.
  blobs.frustumCulled = false;
  lamp.add(blobs);
  halo(lamp, [0, 0.55, 0], 0.95, colour, 0.3);
  glow(group, [0, 0.95, 0.1], colour, 1.4, 3.2);

  // These objects are reused in every step to avoid new allocations; setMatrixAt copies the
  // numbers out, so one matrix can serve all instances.
  const [place, still, size] = [new Vector3(), new Quaternion(), new Vector3()];
  const matrix = new Matrix4();
  den.enlist(motionOf(den).steps, (time) => {
    blobs.setMatrixAt(
      BLOBS,
      matrix.compose(
        place.set(0, 0.3, 0),
        still,
        size.set(0.055, 0.035 + 0.006 * Math.sin(0.35 * time), 0.055),
      ),
    );
    for (let k = 0; k < BLOBS; k++) {
      // Each blob swings between 0.36 and 0.91, with its own speed and phase so that they don't
      // move in step.
      const height = 0.36 + (0.55 * (Math.sin(time * (0.17 + 0.045 * k) + 1.9 * k + 1) + 1)) / 2;
      // The first blob is 0.016 larger than the others. Above 0.78 blobs shrink, to about 84% at
      // 0.91, since the bottle narrows there.
      const s =
        (0.026 + 0.02 * Math.sin(0.5 * time + k) ** 2 + (k ? 0 : 0.016)) *
        (1 - 1.2 * Math.max(0, height - 0.78));
      // What the blob's own radius leaves free is its room to wander, never below zero. Sideways
      // movement in x and z can peak together, which makes the offset 1.41 times as long; the
      // factor 0.7 keeps even that inside.
      const room = 0.7 * Math.max(0, 0.93 * bottleRadius(height) - s);
      place.set(room * Math.sin(0.31 * time + 2 * k), height, room * Math.cos(0.27 * time + k));
      blobs.setMatrixAt(
        k,
        matrix.compose(place, still, size.set(s, s * (1.2 + 0.35 * Math.sin(0.9 * time + k)), s)),
      );
    }
    blobs.instanceMatrix.needsUpdate = true;
  });
};
