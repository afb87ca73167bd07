/*
 * Stands a painted ball on a turned wooden foot with a brass ring around it. The map is no
 * picture: each vertex of the ball is measured against the round countries in LAND and takes a
 * land, shore or sea colour.
 */
import { BufferAttribute, Color, SphereGeometry, TorusGeometry } from 'three';
import { GOLD } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

/** Land as a few round countries that melt together: middle of each in degrees, and how far it reaches. */
const LAND = [
  [100, 45, 34],
  [80, 30, 20],
  [62, -15, 24],
  [70, -38, 12],
  [-15, 50, 22],
  [-25, 15, 28],
  [-20, -12, 18],
  [-75, 48, 36],
  [-105, 25, 20],
  [-130, -25, 18],
  [170, 62, 20],
  [0, -88, 20],
] as const;

export const globe: Piece =
  ({ cachedGeometry, cylinder, finish, mesh, metal, metalCylinder, track }) =>
  (group, _item, colour) => {
    cylinder(0.18, 0.2, 0.04, [0, 0.02, 0], '#3a2a20', group).material = finish('wood', '#3a2a20');
    cylinder(0.026, 0.04, 0.62, [0, 0.35, 0], '#5a3b26', group).material = finish('wood', '#5a3b26');
    for (const y of [0.06, 0.35, 0.64]) metalCylinder(0.045, 0.02, [0, y, 0], GOLD, 0.25, group);
    // Tracked rather than cached by name, because the vertex colours written below depend on this
    // piece's own colour.
    const ball = track(new SphereGeometry(0.25, 72, 48));
    const at = ball.getAttribute('position');
    const tint = new Float32Array(at.count * 3);
    const [sea, land, shore] = [new Color(colour), new Color('#4f9a5a'), new Color('#d9c79a')];
    for (let i = 0; i < at.count; i++) {
      const [x, y, z] = [at.getX(i) / 0.25, at.getY(i) / 0.25, at.getZ(i) / 0.25];
      let most = -1;
      for (const [east, north, reach] of LAND) {
        const [a, b] = [(east * Math.PI) / 180, (north * Math.PI) / 180];
        // Dot product of two unit vectors, the cosine of the angle between vertex and country.
        // Longitude 0 faces +z.
        const near = x * Math.cos(b) * Math.sin(a) + y * Math.sin(b) + z * Math.cos(b) * Math.cos(a);
        const ragged = 4 * Math.sin(x * 9 + y * 7) * Math.sin(z * 11 - y * 5);
        // The score is the degrees left inside a country's edge, which wavers by up to 4. At reach
        // 34, a vertex 30 degrees away scores 4 and is land; at 33 it scores 1 and is shore. The
        // min keeps a rounding error above 1 from turning acos into NaN.
        most = Math.max(most, reach + ragged - (Math.acos(Math.min(1, near)) * 180) / Math.PI);
      }
      (most > 2.5 ? land : most > 0 ? shore : sea).toArray(tint, i * 3);
      if (most > -7 && most <= 0)
        for (let k = 0; k < 3; k++) tint[i * 3 + k] = (tint[i * 3 + k] as number) * 1.5;
    }
    ball.setAttribute('color', new BufferAttribute(tint, 3));
    mesh(ball, finish('polish', '#ffffff'), [0, 0.95, 0], group).rotation.z = -0.4;
    const ring = mesh(
      cachedGeometry('meridian', () => new TorusGeometry(0.272, 0.009, 8, 56)),
      metal(GOLD, 0.25),
      [0, 0.95, 0],
      group,
    );
    ring.rotation.z = 0.4;
  };
