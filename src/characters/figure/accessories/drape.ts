import { type BufferGeometry, type Mesh, type Object3D, Vector3 } from 'three';
import { clamp, mix, smoothstep } from '@/core/numbers';
import type { Reach } from './surface';

/** Off the skin, in face radii. */
const GAP = 0.035;
/** Noses and moustaches push the cloth out; eyelashes and hoods beside the face don't. */
const [LEAST, MOST] = [0.72, 1.3];
/** Skulls and hair reach further back than faces do ahead. Ponytails reach further than the most of that: cloth goes under them. */
const MOST_BEHIND = 1.45;
const UNDER_TAILS = 1.1;
/** Cloth spans what is narrower than this. */
const SPAN = 0.24;
/** Cloth below this hangs free before the neck. */
const CHIN = -0.95;
/** Below this, what stands out further than a chin is hair that hangs beside it. */
const [JAW, JAW_REACH] = [-0.8, 1.08];
/** What reaches further than this hangs over the cloth: long hair down the neck, and tails beside the ears. */
const HANGING = 1.18;
/** How far ahead of the ears the one and the other begin. */
const [CHEEKS, TAILS] = [0.7, 0.4];
/** Faces fall back towards the ears. */
const underHair = (z: number) => 0.84 + 0.1 * z;

/** Faces fall back beside the mouth; screens reach as far ahead there. */
const BESIDE_MOUTH = [0.75, -0.3] as const;
const FLAT = 0.9;

/** Lays a mask that was cut from a ball around the middle of the face onto the face that is there. */
export function drape(mask: BufferGeometry, reach: Reach): BufferGeometry {
  const position = mask.getAttribute('position');
  const [beside, low] = BESIDE_MOUTH;
  const ahead = [-beside, 0, beside].map((x) => reach([x, low, 0], [0, 0, 1]) ?? 0);
  if (Math.min(...ahead) > FLAT * Math.max(...ahead)) {
    // Before the screen's frame, too.
    const front = Math.max(
      ...Array.from(
        { length: position.count },
        (_, i) => reach([position.getX(i), position.getY(i), 0], [0, 0, 1]) ?? 0,
      ),
    );
    for (let i = 0; i < position.count; i++) position.setZ(i, front + GAP);
    mask.computeVertexNormals();
    return mask;
  }
  const corners = Array.from({ length: position.count }, (_, i) =>
    new Vector3().fromBufferAttribute(position, i),
  );
  const far = corners.map((corner) => {
    const { x, y, z } = corner.clone().normalize();
    return Math.min(mix(MOST, MOST_BEHIND, clamp(-2 * z)), Math.max(LEAST, reach([0, 0, 0], [x, y, z]) ?? 1));
  });
  const behind = corners.flatMap(({ z }, i) => (z < 0 ? [i] : []));
  const usual = behind.map((i) => far[i] as number).sort((a, b) => a - b)[behind.length >> 1] ?? 0;
  for (const i of behind) far[i] = Math.min(UNDER_TAILS * usual, far[i] as number);
  const isLong = (reach([0, 0, 0], [0, -0.6, -0.8]) ?? 0) > HANGING;
  for (const [i, { z }] of corners.entries()) {
    const out = far[i] as number;
    if (isLong ? z < CHEEKS : Math.abs(z) < TAILS && out > HANGING) far[i] = Math.min(out, underHair(z));
  }
  for (const [i, { y }] of corners.entries()) if (y < JAW) far[i] = Math.min(far[i] as number, JAW_REACH);
  for (const [i, corner] of corners.entries()) {
    if (corner.y < CHIN) continue;
    let [sum, weight] = [0, 0];
    let highest = 0;
    for (const [k, other] of corners.entries()) {
      const near = 1 - corner.distanceTo(other) / SPAN;
      if (near <= 0) continue;
      sum += near * (far[k] as number);
      weight += near;
      highest = Math.max(highest, (far[k] as number) * Math.min(1, 0.8 + near * 0.4));
    }
    const { x, y, z } = corner.clone().setLength(Math.max(sum / weight, highest) + GAP);
    position.setXYZ(i, x, y, z);
  }
  mask.computeVertexNormals();
  return mask;
}

