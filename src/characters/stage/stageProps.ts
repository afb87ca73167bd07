import {
  type BufferGeometry,
  CanvasTexture,
  LatheGeometry,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Vector2,
} from 'three';
import { canvasOf } from '@/core/three/paint';
import { softDisc } from '@/core/three/softDisc';

const withDisposal = (mesh: Mesh<BufferGeometry, Material>, texture?: CanvasTexture) => ({
  mesh,
  dispose() {
    mesh.geometry.dispose();
    mesh.material.dispose();
    texture?.dispose();
  },
});

/** Of who is 1.8 m tall. */
const SEAT_RADIUS = 0.27;

/** A stool: its cushion, leg and foot in one outline, for a height of 1. */
export function createSeat() {
  const outline = (
    [
      [0, 0],
      [0.7, 0],
      [0.72, 0.05],
      [0.2, 0.12],
      [0.16, 0.74],
      [0.9, 0.78],
      [1, 0.84],
      [1, 0.94],
      [0.92, 1],
      [0, 1],
    ] as const
  ).map(([radius, height]) => new Vector2(radius, height));
  const stool = withDisposal(
    new Mesh(new LatheGeometry(outline, 40), new MeshStandardMaterial({ color: '#596681', roughness: 0.8 })),
  );
  return {
    ...stool,
    /** Legs bend before its edge, so it is smaller and further back for children. */
    fit(height: number, tall: number) {
      const radius = SEAT_RADIUS * (tall / 1.8) ** 2;
      stool.mesh.scale.set(radius, height || 1, radius);
      stool.mesh.position.z = -0.1 * (tall / 1.8);
    },
  };
}

/** Keeps who stands in front of a painting on the ground. */
export function createFloorShadow() {
  const texture = new CanvasTexture(
    canvasOf(
      128,
      128,
      softDisc(128, [
        [0, 'rgba(0,0,0,.55)'],
        [0.45, 'rgba(0,0,0,.28)'],
        [1, 'rgba(0,0,0,0)'],
      ]),
    ),
  );
  const shadow = new Mesh(
    new PlaneGeometry(1.5, 1.5).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ map: texture, transparent: true, depthWrite: false }),
  );
  shadow.position.y = 0.005;
  return withDisposal(shadow, texture);
}
