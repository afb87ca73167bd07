/*
 * Makes a jar from one turned shape, with contents and glass told apart by vertex colours, then
 * sets a lid and a label on it. The material is plain white so that it leaves those colours as
 * they are. As the colour is baked into the geometry, it belongs in the cache key beside radius
 * and height.
 */
import { BufferAttribute, Color, type Group } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { turned } from '@/rooms/three/shapes';
import type { DenTools } from './types';

/** A jar of something good: pale glass above what is in it, a label, and a cloth or a tin lid on top. */
export function jar(
  den: DenTools,
  parent: Group,
  at: Vec3,
  radius: number,
  height: number,
  colour: string,
  lid: string,
) {
  const full = 0.76;
  const geometry = den.cachedGeometry(`jar ${radius} ${height} ${colour}`, () => {
    const shape = turned(
      [
        [0, 0],
        [radius * 0.9, 0],
        [radius, height * 0.05],
        [radius, height * full],
        [radius, height * (full + 0.02)],
        [radius * 0.97, height * 0.84],
        [radius * 0.76, height * 0.95],
        [radius * 0.76, height],
      ],
      20,
    );
    const [content, glass] = [new Color(colour), new Color('#cfdcd8')];
    const points = shape.getAttribute('position');
    const tint = new Float32Array(points.count * 3);
    // The limit lies between the rings at 0.76 and 0.78 of the height, so the colour changes
    // within that thin band. At height 0.2 the rings are at 0.152 and 0.156, the limit at 0.154.
    for (let i = 0; i < points.count; i++)
      (points.getY(i) > height * (full + 0.01) ? glass : content).toArray(tint, i * 3);
    shape.setAttribute('color', new BufferAttribute(tint, 3));
    return shape;
  });
  den.mesh(geometry, den.finish('polish', '#ffffff'), at, parent);
  const [x, y, z] = at;
  // Wider than the neck, and reaching from 0.965 to 1.075 of the height, so it covers the mouth.
  den.cylinder(radius * 0.86, radius * 0.86, height * 0.11, [x, y + height * 1.02, z], lid, parent);
  den.box([radius * 1.1, height * 0.3, 0.002], [x, y + height * 0.38, z + radius], '#f6eedb', 0, parent);
  den.box([radius * 0.7, 0.005, 0.002], [x, y + height * 0.4, z + radius + 0.001], colour, 0, parent);
}