/** Off the clothes, in back sizes. */
const LOOSE = 0.09;
/** What stands out further than this times the middle of the back are arms and tails, which no cape covers. */
const WIDEST = 1.2;

/** Hangs a cape, cut from a tube of `columns` by rows, from the neck over whatever the back and hips are dressed in. */
export function hangCape(cape: BufferGeometry, reach: Reach, columns: number): BufferGeometry {
  const position = cape.getAttribute('position');
  const rows = position.count / columns;
  const far = Array.from({ length: position.count }, (_, i) => {
    const { x, y, z } = new Vector3().fromBufferAttribute(position, i);
    return (reach([0, y, 0], [x, 0, z]) ?? 0) + LOOSE;
  });
  for (let row = 0; row < rows; row++) {
    const around = far.slice(row * columns, (row + 1) * columns);
    const most = WIDEST * ([...around].sort((a, b) => a - b)[columns >> 1] as number);
    for (const [column, out] of around.entries()) far[row * columns + column] = Math.min(most, out);
  }
  const hanging = [...far];
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      const i = row * columns + column;
      const beside = [column - 1, column, column + 1].filter((other) => other >= 0 && other < columns);
      const here = Math.max(
        far[i] as number,
        ...beside.map((other) => 0.94 * (far[row * columns + other] as number)),
      );
      // Cloth falls straight down from where it last lay on something, and a little outwards.
      hanging[i] = row ? Math.max(here, (hanging[i - columns] as number) + 0.015) : here;
    }
  for (const [i, out] of hanging.entries()) {
    const { x, y, z } = new Vector3().fromBufferAttribute(position, i);
    const down = Math.floor(i / columns) / (rows - 1);
    // From the middle of the back: gathered at the neck, with folds below and a round hem.
    const aside = Math.atan2(x, -z);
    const turn = aside * (0.8 + 0.35 * down);
    const folded = out + 0.05 * down * Math.cos(7 * aside);
    position.setXYZ(i, folded * Math.sin(turn), y + 0.3 * down * aside ** 2, -folded * Math.cos(turn));
  }
  cape.computeVertexNormals();
  return cape;
}

/**
 * Gives a cape two more shapes: one in which what hung lower than the `seat` lies on it, in soft heaps, and one that swings
 * back from below the `hips`, as over a leg that stays behind.
 */
export function bendCape(cape: BufferGeometry, seat: number, hips: number): BufferGeometry {
  const position = cape.getAttribute('position');
  const [folded, swung] = [position.clone(), position.clone()];
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    const over = Math.max(0, seat + 0.12 - y);
    const out = 1 + 0.22 * clamp(over, 0, 1.2);
    folded.setXYZ(i, x * out, over ? seat + 0.12 / (1 + over) : y, z * out);
    const below = Math.max(0, hips - y);
    swung.setXYZ(i, x, y + 0.12 * below, z - 0.62 * below);
  }
  cape.morphAttributes.position = [folded, swung];
  return cape;
}

interface Wearer {
  root: Object3D;
  chest: Object3D;
  /** How much nearer the chest is to the root when the figure sits. */
  drop: number;
  /** The back of whatever hangs from the hips. */
  skirt: Object3D | undefined;
}

/** Radians by which a skirt is swung back when a cape is, too. */
const SWUNG = 0.6;

/** Lets a cape follow its wearer, who sits when the chest is that much nearer to the root. */
export function moveCape(cape: Mesh, { root, chest, drop, skirt }: Wearer) {
  const at = new Vector3();
  const height = () => root.worldToLocal(at.setFromMatrixPosition(chest.matrixWorld)).y;
  const standing = height();
  const move = () => {
    const shapes = cape.morphTargetInfluences as number[];
    const seated = smoothstep(0.5, 0.9, (standing - height()) / drop);
    shapes[0] = seated;
    shapes[1] = (1 - seated) * clamp(Math.abs(skirt?.rotation.x ?? 0) / SWUNG);
  };
  cape.onBeforeRender = move;
  cape.onBeforeShadow = move;
}
