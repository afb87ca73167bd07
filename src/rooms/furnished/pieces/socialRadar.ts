/*
 * Hangs a framed dashboard screen on the wall around height 2.7, with a small glowing aerial above
 * its right side and a wash of light behind. The flat layers are told apart by z alone, from the
 * backing board through two thin panels to the screen, so their depths must keep that order.
 */
import { TorusGeometry } from 'three';
import { GOLD } from '@/rooms/three/metals';
import { addDashboardScreen } from '../tools/addDashboardScreen';
import { wallWash } from '../tools/motion';
import type { Piece } from '../tools/types';

const HIGH = 2.7;

export const socialRadar: Piece = (den) => (group, _item, colour) => {
  const { box, cachedGeometry, finish, mesh, metalCylinder, shade, woodBox } = den;
  group.name = 'den-social-radar';
  woodBox([2.02, 1.08, 0.06], [0, HIGH, -0.01], shade(colour, 0.8), group, 0.01);
  for (const y of [-0.515, 0.515]) woodBox([2.02, 0.05, 0.08], [0, HIGH + y, 0], colour, group, 0.012);
  for (const x of [-0.985, 0.985]) woodBox([0.05, 0.98, 0.08], [x, HIGH, 0], colour, group, 0.012);
  box([1.94, 1, 0.012], [0, HIGH, 0.026], '#8ebeb1', 0.004, group);
  box([1.88, 0.95, 0.01], [0, HIGH, 0.029], '#0c131b', 0.004, group);
  // The depth set here replaces the 0.065 passed in: 0.036 lies just before the dark panel's face
  // at 0.034.
  addDashboardScreen(den, group, 1.86, 0.93, [0, HIGH, 0.065]).position.z = 0.036;
  // The radar's ear on top says what the screen is for before anybody can read it.
  metalCylinder(0.012, 0.07, [0.8, HIGH + 0.565, 0], GOLD, 0.3, group);
  for (const [radius, bow] of [
    [0.03, 1.7],
    [0.055, 1.5],
    [0.08, 1.3],
  ] as const) {
    const wave = mesh(
      cachedGeometry(`radar wave ${radius}`, () => new TorusGeometry(radius, 0.005, 6, 18, bow)),
      finish('glow', '#6fe0b8'),
      [0.8, HIGH + 0.605, 0],
      group,
    );
    // A torus arc starts at +x and runs anticlockwise, so this centres it on straight up: bow 1.7
    // spans 0.72 to 2.42.
    wave.rotation.z = Math.PI / 2 - bow / 2;
    wave.castShadow = false;
  }
  den.ellipsoid([0.8, HIGH + 0.607, 0], [0.012, 0.012, 0.012], '#6fe0b8', group, false, true);
  wallWash(den, group, [0, HIGH, -0.039], 4, 2.6, '#5fb8c8', 0.35);
};
