/*
 * Builds a square hall from plain boxes and catalogue props, adds invisible walls to the colliders
 * and hangs a sign and a logo. The fixed furniture is complete before it is merged by material,
 * and the sheets are hung afterwards. The hall is returned at once, while ready waits for the logo
 * and rejects if that fails to load.
 */
import {
  BoxGeometry,
  CanvasTexture,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  type Scene,
  SRGBColorSpace,
  type Texture,
  TextureLoader,
} from 'three';
import { DEFAULT_LOUNGE_SEATS, loungeSeatHeading } from '@/core/rooms/loungePlaces';
import { block, canvasOf } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { createPropKit } from './createPropKit';

const HALF = 36;

/** A bare hall with a ring of chairs, for a theme that a newer server knows and this program doesn't. */
export function buildPlainRoom(scene: Scene, colliders: Object3D): RoomObject {
  const root = new Group();
  root.name = 'plain-room';
  scene.add(root);
  const kit = createPropKit();
  const box = (size: Vec3, at: Vec3, colour: string) => kit.box(root, size, at, colour, 0);

  // The dark slab ends at -0.05, where the lighter one begins, and that one's top is the floor at
  // 0.
  box([72, 0.3, 72], [0, -0.2, 0], '#191f1e');
  box([71.8, 0.05, 71.8], [0, -0.025, 0], '#697771');
  // The lines span heights 0.003 to 0.009, just above the floor, so that they don't flicker
  // against it.
  for (let at = -30; at <= 30; at += 5) {
    box([0.018, 0.006, 71.8], [at, 0.006, 0], '#58665f');
    box([71.8, 0.006, 0.018], [0, 0.006, at], '#58665f');
  }
  for (const side of [-1, 1]) {
    box([72, 7, 0.3], [0, 3.4, side * HALF], '#c6d1cc');
    box([0.3, 7, 72], [side * HALF, 3.4, 0], '#c6d1cc');
    for (const [size, x, z] of [
      [[72, 7, 0.4], 0, side * 35.8],
      [[0.4, 7, 72], side * 35.8, 0],
    ] as const) {
      // These go to the colliders and not to the root. Their inner faces are at 35.6, which stops
      // people 0.25 before the visible wall at 35.85.
      const wall = new Mesh(kit.track(new BoxGeometry(...size)));
      wall.position.set(x, 3.5, z);
      colliders.add(wall);
    }
  }
  box([2.15, 1.4, 0.09], [4.25, 2, -4.82], '#b9796b');
  box([0.15, 0.8, 0.1], [3.95, 2, -4.72], '#e6bc76');
  box([0.65, 0.15, 0.1], [4.35, 1.85, -4.72], '#385c50');

  for (const [seat, [x, z]] of DEFAULT_LOUNGE_SEATS.entries())
    root.add(
      kit.place('loungeDesignChair', 1.5, x, z, loungeSeatHeading(seat), {
        carpetBlue: seat % 2 ? '#47756a' : '#b56c5e',
        metal: '#343b39',
      }),
    );
  root.add(
    kit.place('pottedPlant', 0.7, -5.8, 3.3),
    kit.place('pottedPlant', 0.8, 5.8, 3.2),
    kit.place('lampRoundFloor', 0.5, 5.5, -3.5),
    kit.place('lampRoundFloor', 0.5, -5.6, -3.4),
  );
  // Static parts added after this call would stay separate meshes.
  kit.mergeStaticMeshes(root);

  const sign = kit.track(new CanvasTexture(canvasOf(512, 128, paintSign)));
  sign.colorSpace = SRGBColorSpace;
  const hang = (map: Texture, size: [number, number], at: Vec3) => {
    const sheet = new Mesh(
      kit.track(new PlaneGeometry(...size)),
      kit.track(new MeshBasicMaterial({ map, transparent: true })),
    );
    sheet.position.set(...at);
    root.add(sheet);
  };
  // The sheets hang 0.15 in front of the wall, and the sign keeps its canvas's 4 to 1 shape.
  hang(sign, [2, 0.5], [0, 6, -35.7]);
  const ready = new TextureLoader().loadAsync('./logo.png').then((logo) => {
    kit.track(logo).colorSpace = SRGBColorSpace;
    hang(logo, [0.72, 0.76], [-1.5, 6, -35.7]);
  });
  return { ready, setOverview() {}, dispose: kit.dispose };
}

function paintSign(context: CanvasRenderingContext2D): void {
  block(context, 'rgba(17, 23, 21, .85)', 0, 0, 512, 128, 22);
  context.fillStyle = '#ffffff';
  context.font = '600 38px system-ui, sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  // The last number squeezes longer text to 472 pixels, which leaves 20 free on either side.
  context.fillText('VELMORA', 256, 64, 472);
}
