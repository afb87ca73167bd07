import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  type Group,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
  Quaternion,
  Vector3,
} from 'three';
import { softDisc } from '@/core/three/softDisc';
import type { Vec3 } from '@/core/three/vec3';
import type { PickTag } from '@/rooms/three/pick';
import type { BoardKit } from './boardKit';
import { GLIDE_MS, glide, NUDGE_MS, ROLL_MS, tumble } from './motion';

/** What all pieces of one shape share. `shadow` is the size of the soft dark spot under each of them. */
interface PieceKind {
  geometry: BufferGeometry;
  material: Material;
  shadow: number | readonly [width: number, depth: number];
}

/** One piece as the game wants to see it now. */
export interface Standing {
  kind: string;
  side: number;
  colour: string;
  at: Vec3;
  tag?: PickTag;
  turn?: Quaternion;
  /** Places it passes on its way here. */
  via?: readonly Vec3[];
  /** How high it is carried. */
  arc?: number;
  /** The number of its throw: a new number makes it roll. */
  thrown?: number;
  /** Which picture of the atlas it shows. */
  face?: number;
  /** Another kind that goes wherever this piece goes: a crown, a golden edge. */
  wears?: { kind: string; colour: string };
}

interface Piece {
  now: Standing;
  path: Vector3[];
  /** Where it is drawn at the moment: a piece that is sent elsewhere on its way must not jump. */
  here: Vector3;
  spent: number;
  lasts: number;
  waits: number;
  rolls: boolean;
  leaves: boolean;
}

const UPRIGHT = new Quaternion();
const CAPACITY = 128;
const FLOOR = 0.0026;

/**
 * All pieces of a board. `show` takes the whole position; the set finds out by itself who moved where and
 * who was captured, so no game has to describe its motions. Each kind costs one draw, all shadows one more.
 */
