import type { Group } from 'three';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { type Stuffing, softBox } from '@/rooms/three/softBox';
import type { RoomKit } from '../kit/liveRoomKit';
import { pillow } from '../kit/pillow';
import { welt } from '../kit/welt';

/** Everything filled and sewn. */
export function upholstering({ cachedGeometry, finish, mesh }: RoomKit) {
  /** A cushion of any size; see `softBox` for bulge, dent and folds. */
  const padded = (
    size: Vec3,
    position: Vec3,
    colour: string,
    parent: Group,
    radius = 0.06,
    stuffing: Stuffing = {},
  ) =>
    mesh(
      cachedGeometry(`padded ${size} ${radius} ${JSON.stringify(stuffing)}`, () =>
        softBox(...size, radius, stuffing),
      ),
      finish('soft', colour),
      position,
      parent,
    );

  /** A corded seam round a padded top, in the cushion's colour a little darker. */
  const seam = (width: number, depth: number, position: Vec3, colour: string, parent: Group, corner = 0.06) =>
    mesh(
      cachedGeometry(`seam ${width} ${depth} ${corner}`, () => welt(width, depth, corner)),
      finish('soft', shade(colour, 0.8)),
      position,
      parent,
    );

  const cushion = (parent: Group, position: Vec3, colour: string, size = 0.4, tilt = -0.25) => {
    const made = mesh(
      cachedGeometry(`pillow ${size}`, () => pillow(size, size * 0.9, 0.15, 0.35)),
      finish('soft', colour),
      position,
      parent,
    );
    made.rotation.x = tilt;
    return made;
  };

  return { padded, seam, cushion };
}
