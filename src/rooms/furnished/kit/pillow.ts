import { BufferAttribute, type BufferGeometry, PlaneGeometry } from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { mix, smoothstep } from '@/core/numbers';

/** A filled case: thick in the middle, thin at the seam, its corners standing out, a dent pressed into the top. */
export function pillow(width: number, height: number, thickness: number, dent = 0.5): BufferGeometry {
  const sides = [1, -1].map((side) => {
    const plane = new PlaneGeometry(width, height, 14, 12);
    const at = plane.getAttribute('position');
    for (let i = 0; i < at.count; i++) {
      const spread = (share: number) => Math.sign(share) * (1 - Math.max(0, 1 - Math.abs(share)) ** 1.4);
      const x = spread((at.getX(i) / width) * 2);
      const y = spread((at.getY(i) / height) * 2);
      const full = Math.sqrt(Math.max(0, 1 - x ** 4) * Math.max(0, 1 - y ** 4));
      const chop = dent * Math.exp(-(x * x * 9)) * Math.max(0, y) ** 2;
      const crease = 0.06 * Math.sin(x * 9 + y * 4) * Math.sin(y * 8 - x * 3) * (1 - full * 0.7);
      at.setXYZ(
        i,
        (x * width * (1 - 0.07 * (1 - y * y))) / 2,
        (y * height * (1 - 0.07 * (1 - x * x)) - chop * height * 0.14) / 2,
        side * (thickness / 2) * (full * (1 - chop * 0.45) + crease * full) + side * 0.003,
      );
    }
    if (side < 0) {
      const index = plane.getIndex();
      if (index)
        for (let i = 0; i < index.count; i += 3) {
          const keep = index.getX(i);
          index.setX(i, index.getX(i + 1));
          index.setX(i + 1, keep);
        }
    }
    plane.deleteAttribute('normal');
    return plane;
  });
  const both = mergeVertices(mergeGeometries(sides), 1e-4);
  for (const side of sides) side.dispose();
  both.computeVertexNormals();
  const normal = both.getAttribute('normal');
  const colour = new Float32Array(normal.count * 3);
  for (let i = 0; i < normal.count; i++) {
    const facing = Math.abs(normal.getZ(i));
    colour.fill(mix(0.72, 1, smoothstep(0.1, 0.8, facing)), i * 3, i * 3 + 3);
  }
  both.setAttribute('color', new BufferAttribute(colour, 3));
  return both;
}
