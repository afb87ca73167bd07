import { BufferAttribute, CylinderGeometry, type Group, PointLight, Sprite, SpriteMaterial } from 'three';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { glowing } from '@/rooms/three/glowing';
import type { RoomKit } from '../kit/liveRoomKit';

/** Only the first of a room shine. More would make every material of the room heavier, whether the lamps are near or not. */
export const LAMP_LIMIT = 6;

/** Light sources and what makes them look lit. */
export function lighting({ cachedGeometry, enlist, finish, mesh, track }: RoomKit) {
  const lamps: PointLight[] = [];
  const flickering: PointLight[] = [];

  /** Warm air round a flame or bulb. It only adds light, so it never darkens what lies behind. */
  const halo = (parent: Group, position: Vec3, size: number, colour: string, strength = 0.5) => {
    const sprite = new Sprite(track(new SpriteMaterial(glowing(colour, strength))));
    sprite.position.set(...position);
    sprite.scale.setScalar(size);
    sprite.renderOrder = 2;
    parent.add(sprite);
    return sprite;
  };

  const glow = (
    parent: Group,
    position: Vec3,
    colour: string,
    intensity: number,
    range: number,
    flicker = false,
  ) => {
    const lamp = new PointLight(colour, intensity, range, 2);
    lamp.position.set(...position);
    parent.add(lamp);
    enlist(lamps, lamp);
    if (flicker) enlist(flickering, lamp);
    return lamp;
  };

  /** A cloth shade round a bulb, brightest at the bulb's height, with a halo. It never bleaches to white. */
  const lampshade = (
    parent: Group,
    top: number,
    bottom: number,
    height: number,
    position: Vec3,
    colour: string,
  ) => {
    const geometry = cachedGeometry(`lampshade ${top} ${bottom} ${height}`, () => {
      const cone = new CylinderGeometry(top, bottom, height, 40, 8, true);
      const at = cone.getAttribute('position');
      const light = new Float32Array(at.count * 3);
      for (let i = 0; i < at.count; i++) {
        const share = at.getY(i) / height + 0.5;
        const pleat = 1 + 0.035 * Math.cos(Math.atan2(at.getX(i), at.getZ(i)) * 40);
        const bulb = Math.exp(-(((share - 0.36) / 0.42) ** 2));
        // Red fades least towards the rims, as it does in cloth.
        const value = (0.36 + 0.78 * bulb) * pleat;
        light.set([value * 1.12, value * (0.66 + 0.2 * bulb), value * (0.34 + 0.22 * bulb)], i * 3);
      }
      cone.setAttribute('color', new BufferAttribute(light, 3));
      return cone;
    });
    const made = mesh(geometry, finish('shade', colour), position, parent);
    made.castShadow = false;
    for (const [radius, y] of [
      [top, height / 2],
      [bottom, -height / 2],
    ] as const)
      mesh(
        cachedGeometry(
          `rim ${radius}`,
          () => new CylinderGeometry(radius + 0.003, radius + 0.003, 0.012, 40, 1, true),
        ),
        finish('shade', shade(colour, 0.42)),
        [position[0], position[1] + y, position[2]],
        parent,
      ).castShadow = false;
    halo(parent, [position[0], position[1] - height * 0.1, position[2]], bottom * 5.2, '#ffc37a', 0.5);
    return made;
  };

  return { lamps, flickering, halo, glow, lampshade };
}
