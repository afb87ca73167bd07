/*
 * Stacks a bar stool upwards from the floor along one vertical axis: foot, column, foot ring with
 * three spokes, and a padded seat. The parts are placed by their centres, so a change in one
 * height means moving its neighbours too.
 */
import { TorusGeometry } from 'three';
import { STEEL } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

export const barStool: Piece =
  ({ cachedGeometry, cylinder, finish, mesh, metal, metalCylinder, shade }) =>
  (group, _item, colour) => {
    metalCylinder(0.2, 0.014, [0, 0.007, 0], STEEL, 0.25, group);
    cylinder(0.03, 0.12, 0.03, [0, 0.028, 0], STEEL, group).material = metal(STEEL, 0.25);
    metalCylinder(0.025, 0.64, [0, 0.34, 0], STEEL, 0.25, group);
    // A torus is made standing upright, so it needs the quarter turn below to lie flat.
    const ring = mesh(
      cachedGeometry('foot ring', () => new TorusGeometry(0.14, 0.009, 8, 36)),
      metal(STEEL, 0.25),
      [0, 0.25, 0],
      group,
    );
    ring.rotation.x = Math.PI / 2;
    for (let spoke = 0; spoke < 3; spoke++) {
      const angle = (spoke * Math.PI * 2) / 3;
      // A spoke is centred halfway out, at 0.07, and is 0.14 long, so it reaches from the axis to
      // the ring.
      const rod = metalCylinder(
        0.006,
        0.14,
        [0.07 * Math.sin(angle), 0.25, 0.07 * Math.cos(angle)],
        STEEL,
        0.25,
        group,
      );
      // The turn about z acts first and the tilt then lays the rod down, pointing along the sine
      // and cosine of its angle.
      rod.rotation.set(Math.PI / 2, 0, -angle);
    }
    cylinder(0.17, 0.15, 0.03, [0, 0.665, 0], shade(colour, 0.7), group);
    const seat = cylinder(0.18, 0.18, 0.05, [0, 0.7, 0], colour, group);
    seat.material = finish('soft', colour);
    const piping = mesh(
      cachedGeometry('stool piping', () => new TorusGeometry(0.178, 0.009, 8, 40)),
      finish('soft', shade(colour, 1.3)),
      [0, 0.722, 0],
      group,
    );
    piping.rotation.x = Math.PI / 2;
  };
