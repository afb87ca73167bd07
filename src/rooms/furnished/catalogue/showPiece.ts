import { Group, type PerspectiveCamera, type Scene, Vector3 } from 'three';
import { kindOf } from '@/core/den/itemCatalog';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { createDenRoom } from '../room/createDenRoom';

export interface Showing {
  kind: string;
  mood: string;
  hour: number;
  /** The catalogue's own colour when absent. */
  colour?: string;
  options?: Partial<DenItem>;
}

/** An empty room for looking at one thing. */
export const EMPTY_DEN: DenLayout = {
  preset: '',
  wall: '#4d6a62',
  floor: '#8a6446',
  mood: 'warm',
  view: 'forest',
  items: [],
};

/** What reaches up to the ceiling shows only from inside, and in the dark. */
const TALL = new Set(['discoFloor', 'planetarium', 'confettiCannon']);

/** Puts one piece into an otherwise empty Den, where people will see it, and frames it. */
export function showPiece(
  scene: Scene,
  camera: PerspectiveCamera,
  { kind, mood, hour, colour, options }: Showing,
) {
  const entry = kindOf(kind);
  if (!entry) throw new Error(`No piece called ${kind}.`);
  const z = entry.wall ? -6 + entry.d / 2 + 0.15 : -3.6;
  const inside = TALL.has(kind);
  const item: DenItem = { type: kind, x: 0, z, rot: 0, ...(colour && { color: colour }), ...options };
  const pendant = { x: 0.9, z: z + 1.7, hidden: inside };
  const room = createDenRoom(new Group(), { ...EMPTY_DEN, mood, items: [item], pendant }, { hour });
  scene.add(room.root);
  room.shell.setOverview(!inside);
  // Lively pieces are shown at their liveliest.
  room.setMusicPlaying(true);
  room.move?.(7, 0);
  const { bounds } = room.pieces.pieces[0] as (typeof room.pieces.pieces)[number];
  const middle = bounds.getCenter(new Vector3());
  const size = bounds.getSize(new Vector3());
  const flat = size.y < 0.1;
  const far =
    (Math.max(size.x * 0.62, size.y * 0.95, size.z * 0.75, 0.3) / Math.tan((camera.fov * Math.PI) / 360)) *
      0.86 +
    size.z / 2;
  if (inside) {
    camera.fov = 58;
    camera.updateProjectionMatrix();
    camera.position.set(1.5, 1.55, z + 4.1);
    camera.lookAt(0.1, 1.5, z);
    return { room, middle };
  }
  camera.position.copy(middle).add(new Vector3(0.5, flat ? 1.1 : 0.42, 1).normalize().multiplyScalar(far));
  camera.lookAt(middle);
  return { room, middle };
}
