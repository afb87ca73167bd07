import {
  BoxGeometry,
  CanvasTexture,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
} from 'three';
import { canvasOf } from '@/core/three/paint';
import { softDisc } from '@/core/three/softDisc';

/** Metres from the floor to where somebody sits. */
export const SEAT_HEIGHT = 0.55;

const withDisposal = (mesh: Mesh<BoxGeometry | PlaneGeometry, Material>, texture?: CanvasTexture) => ({
  mesh,
  dispose() {
    mesh.geometry.dispose();
    mesh.material.dispose();
    texture?.dispose();
  },
});

export function createSeat() {
  const seat = new Mesh(
    new BoxGeometry(0.65, 0.1, 0.6),
    new MeshStandardMaterial({ color: '#596681', roughness: 0.8 }),
  );
  seat.position.y = SEAT_HEIGHT - 0.05;
  return withDisposal(seat);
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
