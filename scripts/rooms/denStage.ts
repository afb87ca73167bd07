/*
 * Draws Dens with three.js and returns a sheet of labelled pictures as a JPEG data address,
 * together with a log. `pieces` shows single pieces in square tiles, `rooms` whole rooms with
 * guests and a television. Both keep one engine for the whole sheet: they load the models, build,
 * render, copy the picture to the sheet and then take the room away before the next one. Both are
 * put on `globalThis`, where code run in the page from outside the module can call them.
 */
import { Group, type WebGLRenderer } from 'three';
import { denTvPlacement } from '@/core/den/denParts';
import { type DenItemType, kindOf } from '@/core/den/itemCatalog';
import { makeItem } from '@/core/den/presets';
import { canvasOf, contextOf } from '@/core/three/paint';
import type { DenLayout } from '@/core/wire/den';
import { type Showing, showPiece } from '@/rooms/furnished/catalogue/showPiece';
import { loadPieces } from '@/rooms/furnished/pieces/pieces';
import { createDenRoom } from '@/rooms/furnished/room/createDenRoom';
import { createTelevision } from '@/rooms/scene/television/television';
import { aim, type View } from '../pictures/aim';
import { buildGuest } from '../pictures/buildGuest';
import type { Guest } from '../pictures/cast';
import { createEngine } from '../pictures/createEngine';

export interface RoomShot extends View {
  label: string;
  den: DenLayout;
  hour: number;
  tv?: boolean;
  /** Doorways that are shut. */
  closed?: number[];
  guests?: Guest[];
}

function hangTelevision(den: DenLayout) {
  const tv = createTelevision('Den');
  const { x, z, rot } = denTvPlacement(den);
  tv.place(x, z, rot);
  tv.update();
  return tv.group;
}

/** Pictures side by side on one canvas, each with its name. */
function createSheet(count: number, columns: number, width: number, height: number) {
  // The number of rows is rounded up: 7 pictures in 3 columns need 3 rows, the last one partly
  // empty.
  const all = canvasOf(columns * width, Math.ceil(count / columns) * height, () => {});
  const context = contextOf(all);
  context.font = `600 ${Math.max(12, width / 30)}px system-ui, sans-serif`;
  context.shadowColor = 'rgba(0,0,0,.8)';
  let n = 0;
  return {
    add({ domElement }: WebGLRenderer, label: string) {
      // The fifth picture of 3 columns has n = 4 and goes to column 1, row 1, both counted from 0.
      const [x, y] = [(n % columns) * width, Math.floor(n / columns) * height];
      n++;
      // Has to run straight after the render. A WebGL canvas may lose its picture once the browser
      // has shown it, unless it was told to keep it.
      context.drawImage(domElement, x, y);
      context.fillStyle = 'rgba(255,248,235,.92)';
      context.shadowBlur = 5;
      context.fillText(label, x + 10, y + height - 12);
      // Back to no blur, or the next picture would be drawn with a shadow as well.
      context.shadowBlur = 0;
    },
    data: () => all.toDataURL('image/jpeg', 0.85),
  };
}

/** Draws each piece into its own tile. */
export async function pieces(showings: Showing[], columns: number, tile: number) {
  const sheet = createSheet(showings.length, columns, tile, tile);
  const { renderer, scene, camera } = createEngine('Den', tile, tile);
  const log: string[] = [];
  // Each kind is put into a made-up list of items, so that all models are loaded before the first
  // tile. The place 0, 0 is only filler here.
  await loadPieces({ items: showings.map(({ kind }) => makeItem(kind as DenItemType, 0, 0)) });
  let old: ReturnType<typeof showPiece>['room'] | undefined;
  for (const showing of showings) {
    // The camera is handed to `showPiece` every time, so each tile starts from the same angle.
    // three.js takes up a new `fov` only after the matrix is updated.
    camera.fov = 30;
    camera.updateProjectionMatrix();
    const { room } = showPiece(scene, camera, showing);
    old?.root.removeFromParent();
    room.effect('confetti', 0);
    // 23 steps of 0.05 take the confetti 1.15 seconds on, at once and equally far in each tile.
    for (let step = 0; step < 23; step++) room.moveBursts(0.05);
    // The first frame still has the sun's shadows of the furniture, which no later frame has.
    renderer.render(scene, camera);
    renderer.render(scene, camera);
    // The former room left the scene before the render but is freed only now; the last one is
    // freed after the loop.
    old?.dispose();
    old = room;
    const { variant } = showing.options ?? {};
    // A missing label or variant is dropped, so no stray comma is left.
    sheet.add(renderer, [kindOf(showing.kind)?.label, variant].filter(Boolean).join(', '));
    log.push(`${showing.kind} ${room.pieces.pieces[0]?.triangles}`);
  }
  old?.dispose();
  // Rises from room to room when something is not freed.
  const { geometries, textures } = renderer.info.memory;
  log.push(`left over: ${geometries} geometries, ${textures} textures`);
  return { data: sheet.data(), log };
}

/** Draws whole rooms, each from its own place and hour. */
export async function rooms(shots: RoomShot[], columns: number, width: number, height: number) {
  const sheet = createSheet(shots.length, columns, width, height);
  const { renderer, scene, camera } = createEngine('Den', width, height);
  const log: string[] = [];
  for (const shot of shots) {
    const tv = shot.tv ? hangTelevision(shot.den) : undefined;
    if (tv) scene.add(tv);
    await loadPieces(shot.den);
    // Models are loaded before the clock starts, so the log tells the building time alone.
    const began = performance.now();
    const room = createDenRoom(new Group(), shot.den, { hour: shot.hour });
    const built = Math.round(performance.now() - began);
    scene.add(room.root);
    // Guests are dressed with the room's own light, so the room has to exist before them.
    const guests = await Promise.all((shot.guests ?? []).map((guest) => buildGuest(guest, room.light.dress)));
    for (const guest of guests) scene.add(guest);
    room.shell.doors.setDenDoors(new Set(shot.closed ?? []), false);
    room.shell.setOverview(Boolean(shot.above));
    // Sets the parts both ways: hidden for a look from above, shown for any other.
    for (const part of [...room.overhead, ...room.pieces.lowered]) part.visible = !shot.above;
    room.shell.moveAir?.(shot.hour, 7);
    for (let step = 0; step < 4; step++) room.flicker?.();
    room.move?.(7, 0);
    aim(camera, shot);
    renderer.render(scene, camera);
    renderer.render(scene, camera);
    // three.js starts these counts anew with each render by default, so they tell of the second
    // frame alone, the one that goes on the sheet.
    const { calls, triangles } = renderer.info.render;
    log.push(`${shot.label}: ${calls} draws, ${triangles} triangles, built in ${built} ms`);
    sheet.add(renderer, shot.label);
    // `tv` is undefined for a shot without one. Whatever stayed in the scene would show up in the
    // next shot.
    for (const part of [tv, room.root, ...guests]) part?.removeFromParent();
    room.dispose();
  }
  return { data: sheet.data(), log };
}

Object.assign(globalThis, { pieces, rooms });
