/*
 * Builds each listed room without real drawing or network and checks it against its stored light
 * and its layout. The light must match the room's pieces in number of samples and in order. The
 * colliders then serve to measure whether people have free floor where they arrive and beside
 * their seats. A second test looks for the files named for early loading.
 */
import { existsSync, readFileSync } from 'node:fs';
import { gunzipSync } from 'node:zlib';
import { Group, type Mesh, type Object3D, Scene, Vector3 } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { ROOM_LAYOUTS, type WorldTheme } from '@/core/rooms/roomLayouts';
import { startingPlace } from '@/core/rooms/startingPlace';
import { ROOM_FILES } from '../fetchRoom';
import { unpackLight } from './light/lightFile';
import { litPieces, orderOf } from './light/pieces';
import { WORLD_ROOMS } from './worldRooms';

/** Takes every stroke and keeps none: only the rooms' shapes count here. */
const paper: unknown = new Proxy(() => paper, {
  // Any method or property gives the paper itself, so chained calls go on working. Text measures 0
  // wide, and in sums the paper counts as 0.
  get: (_, name) =>
    name === 'measureText' ? () => ({ width: 0 }) : name === Symbol.toPrimitive ? () => 0 : paper,
  // A set trap that didn't return true would throw in strict code.
  set: () => true,
  apply: () => paper,
});

beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(paper as never);
  // Requests never settle, so a builder that waited for one would run into the time limit.
  vi.stubGlobal('fetch', () => new Promise(() => {}));
});

/** How far a point is from a turned box, seen from above; only what reaches people's bodies counts. */
function distanceTo(collider: Mesh, x: number, z: number): number {
  const { width, height, depth } = (collider.geometry as never as { parameters: Record<string, number> })
    .parameters as { width: number; height: number; depth: number };
  const { y } = collider.position;
  // A box counts if it reaches into heights 0.05 to 1.7; lamps above and flat rugs give Infinity,
  // which Math.min passes over.
  if (y - height / 2 > 1.7 || y + height / 2 < 0.05) return Infinity;
  const local = collider.worldToLocal(new Vector3(x, y, z));
  // Inside the box the distance is 0. With a width of 2, a point at local x = 1.3 within the depth
  // is 0.3 away.
  return Math.hypot(Math.max(0, Math.abs(local.x) - width / 2), Math.max(0, Math.abs(local.z) - depth / 2));
}

// Whoever changes a room has to work out its light again, and to leave its people room.
it.each(Object.keys(WORLD_ROOMS) as WorldTheme[])(
  'the %s has its light, and clear floor where people arrive and stand up',
  async (theme) => {
    const scene = new Scene();
    const colliders = new Group();
    const room = await WORLD_ROOMS[theme](scene, colliders, {});
    const pieces = [...litPieces(scene.children[0] as Object3D)];
    const light = unpackLight(gunzipSync(readFileSync(`public/lounge/light/${theme}.light`)));
    // A sample takes six numbers among the pieces and four in the light: 600 there must meet 400
    // here.
    expect(light.values.length / 4).toBe(pieces.reduce((sum, { samples }) => sum + samples.length / 6, 0));
    expect(light.order).toBe(orderOf(pieces));

    colliders.updateMatrixWorld(true);
    const clear = ({ x, z }: { x: number; z: number }) =>
      Math.min(...colliders.children.map((collider) => distanceTo(collider as Mesh, x, z))) >= 0.25;
    const people: { x: number; z: number }[] = [];
    // Each newcomer is placed with those before them known, as when nine people arrive in turn.
    for (let i = 0; i < 9; i++) people.push(startingPlace(theme, people));
    expect(people.filter((place) => !clear(place))).toEqual([]);
    const { seats, heading, exits } = ROOM_LAYOUTS[theme];
    // A seat is stuck if none of its exits is clear; its number then shows in the failure.
    const stuck = seats.flatMap(([x, z], seat) =>
      exits(x, z, heading(seat), seat).some(clear) ? [] : [seat],
    );
    expect(stuck).toEqual([]);
    room.dispose();
  },
  20_000,
);

it('asks ahead only for files that exist', () => {
  const files = Object.values(ROOM_FILES).flat();
  expect(files.filter((file) => !existsSync(`public/lounge/${file}`))).toEqual([]);
});
