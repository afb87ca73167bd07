import { BufferAttribute, type BufferGeometry, PlaneGeometry } from 'three';
import { mix } from '@/core/numbers';

/**
 * A cloth that lies on something and hangs over its two ends in folds. It lies in x and z with its upper
 * side at y 0; `hang` is how far it falls at each end of x.
 */
export function drape(width: number, depth: number, hang: number, thickness = 0.03): BufferGeometry {
  const full = width + hang * 2;
  const cloth = new PlaneGeometry(full, depth, 36, 14);
  cloth.rotateX(-Math.PI / 2);
  const at = cloth.getAttribute('position');
  const colour = new Float32Array(at.count * 3);
  const bend = 0.05;
  for (let i = 0; i < at.count; i++) {
    const [x, z] = [at.getX(i), at.getZ(i)];
    const beyond = Math.abs(x) - (width / 2 - bend);
    const way = Math.sign(x);
    let [px, py] = [x, 0.004 * Math.sin(x * 9 + z * 5) * Math.sin(z * 11)];
    let light = 1;
    if (beyond > 0) {
      const turn = Math.min(beyond / bend, Math.PI / 2);
      const fall = Math.max(0, beyond - (bend * Math.PI) / 2);
      const wave = Math.sin((z / depth) * 19 + x) * Math.min(1, fall * 7);
      px = way * (width / 2 - bend + bend * Math.sin(turn) + 0.014 * (wave + 1) * Math.min(1, fall * 9));
      py = -bend * (1 - Math.cos(turn)) - fall;
      light = mix(1, 0.86 + 0.12 * wave, Math.min(1, fall * 6));
    }
    // Rounded along the long edges too, or the cloth ends like a sheet of card.
    const edge = Math.abs(z) / (depth / 2);
    const drop = edge > 0.9 ? thickness * ((edge - 0.9) / 0.1) ** 2 : 0;
    at.setXYZ(i, px - (beyond > 0 ? way * drop : 0), py - (beyond > 0 ? 0 : drop), z);
    colour.fill(light * (edge > 0.97 ? 0.8 : 1), i * 3, i * 3 + 3);
  }
  cloth.setAttribute('color', new BufferAttribute(colour, 3));
  cloth.computeVertexNormals();
  return cloth;
}