export function createPieceSet(
  kit: BoardKit,
  parent: Group,
  kinds: Record<string, PieceKind>,
  ground: number,
) {
  const meshes = new Map<string, InstancedMesh>();
  const instances = (geometry: BufferGeometry, material: Material) => {
    const own = kit.track(geometry.clone());
    const look = new InstancedBufferAttribute(new Float32Array(CAPACITY * 2), 2);
    own.setAttribute('look', look.setUsage(DynamicDrawUsage));
    const mesh = new InstancedMesh(own, material, CAPACITY);
    mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    mesh.setColorAt(0, new Color());
    mesh.frustumCulled = false;
    mesh.receiveShadow = true;
    mesh.userData.pickTags = [];
    parent.add(mesh);
    return kit.track(mesh);
  };
  for (const [name, { geometry, material }] of Object.entries(kinds))
    meshes.set(name, instances(geometry, material));
  const shadows = instances(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), kit.track(shadowMaterial(kit)));
  shadows.renderOrder = 2;
  shadows.raycast = () => {};

  let pieces: Piece[] = [];

  const write = () => {
    const counts = new Map<string, number>();
    const [at, turn, scale, matrix, colour] = [
      new Vector3(),
      new Quaternion(),
      new Vector3(1, 1, 1),
      new Matrix4(),
      new Color(),
    ];
    let spots = 0;
    for (const piece of pieces) {
      const { now, path, spent, lasts, waits, rolls, leaves } = piece;
      const share = lasts ? Math.min(1, Math.max(0, spent - waits) / lasts) : 1;
      const end = path[path.length - 1] as Vector3;
      turn.copy(now.turn ?? UPRIGHT);
      if (rolls && share < 1) tumble(share, end, now.turn ?? UPRIGHT, now.thrown ?? 0, [at, turn]);
      else if (path.length > 1 && share < 1) glide(path, share, now.arc ?? 0.02, at);
      else at.copy(end);
      const shown = leaves ? 1 - share : 1;
      if (leaves) at.y += 0.03 * share;
      piece.here.copy(at);
      matrix.compose(at, turn, scale.setScalar(1));
      for (const part of now.wears ? [now, now.wears] : [now]) {
        const mesh = meshes.get(part.kind) as InstancedMesh;
        const slot = counts.get(part.kind) ?? 0;
        counts.set(part.kind, slot + 1);
        mesh.setMatrixAt(slot, matrix);
        mesh.setColorAt(slot, colour.set(part.colour));
        mesh.geometry.getAttribute('look').setXY(slot, shown, now.face ?? 0);
        // What is on its way somewhere takes no clicks: they go to what lies below.
        mesh.userData.pickTags[slot] = leaves || share < 1 ? undefined : now.tag;
      }
      const { shadow } = kinds[now.kind] as PieceKind;
      if (!shadow) continue;
      const [width, depth] = typeof shadow === 'number' ? [shadow, shadow] : shadow;
      const high = Math.max(0, at.y - end.y);
      const lowest = end.y - ground < 0.012 ? ground : end.y;
      // A lifted piece has a wider, weaker shadow: the eye reads its height from that.
      scale.set(width * (1 + high * 6), 1, depth * (1 + high * 6));
      const flat = now.turn && !now.thrown ? now.turn : UPRIGHT;
      shadows.setMatrixAt(spots, matrix.compose(at.setY(lowest + FLOOR), flat, scale));
      shadows.setColorAt(spots, colour.setScalar(Math.max(0, 1 - high * 9) * shown));
      spots++;
    }
    counts.set('', spots);
    for (const [name, mesh] of [...meshes, ['', shadows] as const]) {
      mesh.count = counts.get(name) ?? 0;
      mesh.visible = mesh.count > 0;
      mesh.instanceMatrix.needsUpdate = true;
      mesh.geometry.getAttribute('look').needsUpdate = true;
      if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
      // Old bounds would make moved pieces deaf to clicks.
      mesh.boundingSphere = null;
    }
  };

  return {
    show(list: readonly Standing[], still: boolean) {
      const first = !pieces.length;
      const before = pieces.filter(({ leaves }) => !leaves);
      const next: Piece[] = [];
      const fresh: Standing[] = [];
      const place = (now: Standing, old?: Piece) => {
        const end = new Vector3(...now.at);
        const from = old && (old.path[old.path.length - 1] as Vector3);
        const rolls = now.thrown !== undefined && now.thrown !== old?.now.thrown;
        const far = from ? from.distanceTo(end) : 0;
        if (old && far < 1e-4 && !rolls) return void next.push({ ...old, now });
        const path =
          still || !old ? [end] : [old.here.clone(), ...(now.via ?? []).map((v) => new Vector3(...v)), end];
        const lasts =
          still || first
            ? 0
            : rolls
              ? ROLL_MS
              : from
                ? far < 0.05
                  ? NUDGE_MS
                  : GLIDE_MS * (path.length - 1)
                : 0;
        next.push({ now, path, here: end.clone(), spent: 0, lasts, waits: 0, rolls, leaves: false });
      };
      const take = (now: Standing, suits: (piece: Piece, far: number) => boolean) => {
        let best = -1;
        let least = Number.POSITIVE_INFINITY;
        for (const [i, piece] of before.entries()) {
          const end = piece.path[piece.path.length - 1] as Vector3;
          const far = Math.hypot(end.x - now.at[0], end.z - now.at[2]) + Math.abs(end.y - now.at[1]) * 0.1;
          if (piece.now.side !== now.side || far >= least || !suits(piece, far)) continue;
          [best, least] = [i, far];
        }
        return best < 0 ? undefined : before.splice(best, 1)[0];
      };
      const same = (a: Standing, b: Standing) => a.kind === b.kind && a.face === b.face;
      for (const now of list) {
        const old = take(now, (piece, far) => far < 0.004 && same(piece.now, now));
        if (old) place(now, old);
        else fresh.push(now);
      }
      // A promoted pawn arrives as another kind, and a tile from the pile shows its face only now.
      for (const now of fresh)
        place(now, take(now, (piece) => same(piece.now, now)) ?? take(now, () => true));
      const arrives = Math.max(0, ...next.map(({ lasts, spent, rolls }) => (rolls ? 0 : lasts - spent)));
      if (!still)
        for (const old of before)
          next.push({
            ...old,
            path: old.path.slice(-1),
            spent: 0,
            // Gone just before the other piece sets down.
            lasts: GLIDE_MS * 0.7,
            waits: old.now.thrown ? 0 : Math.max(0, arrives - GLIDE_MS * 0.7),
            rolls: false,
            leaves: true,
          });
      pieces = next;
      write();
    },
    /** Moves on by some milliseconds; false once everything rests. */
    step(ms: number): boolean {
      let going = false;
      for (const piece of pieces) {
        piece.spent += ms;
        if (piece.spent < piece.waits + piece.lasts) going = true;
      }
      pieces = pieces.filter(({ leaves, spent, waits, lasts }) => !leaves || spent < waits + lasts);
      write();
      return going;
    },
  };
}

export type PieceSet = ReturnType<typeof createPieceSet>;

/** Shadows multiply what lies below; how dark each is comes in its colour. */
function shadowMaterial(kit: BoardKit) {
  const spot = softDisc(
    64,
    [
      [0, 'rgba(255,255,255,.7)'],
      [0.5, 'rgba(255,255,255,.5)'],
      [0.68, 'rgba(255,255,255,.24)'],
      [0.84, 'rgba(255,255,255,.07)'],
      [1, 'rgba(255,255,255,0)'],
    ],
    8,
  );
  const material = new MeshBasicMaterial({
    map: kit.canvasTexture(64, spot),
    transparent: true,
    depthWrite: false,
  });
  // The instance's colour is the strength of a black spot.
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <opaque_fragment>',
      'gl_FragColor = vec4(.02, .008, 0., diffuseColor.a * vColor.r);',
    );
  };
  return material;
}
