import { BufferAttribute, type BufferGeometry, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '@/core/numbers';

/**
 * A towel over a rail that runs along x; the rail is at the origin. `front` and `back` are how far it hangs
 * down on the sides of +z and -z.
 */
export function towel(width: number, front: number, back: number, radius = 0.014): BufferGeometry {
  const over = Math.PI * radius;
  const full = front + over + back;
  const layers = [0, 0.007].map((inset) => {
    const cloth = new PlaneGeometry(width, full, 12, 26);
    const at = cloth.getAttribute('position');
    const colour = new Float32Array(at.count * 3);
    for (let i = 0; i < at.count; i++) {
      const x = at.getX(i);
      const along = full / 2 - at.getY(i);
      const turn = clamp((along - back) / radius, 0, Math.PI);
      const hang = along < back ? back - along : Math.max(0, along - back - over);
      const wave = Math.sin((x / width) * 11 + (along < back ? 2 : 0)) * Math.min(1, hang * 6);
      const reach = radius - inset + 0.006 * wave;
      at.setXYZ(
        i,
        x * (1 - 0.05 * Math.min(1, hang * 3)),
        (radius - inset) * Math.sin(turn) - hang,
        -Math.cos(turn) * reach,
      );
      // A woven border near both ends.
      const border = Math.abs(hang - (along < back ? back : front) + 0.05) < 0.014;
      colour.fill((0.9 + 0.1 * wave) * (border ? 1.5 : 1) * (inset ? 0.6 : 1), i * 3, i * 3 + 3);
    }
    cloth.setAttribute('color', new BufferAttribute(colour, 3));
    if (inset) {
      const index = cloth.getIndex() as BufferAttribute;
      for (let i = 0; i < index.count; i += 3) {
        const first = index.getX(i);
        index.setX(i, index.getX(i + 1));
        index.setX(i + 1, first);
      }
    }
    cloth.computeVertexNormals();
    return cloth;
  });
  const both = mergeGeometries(layers);
  for (const layer of layers) layer.dispose();
  return both;
}
