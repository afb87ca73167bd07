import { TorusGeometry } from 'three';
import { OLD_BRASS } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

export const clock: Piece =
  ({ box, cachedGeometry, cylinder, finish, mesh, shade }) =>
  (group, _item, colour) => {
    cylinder(0.285, 0.285, 0.03, [0, 2.3, -0.01], colour, group).rotation.x = Math.PI / 2;
    mesh(
      cachedGeometry('clock rim', () => new TorusGeometry(0.283, 0.019, 10, 48)),
      finish('wood', shade(colour, 0.42)),
      [0, 2.3, 0.005],
      group,
    );
    for (let hour = 0; hour < 12; hour++) {
      const angle = (hour * Math.PI) / 6;
      const long = hour % 3 ? 0.022 : 0.042;
      const mark = box(
        [hour % 3 ? 0.007 : 0.012, long, 0.004],
        [0.228 * Math.sin(angle), 2.3 + 0.228 * Math.cos(angle), 0.006],
        '#4a3a2c',
        0,
        group,
      );
      mark.rotation.z = -angle;
    }
    box([0.012, 0.2, 0.006], [0, 2.385, 0.012], '#2a2018', 0, group);
    box([0.14, 0.017, 0.006], [0.055, 2.3, 0.012], '#2a2018', 0, group);
    cylinder(0.016, 0.016, 0.012, [0, 2.3, 0.014], OLD_BRASS, group).rotation.x = Math.PI / 2;
  };
