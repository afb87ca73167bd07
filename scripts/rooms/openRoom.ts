import { BoxGeometry, Fog, FogExp2, Group, Mesh, MeshStandardMaterial } from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import { LOOKS, type Look } from '@/rooms/world/looks';
import { WORLD_ROOMS } from '@/rooms/world/worldRooms';
import { createEngine } from '../pictures/createEngine';
import { television } from '../pictures/television';

/** Distance from the middle, width and height of each television, and its middle above the floor. */
const TVS: Record<WorldTheme, [z: number, width: number, height: number, middle: number]> = {
  Lounge: [-12.35, 6, 3.4, 2.9],
  NightLounge: [-9.65, 6.4, 3.6, 2.95],
  GameRoom: [-9.7, 7.4, 4.2, 3.05],
  Campfire: [-9, 5.2, 3, 3.6],
  Cinema: [-13.6, 10.4, 6, 4.2],
};

const PLAYING = [
  { game: 'Harvest Hollow', players: [{ name: 'Megan', color: '#e08a3c' }, { name: 'Fridolin' }] },
  { game: 'Turbo Drift', players: [{ name: 'Kate', color: '#e86a5c' }] },
];

/** Builds a room as the engine does, with its television. */
export async function openRoom(
  theme: WorldTheme,
  width: number,
  height: number,
  canvas?: HTMLCanvasElement,
  lamps = false,
) {
  const look: Look = LOOKS[theme];
  const engine = createEngine(width, height, { canvas, light: look, shadows: false });
  const { scene } = engine;
  engine.camera.far = 180;
  if (look.fog) {
    const { fog } = look;
    scene.fog = 'near' in fog ? new Fog(fog.colour, fog.near, fog.far) : new FogExp2(fog.colour, fog.density);
  }
  const started = performance.now();
  const room = await WORLD_ROOMS[theme](scene, new Group(), { name: 'Velmora' });
  const built = performance.now();
  if (!lamps) await room.ready;
  const lit = performance.now();
  room.setGameActivities?.(PLAYING);
  const [z, wide, tall, middle] = TVS[theme];
  const outdoors = theme === 'Campfire';
  scene.add(
    television({
      at: [0, middle, z],
      width: wide,
      height: tall,
      ...(outdoors && { frame: '#403a32' }),
    }),
  );
  if (outdoors) scene.add(posts(z, wide));
  return { ...engine, room, build: Math.round(built - started), light: Math.round(lit - built) };
}

/** What the outdoor screen hangs from. */
function posts(z: number, width: number) {
  const group = new Group();
  const wood = new MeshStandardMaterial({ color: '#69452d', roughness: 0.9 });
  const post = new Mesh(new BoxGeometry(0.3, 5.3, 0.3), wood);
  for (const side of [-1, 1]) {
    const made = post.clone();
    made.position.set(side * (width / 2 + 0.35), 2.6, z);
    group.add(made);
  }
  const beam = new Mesh(new BoxGeometry(width + 0.9, 0.3, 0.3), wood);
  beam.position.set(0, 5.2, z);
  return group.add(beam);
}
