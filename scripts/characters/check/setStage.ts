import {
  BoxGeometry,
  CircleGeometry,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  Scene,
} from 'three';
import type { Vec3 } from '@/core/three/vec3';

interface Seat {
  size: Vec3;
  /** Of its middle, above the floor. */
  height: number;
}

/** A small round stage with a seat, lit from the front and from behind. */
export function setStage(radius: number, { size, height }: Seat) {
  const scene = new Scene();
  const key = new DirectionalLight('#fff0db', 3);
  key.position.set(3, 5, 4);
  const rim = new DirectionalLight('#8cafff', 2);
  rim.position.set(-3, 2, -3);
  const floor = new Mesh(
    new CircleGeometry(radius, 48),
    new MeshStandardMaterial({ color: '#30384e', roughness: 0.48, metalness: 0.35 }),
  );
  floor.rotation.x = -Math.PI / 2;
  floor.position.y = -0.002;
  const seat = new Mesh(
    new BoxGeometry(...size),
    new MeshStandardMaterial({ color: '#596681', roughness: 0.8 }),
  );
  seat.position.y = height;
  scene.add(new HemisphereLight('#f0f5ff', '#55536e', 2.5), key, rim, floor, seat);
  return { scene, floor, seat };
}
