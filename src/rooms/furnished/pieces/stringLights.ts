/*
 * Hangs fifteen glowing bulbs on a cord along the wall. One height curve, hang, places the cord,
 * the sockets, the bulbs and the painted halos, so they sag together. The halos share a single
 * additive plane, and a wall wash and a lamp further out add the light.
 */
import {
  AdditiveBlending,
  CatmullRomCurve3,
  MeshBasicMaterial,
  PlaneGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { radialFade } from '@/core/three/paint';
import { wallWash } from '../tools/motion';
import type { Piece } from '../tools/types';

const BULBS = ['#ffd98a', '#ffb7a0', '#fff1c4'];

export const stringLights: Piece = (den) => (group) => {
  const { cylinder, ellipsoid, finish, glow, mesh, srgbTexture, track } = den;
  // Takes a bulb number from 0 to 14, halves allowed. The squared sine gives two equal sags: 3.05
  // at bulbs 0, 7 and 14, and 2.93 at 3.5 and 10.5.
  const hang = (k: number) => 3.05 - 0.12 * Math.sin((2 * Math.PI * k) / 14) ** 2;
  const points = Array.from(
    { length: 29 },
    (_, n) => new Vector3(-1.5 + (3 * n) / 28, hang(n / 2) + 0.045, 0.06),
  );
  mesh(
    new TubeGeometry(new CatmullRomCurve3(points), 56, 0.004, 5),
    finish('plain', '#3a2a20'),
    [0, 0, 0],
    group,
  );
  for (let k = 0; k < 15; k++) {
    const x = -1.5 + (3 * k) / 14;
    cylinder(0.012, 0.014, 0.028, [x, hang(k) + 0.03, 0.06], '#3a2a20', group);
    ellipsoid(
      [x, hang(k) - 0.015, 0.06],
      [0.026, 0.036, 0.026],
      BULBS[k % 3] as string,
      group,
      false,
      true,
    ).castShadow = false;
  }
  // All halos in one picture: fifteen sprites would be fifteen draws.
  const air = srgbTexture(1024, 128, (context) => {
    for (let k = 0; k < 15; k++) {
      // Turns wall positions into pixels, with y counted down from the plane's top at 3.2. Bulb 0
      // lands at about 46.5 both ways, so its halo of radius 44 just fits. Change the plane's size
      // or place and these numbers must follow.
      const [x, y] = [((0.15 + (3 * k) / 14) / 3.3) * 1024, ((3.2 - hang(k)) / 0.4125) * 128];
      context.fillStyle = radialFade(
        context,
        [x, y],
        [0, 44],
        [
          [0, `${BULBS[k % 3]}dd`],
          [0.3, `${BULBS[k % 3]}55`],
          [1, `${BULBS[k % 3]}00`],
        ],
      );
      context.fillRect(x - 44, 0, 88, 128);
    }
  });
  const shine = mesh(
    new PlaneGeometry(3.3, 0.4125),
    track(
      new MeshBasicMaterial({
        map: air,
        color: '#ffb766',
        transparent: true,
        blending: AdditiveBlending,
        depthWrite: false,
      }),
    ),
    [0, 2.99375, 0.1],
    group,
  );
  shine.castShadow = false;
  wallWash(den, group, [0, 2.85, 0.036], 4.4, 1.5, '#ffb766', 0.3);
  // A lamp near the wall would draw one pale spot on it.
  glow(group, [0, 2.5, 1.7], '#ffd59a', 2, 5);
};
