/*
 * Grows leaves and builds pots with the room kit's tools. Foliage collects a list of leaf
 * descriptions clump by clump and makes one mesh of them all, while a pot is a few stacked
 * cylinders with its foot on y 0. To fill a pot, pass foliage a `y` near the pot's top.
 */
import { type Group, Vector3 } from 'three';
import { shade } from '@/core/three/colour';
import { type Leaf, leaves } from '../kit/leaves';
import type { RoomKit } from '../kit/liveRoomKit';

/** Leaves, and pots to grow them in. */
export function planting({ cylinder, finish, mesh, random }: RoomKit) {
  /**
   * Six clumps of bent leaves in three greens. `slim` 0 gives round leaves, 1 long ones.
   */
  const foliage = (parent: Group, y: number, size: number, colour = '#4f7d4a', slim = 0.35) => {
    const greens = [shade(colour, 0.72), colour, shade(colour, 1.38)];
    const list: Leaf[] = [];
    for (let clump = 0; clump < 6; clump++) {
      // Clumps are 60 degrees apart and stray by less than 46, so they go round without overtaking
      // each other.
      const angle = (clump * Math.PI) / 3 + random() * 0.8;
      const from = new Vector3(
        Math.cos(angle) * 0.22,
        random() * 0.55,
        Math.sin(angle) * 0.22,
      ).multiplyScalar(size);
      from.y += y;
      for (let n = 0; n < 12; n++) {
        const turn = angle + (random() - 0.5) * 2.6;
        // Rise stays above zero, so each leaf sets out upwards, however far it turns from its
        // clump's direction.
        const rise = 0.25 + random() * 1.5;
        // The width factor falls from 0.36 at `slim` 0 to 0.16 at 1; the default 0.35 gives 0.29.
        list.push({
          from: from
            .clone()
            .add(
              new Vector3(
                (random() - 0.5) * 0.2,
                (random() - 0.5) * 0.25,
                (random() - 0.5) * 0.2,
              ).multiplyScalar(size),
            ),
          toward: new Vector3(Math.cos(turn), rise, Math.sin(turn)),
          length: size * (0.62 + 0.4 * random()),
          width: size * (0.36 - 0.2 * slim) * (0.8 + 0.4 * random()),
          colour: greens[Math.floor(random() * 3)] as string,
          droop: 0.3 + 0.4 * random(),
        });
      }
    }
    return mesh(
      leaves(list, new Vector3(0, y + 0.2 * size, 0), size * 1.15),
      finish('leaf', '#ffffff'),
      [0, 0, 0],
      parent,
    );
  };

  /** A pot with a rolled rim and earth in it. */
  const pot = (parent: Group, top: number, bottom: number, height: number, colour: string) => {
    cylinder(top * 0.96, bottom, height, [0, height / 2, 0], colour, parent);
    cylinder(top * 1.05, top * 1.02, height * 0.16, [0, height * 0.94, 0], shade(colour, 1.12), parent);
    cylinder(bottom * 1.25, bottom * 1.15, 0.025, [0, 0.0125, 0], shade(colour, 0.8), parent);
    // The rim ends at 1.02 of the height, so the earth shows just above it.
    cylinder(top * 0.9, top * 0.9, 0.012, [0, height * 1.02, 0], '#3a291c', parent);
  };

  return { foliage, pot };
}
