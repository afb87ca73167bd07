import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  Shape,
  SphereGeometry,
  TorusGeometry,
} from 'three';

function heart(): BufferGeometry {
  const outline = new Shape();
  outline.moveTo(0, -0.6);
  outline.bezierCurveTo(-1.2, 0.1, -0.5, 1, 0, 0.45);
  outline.bezierCurveTo(0.5, 1, 1.2, 0.1, 0, -0.6);
  return new ExtrudeGeometry(outline, { depth: 0.25, bevelEnabled: false, curveSegments: 8 }).translate(
    0,
    0,
    -0.12,
  );
}

/** What accessories are made of, around the origin and of size 1. */
export const ACCESSORY_SHAPES = {
  sphere: () => new SphereGeometry(1, 16, 10),
  hemi: () => new SphereGeometry(1, 18, 7, 0, Math.PI * 2, 0, Math.PI / 2),
  cone: () => new ConeGeometry(1, 1, 12),
  cyl: () => new CylinderGeometry(1, 1, 1, 16),
  torus: () => new TorusGeometry(1, 0.18, 8, 24),
  ring: () => new TorusGeometry(1, 0.09, 6, 24),
  box: () => new BoxGeometry(1, 1, 1),
  arc: () => new TorusGeometry(1, 0.08, 6, 18, Math.PI),
  /** The front of a ball from its middle to near its bottom. */
  veil: () => new SphereGeometry(1, 14, 8, Math.PI / 2 - 0.95, 1.9, 1.66, 0.72),
  heart,
} satisfies Record<string, () => BufferGeometry>;

export type AccessoryShape = keyof typeof ACCESSORY_SHAPES;
