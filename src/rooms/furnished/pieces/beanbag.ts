import { BufferAttribute, type BufferGeometry, SphereGeometry, TorusGeometry } from 'three';
import { mix, smoothstep } from '@/core/numbers';
import type { Piece } from '../tools/types';

const PANELS = 5;

/** A bag of beans: broad on the floor, pressed in where somebody sat, sewn from six panels that meet at its tip. */
function bag(): BufferGeometry {
  const shape = new SphereGeometry(1, 80, 30);
  const at = shape.getAttribute('position');
  const colour = new Float32Array(at.count * 3);
  for (let i = 0; i < at.count; i++) {
    const y = at.getY(i);
    const angle = Math.atan2(at.getX(i), at.getZ(i));
    const rise = (y + 1) / 2;
    // Slack cloth sags outwards near the floor and gathers towards the back, which stands up.
    const girth = rise < 0.28 ? (rise / 0.28) ** 0.28 : (1 - ((rise - 0.28) / 0.72) ** 2.2) ** 0.62;
    const seam = Math.abs(Math.sin((angle * PANELS) / 2 + 0.8)) ** 0.22;
    const gather = smoothstep(0.4, 0.95, rise);
    const radius =
      0.45 * girth * (0.988 + 0.012 * seam) + 0.006 * Math.sin(angle * 13 + rise * 7) * gather * girth;
    const back = smoothstep(-0.75, 0.45, -Math.cos(angle) * girth);
    // Its weight presses the lowest part flat.
    const height = Math.max(0, 0.64 * rise ** 0.85 * mix(0.68, 1, back) - 0.04);
    at.setXYZ(i, Math.sin(angle) * radius, height, Math.cos(angle) * radius - 0.11 * rise ** 2);
    colour.fill((0.8 + 0.2 * seam) * (1 - 0.22 * smoothstep(0, 0.25, 0.25 - rise)), i * 3, i * 3 + 3);
  }
  shape.setAttribute('color', new BufferAttribute(colour, 3));
  shape.computeVertexNormals();
  return shape;
}

export const beanbag: Piece =
  ({ cachedGeometry, finish, mesh, shade }) =>
  (group, _item, colour) => {
    mesh(cachedGeometry('beanbag', bag), finish('soft', colour), [0, 0, 0], group);
    // The strap to drag it by, without which it might be a stone. On top it would be a pumpkin's stalk.
    const strap = mesh(
      cachedGeometry('strap', () => new TorusGeometry(0.05, 0.011, 8, 20, Math.PI)),
      finish('soft', shade(colour, 0.6)),
      [0, 0.5, -0.36],
      group,
    );
    strap.scale.z = 1.8;
    strap.rotation.x = -1.1;
  };
