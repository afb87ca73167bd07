import { Color, type Material, type Mesh, MeshBasicMaterial, Vector4 } from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import { footShadows } from '@/rooms/readyMade/light/glow';
import { aim, type View } from '../pictures/aim';
import { buildGuest } from '../pictures/buildGuest';
import type { Guest } from '../pictures/cast';
import { openRoom } from './openRoom';

export interface Shot extends View {
  name: string;
  /** Milliseconds that the room has moved for. */
  time?: number;
}

const MIRROR_FRAMES = 30;

let stage: Awaited<ReturnType<typeof openRoom>>;

/** Opens a room with people in it. `draw` then takes its pictures. */
export async function open(
  theme: WorldTheme,
  guests: Guest[],
  width: number,
  height: number,
  lamps: boolean,
) {
  stage = await openRoom(theme, width, height, lamps);
  // The board of games redraws at most once in three seconds.
  if (stage.room.setGameActivities) await new Promise((next) => setTimeout(next, 3200));
  const shadows = footShadows(20);
  stage.scene.add(shadows.object, ...(await Promise.all(guests.map((guest) => buildGuest(guest)))));
  shadows.place(guests.flatMap(({ at: [x, y, z], pose }) => (pose === 'sit' ? [] : [{ x, y, z }])));
}

export function draw({ time = 1370, ...view }: Shot) {
  const { renderer, scene, camera, room, build, light } = stage;
  aim(camera, { lens: 75, ...view });
  room.setOverview(Boolean(view.above));
  for (let t = 0; t <= time; t += 40) room.update?.(t);
  // The mirror's picture is taken over the first frames, and fades in. A single point is enough to call for it.
  const viewport = renderer.getViewport(new Vector4());
  renderer.setViewport(0, 0, 1, 1);
  for (let i = 0; i < MIRROR_FRAMES; i++) renderer.render(scene, camera);
  renderer.setViewport(viewport);
  renderer.render(scene, camera);
  const { calls, triangles } = renderer.info.render;
  return { calls, triangles, build, light, data: renderer.domElement.toDataURL('image/jpeg', 0.9) };
}

/** Middle of several frame times, beside the same scene without any light. */
export function race(view: View) {
  const { renderer, scene, camera } = stage;
  aim(camera, { lens: 75, ...view });
  // The same shapes and pictures, but without light of any kind: the least that this room can cost.
  const meshes: { mesh: Mesh; own: Material; bare: Material }[] = [];
  scene.traverse((object) => {
    const mesh = object as Mesh;
    if (!mesh.isMesh || !mesh.visible) return;
    const own = mesh.material as MeshBasicMaterial;
    const { map = null, color = new Color(), side, transparent, opacity = 1, alphaTest = 0 } = own;
    meshes.push({
      mesh,
      own,
      bare: new MeshBasicMaterial({ map, color, side, transparent, opacity, alphaTest }),
    });
  });
  const times: Record<'own' | 'bare', number[]> = { own: [], bare: [] };
  const gl = renderer.getContext();
  const pixel = new Uint8Array(4);
  for (let i = 0; i < 14; i++)
    for (const kind of ['own', 'bare'] as const) {
      for (const entry of meshes) entry.mesh.material = entry[kind];
      const start = performance.now();
      renderer.render(scene, camera);
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
      if (i > 1) times[kind].push(performance.now() - start);
    }
  for (const { mesh, own } of meshes) mesh.material = own;
  const middle = (list: number[]) => Math.round(list.sort((a, b) => a - b)[5] as number);
  return { room: middle(times.own), bare: middle(times.bare) };
}

Object.assign(globalThis, { open, draw, race });
