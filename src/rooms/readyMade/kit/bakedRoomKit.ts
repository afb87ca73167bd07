import {
  BoxGeometry,
  type BufferAttribute,
  type BufferGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  type Group,
  type Material,
  type Mesh,
  MeshStandardMaterial,
  NoColorSpace,
  type Object3D,
  RepeatWrapping,
  SphereGeometry,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { bevelBox } from '@/rooms/three/bevelBox';
import { createPauses } from '@/rooms/three/createPauses';
import { mergeInSteps } from '@/rooms/three/mergeMeshes';
import { loadPicture, plainPicture } from '@/rooms/three/pictures';
import { createRoomBase } from '@/rooms/three/roomBase';
import { softBox } from '@/rooms/three/softBox';
import { FINISH_METRES, finishOf, guessFinish } from './finish';
import { layGrain } from './grain';

export type RoomKit = ReturnType<typeof createBakedRoomKit>;

/** Floors, walls and ceilings at least this wide carry a light picture of their own, so they are never merged. */
const BROAD_METRES = 3;

export function isBroad(mesh: Mesh): boolean {
  const { type } = mesh.geometry;
  if (type !== 'PlaneGeometry' && type !== 'CircleGeometry') return false;
  mesh.geometry.computeBoundingBox();
  const size = (mesh.geometry.boundingBox as NonNullable<BufferGeometry['boundingBox']>).getSize(
    new Vector3(),
  );
  size.multiply(mesh.getWorldScale(new Vector3()));
  return Math.max(size.x, size.y) >= BROAD_METRES && Math.min(size.x, size.y) >= BROAD_METRES / 2;
}

/** On a longer beam nobody sees a rounded edge, but light would need thousands of corners for it. */
const ROUND_MOST_METRES = 2.6;
/** Below this, one slope along each edge looks as round as an arc. */
const ARC_METRES = 0.04;
/** Furniture has no sharp edges, even where none was asked for: a thin slope catches the light. */
const BROKEN_METRES = 0.007;
const BROKEN_MOST_METRES = 1.5;

/**
 * For rooms whose light is worked out once and kept in the corners of their shapes: every corner costs a
 * measurement and a few bytes, so shapes have as few as look round.
 */
export function createBakedRoomKit(root: Group, colliders: Object3D, seed: number) {
  const base = createRoomBase(root, colliders, seed, ({ cachedGeometry, canvasTexture, track }, random) => {
    const materials = new Map<string, MeshStandardMaterial>();
    const bumps = canvasTexture(128, (context) => {
      context.fillStyle = '#888888';
      context.fillRect(0, 0, 128, 128);
      for (let i = 0; i < 4500; i++) {
        context.fillStyle = random() > 0.5 ? '#a4a4a4' : '#6e6e6e';
        const x = Math.floor(random() * 128);
        context.fillRect(x, Math.floor(random() * 128), 1, 2);
      }
    });
    bumps.wrapS = bumps.wrapT = RepeatWrapping;
    bumps.repeat.set(3, 3);
    const ball = track(new SphereGeometry(1, 24, 16));
    /** For knobs and berries, whose outline nobody can count. */
    const bead = track(new SphereGeometry(1, 10, 6));
    return {
      material(colour, rough = false, glow = false) {
        const key = `${colour}|${rough}|${glow}`;
        let made = materials.get(key);
        if (!made) {
          made = track(new MeshStandardMaterial({ color: colour, roughness: rough ? 0.98 : 0.78 }));
          if (rough) Object.assign(made, { bumpMap: bumps, bumpScale: 0.018 });
          if (glow) {
            made.emissive.set(colour);
            made.emissiveIntensity = 2.5;
          }
          made.userData.finish = guessFinish(colour, rough, glow);
          materials.set(key, made);
        }
        return made;
      },
      box: ([width, height, depth], radius, rough) =>
        cachedGeometry(`box ${width} ${height} ${depth} ${radius} ${rough}`, () => {
          const [least, most] = [Math.min(width, height, depth), Math.max(width, height, depth)];
          const broken = least >= 0.04 && most < BROKEN_MOST_METRES ? BROKEN_METRES : 0;
          const edge = Math.min(radius || broken, least / 2 - 0.001);
          if (edge <= 0 || most >= ROUND_MOST_METRES) return new BoxGeometry(width, height, depth);
          if (edge < ARC_METRES) return bevelBox(width, height, depth, edge);
          if (rough)
            return softBox(width, height, depth, edge, { bulge: least / 12, folds: 0, divisions: 6 });
          return new RoundedBoxGeometry(width, height, depth, 2, edge);
        }),
      ball: (scale) => (Math.max(...scale) < 0.075 ? bead : ball),
      column: (top, bottom, height) =>
        cachedGeometry(
          `cylinder ${top} ${bottom} ${height}`,
          () => new CylinderGeometry(top, bottom, height, Math.max(top, bottom) < 0.06 ? 10 : 24),
        ),
    };
  });

  /** Awaited between the parts of a room, it keeps the page alive. */
  const rest = createPauses();

  /** Merges what stands still into one mesh for each material, with all that its light will need. */
  async function batch(skip: (mesh: Mesh) => boolean, label: string): Promise<void> {
    const made = mergeInSteps(root, {
      skip: (mesh) => mesh.userData.batched || skip(mesh) || isBroad(mesh),
      label,
      track: base.track,
      copy: inPlace,
    });
    for (const { merged, parts } of made) {
      merged.userData = { ...parts[0]?.userData, batched: true };
      await rest();
    }
  }

  /** The picture carries the colour from then on; what is left to the surface is a tint. */
  async function loadFloor(
    surface: MeshStandardMaterial,
    name: string,
    [u, v]: [number, number],
    tint?: string,
    set = 'environment',
  ) {
    surface.map = surface.normalMap = plainPicture;
    surface.normalScale.set(0.2, 0.2);
    const [map, normalMap] = await Promise.all([
      loadPicture(`${set}/${name}-diff.jpg`),
      loadPicture(`${set}/${name}-normal.jpg`, NoColorSpace),
    ]);
    for (const texture of [map, normalMap]) base.track(texture).repeat.set(u, v);
    Object.assign(surface, { map, normalMap });
    if (tint) surface.color.set(tint);
  }

  return { ...base, batch, loadFloor, rest };
}

/** A copy of a mesh's geometry in world space, with the same attributes on every copy, as merging needs. */
export function inPlace(mesh: Mesh): BufferGeometry {
  const finish = finishOf(mesh.material as Material);
  const copy =
    finish && !mesh.userData.ownUv
      ? layGrain(mesh.geometry, mesh.getWorldScale(new Vector3()), FINISH_METRES[finish])
      : mesh.geometry.index
        ? mesh.geometry.toNonIndexed()
        : mesh.geometry.clone();
  for (const name of Object.keys(copy.attributes))
    if (!['position', 'normal', 'uv', 'anchor'].includes(name)) copy.deleteAttribute(name);
  copy.applyMatrix4(mesh.matrixWorld);
  copy.setAttribute(
    'step',
    new Float32BufferAttribute(
      new Float32Array(copy.getAttribute('position').count).fill(lightStep(mesh, copy)),
      1,
    ),
  );
  const anchor = copy.getAttribute('anchor');
  if (anchor) (anchor as BufferAttribute).applyMatrix4(mesh.matrixWorld);
  return copy;
}

/**
 * Longest distance between two corners that carry light, in metres. Long beams and slabs get by with fewer.
 * An odd figure: no real edge is exactly as long, so none is split in one browser only.
 */
function lightStep(mesh: Mesh, shape: BufferGeometry): number {
  if (mesh.userData.lightStep) return mesh.userData.lightStep;
  shape.computeBoundingBox();
  const size = (shape.boundingBox as NonNullable<BufferGeometry['boundingBox']>).getSize(new Vector3());
  return 0.3437 * Math.max(1, Math.max(size.x, size.y, size.z) / 3) ** 0.7;
}

/** Whether a piece hangs somewhere below a group; `batch` leaves such groups alone so that they can be hidden. */
export function isIn(object: Object3D, group: Object3D): boolean {
  for (let at: Object3D | null = object; at; at = at.parent) if (at === group) return true;
  return false;
}

/** What lies on a table until somebody plays there: it has to go on its own. */
export const isTableDecor = (object: Object3D): boolean =>
  object.name.startsWith('table-decor-') || (object.parent ? isTableDecor(object.parent) : false);
