import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  DynamicDrawUsage,
  Points,
  PointsMaterial,
  type Texture,
  Vector4,
} from 'three';

export interface ParticleLook {
  mask: Texture;
  /** Of a particle one metre away, as part of half the picture's height. */
  size: number;
  colour: string;
}

/** Of a lens that shows 53 degrees from top to bottom. */
const USUAL_ZOOM = 2;

const viewport = new Vector4();

/** Glowing particles, drawn in one go. All start dark. */
export function createParticleCloud(count: number, { mask, size, colour }: ParticleLook) {
  const geometry = new BufferGeometry();
  const positions = new BufferAttribute(new Float32Array(count * 3), 3).setUsage(DynamicDrawUsage);
  // Light goes into the fourth value, opacity: a black particle would still darken the page behind a clear canvas.
  const colours = new BufferAttribute(new Float32Array(count * 4).fill(1), 4).setUsage(DynamicDrawUsage);
  for (let n = 0; n < count; n++) colours.setW(n, 0);
  geometry.setAttribute('position', positions);
  geometry.setAttribute('color', colours);
  const material = new PointsMaterial({
    alphaMap: mask,
    size,
    color: colour,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: AdditiveBlending,
  });
  const object = new Points(geometry, material);
  object.frustumCulled = false;
  object.onBeforeRender = ({ domElement, getCurrentViewport }, _scene, { projectionMatrix }) => {
    // Points know only the canvas, neither lens nor viewport: through a long lens they would shrink to specks, and on
    // small pictures drawn aside they would hide the figure.
    const zoom = projectionMatrix.elements[5] / USUAL_ZOOM;
    material.size = (size * zoom * getCurrentViewport(viewport).w) / domElement.height;
  };
  return {
    object,
    put(n: number, x: number, y: number, z: number) {
      positions.setXYZ(n, x, y, z);
      positions.needsUpdate = true;
    },
    raise(n: number, by: number) {
      positions.setY(n, positions.getY(n) + by);
      positions.needsUpdate = true;
    },
    /** From 0 (dark) to 1. */
    light(n: number, brightness: number) {
      colours.setW(n, brightness);
      colours.needsUpdate = true;
    },
    dispose() {
      object.removeFromParent();
      geometry.dispose();
      material.dispose();
    },
  };
}
