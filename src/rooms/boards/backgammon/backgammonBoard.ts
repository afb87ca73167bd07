import { BoxGeometry, BufferGeometry, Float32BufferAttribute, type Group, type Quaternion } from 'three';
import type { BackgammonState } from '@/core/tableGames/backgammon/backgammon';
import type { BackgammonMove } from '@/core/tableGames/backgammon/checkers';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { bevelBox } from '@/rooms/three/bevelBox';
import { BRASS } from '@/rooms/three/metals';
import { addHitAreas } from '@/rooms/three/pick';
import { turnedDisc } from '../draughts/draughtsPieces';
import type { BoardDefinition } from '../kit/boardController';
import { BOARD_COLORS, type BoardKit } from '../kit/boardKit';
import { instancedMaterial } from '../kit/instancedMaterial';
import { createMarks, type Mark, rectangle } from '../kit/marks';
import { createPieceSet, type Standing } from '../kit/pieceSet';
import { type BackgammonSelection, backgammonPick, backgammonTargets } from './backgammonClick';
import { DIE, dieFacing, dieGeometry } from './dice';

export const BACKGAMMON_CHECKER_RADIUS = 0.045;
const [WIDTH, LENGTH, GROUND] = [0.098, 0.46, 0.03];
const FRAME = '#5a3a22';
const SIZE = BACKGAMMON_CHECKER_RADIUS * 2;

export function backgammonPointPosition(point: number): Vec3 {
  const t = point < 12 ? point : 23 - point;
  const x = t < 6 ? 0.56 - WIDTH * (t + 0.5) : -0.11 - WIDTH * (t - 5.5);
  return [x, GROUND, point < 12 ? 0.56 : -0.56];
}
export const backgammonBarPosition = (player: number): Vec3 => [-0.07, GROUND + 0.008, player ? -0.15 : 0.15];
export const backgammonTrayPosition = (player: number): Vec3 => [0.66, GROUND, player ? -0.3 : 0.3];

/** Towards the middle of the board from a point's edge. */
const inward = (point: number) => (point < 12 ? -1 : 1);
const triangle = (point: number, width: number = WIDTH): readonly (readonly [number, number])[] => {
  const [edge, tip] = [0.018 * -inward(point), LENGTH * inward(point)];
  const corners = [
    [-width / 2, edge],
    [0, tip],
    [width / 2, edge],
  ] as const;
  return point < 12 ? [...corners].reverse() : corners;
};

function build(kit: BoardKit, group: Group) {
  const rail = shade(FRAME, 1.12);
  kit.block(group, [1.48, 0.026, 1.24], [0, 0.013, 0], shade(FRAME, 0.75), 0.006);
  // A low rim keeps dice and eyes inside.
  for (const side of [-1, 1]) {
    kit.block(group, [1.48, 0.046, 0.038], [0, 0.0235, side * 0.601], rail, 0.007);
    kit.block(group, [0.016, 0.044, 1.166], [side > 0 ? 0.732 : -0.72, 0.0225, 0], rail, 0.006);
    kit.block(group, [0.12, 0.004, 0.56], [0.66, 0.0272, side * 0.3], '#3b2516', 0.001, 'soft');
  }
  kit.block(group, [0.024, 0.044, 1.166], [-0.716, 0.0225, 0], rail, 0.006);
  kit.block(group, [0.034, 0.044, 1.166], [0.58, 0.0225, 0], rail, 0.006);
  kit.block(group, [0.13, 0.044, 0.034], [0.66, 0.0225, 0], rail, 0.006);
  kit.block(group, [0.08, 0.036, 1.166], [-0.07, 0.02, 0], rail, 0.006);
  for (const z of [-0.34, 0.34])
    kit.block(group, [0.05, 0.002, 0.012], [-0.07, 0.0385, z], BRASS, 0, 'metal');
  for (const x of [-0.405, 0.265]) kit.block(group, [0.59, 0.004, 1.166], [x, 0.0272, 0], '#d9c296', 0.001);
  for (let point = 0; point < 24; point++) {
    const [x, , z] = backgammonPointPosition(point);
    const colour = point % 2 ? '#35524a' : '#a63a2b';
    // A pale line round each point, as between two veneers.
    for (const [width, y, tone] of [
      [WIDTH - 0.004, 0.02935, '#f0dfb6'],
      [WIDTH - 0.014, 0.0296, colour],
    ] as const)
      kit.part(group, flat(triangle(point, width)), [x, y, z], tone);
  }
  kit.merge(group);
  addHitAreas(kit, group, new BoxGeometry(1, 1, 1), [
    ...Array.from({ length: 24 }, (_, tag) => {
      const [x, y, z] = backgammonPointPosition(tag);
      return {
        tag,
        at: [x, y, z + (inward(tag) * LENGTH) / 2] as const,
        scale: [WIDTH, 0.002, LENGTH] as const,
      };
    }),
    { tag: 'bar', at: [-0.07, 0.03, 0], scale: [0.08, 0.02, 1.2] },
    { tag: 'off', at: [0.66, 0.03, 0.3], scale: [0.12, 0.004, 0.56] },
    { tag: 'off', at: [0.66, 0.03, -0.3], scale: [0.12, 0.004, 0.56] },
  ]);
}

/** A thin inlay in the plane of the board; its grain runs to the tip. */
function flat(corners: readonly (readonly [number, number])[]) {
  const shape = new BufferGeometry();
  shape.setAttribute(
    'position',
    new Float32BufferAttribute(
      corners.flatMap(([x, z]) => [x, 0, z]),
      3,
    ),
  );
  shape.setAttribute(
    'normal',
    new Float32BufferAttribute(
      corners.flatMap(() => [0, 1, 0]),
      3,
    ),
  );
  shape.setAttribute(
    'uv',
    new Float32BufferAttribute(
      corners.flatMap(([x, z]) => [z, x]),
      2,
    ),
  );
  shape.setIndex([0, 1, 2]);
  return shape;
}

/** Which of the two dice on the board have been played. */
function usedDice({ roll, dice }: BackgammonState): readonly [boolean, boolean] {
  if (roll[0] === roll[1]) return [dice.length <= 2, dice.length === 0];
  return [!dice.includes(roll[0] as number), !dice.includes(roll[1] as number)];
}

export const backgammonBoard: BoardDefinition<BackgammonState, BackgammonSelection, BackgammonMove> = {
  build,
  prepare(kit, group) {
    const wood = instancedMaterial(kit.own('polish'));
    wood.roughness = 0.32;
    const bone = instancedMaterial(kit.own('polish'));
    const faint = instancedMaterial(kit.own('polish'));
    Object.assign(faint, { transparent: true, opacity: 0.45 });
    const dice = [1, 2, 3, 4, 5, 6].flatMap((value) => {
      const geometry = kit.cachedGeometry(`die ${value}`, () => dieGeometry(value));
      return [
        [`die ${value}`, { geometry, material: bone, shadow: 0.135 }],
        [`used die ${value}`, { geometry, material: faint, shadow: 0.105 }],
      ] as const;
    });
    const pieces = createPieceSet(
      kit,
      group,
      {
        checker: {
          geometry: kit.cachedGeometry('checker', () => turnedDisc(BACKGAMMON_CHECKER_RADIUS, 0.018, 30)),
          material: wood,
          shadow: 0.124,
        },
        slab: {
          geometry: kit.cachedGeometry('slab', () =>
            bevelBox(0.09, 0.016, 0.026, 0.004).translate(0, 0.008, 0),
          ),
          material: wood,
          shadow: [0.11, 0.045],
        },
        ...Object.fromEntries(dice),
      },
      GROUND,
    );
    const marks = createMarks(kit, group);
    return {
      pieces,
      draw(view, player, sel, still) {
        const list: Standing[] = [];
        const add = (kind: string, side: number, at: Vec3, tag: number | string) =>
          list.push({
            kind,
            side,
            colour: side ? BOARD_COLORS.ebony : BOARD_COLORS.ivory,
            at,
            tag,
            arc: 0.07,
          });
        for (const [point, held] of view.points.entries()) {
          const count = Math.abs(held);
          const [x, y, z] = backgammonPointPosition(point);
          const step = count > 5 ? (LENGTH - SIZE) / (count - 1) : SIZE;
          // More than five do not fit side by side: some lie upon their neighbours, as on a real board.
          const layers = Math.ceil(SIZE / step - 1e-6);
          for (let n = 0; n < count; n++) {
            const high = (n % layers) * 0.018;
            add('checker', held < 0 ? 1 : 0, [x, y + high, z + inward(point) * (SIZE / 2 + n * step)], point);
          }
        }
        for (const side of [0, 1] as const) {
          const [bx, by, bz] = backgammonBarPosition(side);
          for (let n = 0; n < view.bar[side]; n++) add('checker', side, [bx, by + n * 0.018, bz], 'bar');
          const [tx, ty, tz] = backgammonTrayPosition(side);
          for (let n = 0; n < view.off[side]; n++)
            add('slab', side, [tx, ty, tz + (side ? -1 : 1) * (0.24 - n * 0.033)], 'off');
        }
        const used = usedDice(view);
        for (const [n, value] of view.roll.slice(0, 2).entries())
          list.push({
            kind: `${used[n] ? 'used ' : ''}die ${value}`,
            side: 2 + n,
            colour: '#ffffff',
            at: [0.16 + 0.15 * n, GROUND + DIE / 2, view.turn ? -0.04 : 0.04],
            turn: dieFacing(value, 0.3 - 0.75 * n) as Quaternion,
            thrown: view.rolls * 2 + n + 1,
          });
        const lit: Mark[] = [];
        const light = (place: number | string, colour: string) => {
          const shared = { colour, opacity: 0.45 };
          if (typeof place === 'number') {
            const [x, y, z] = backgammonPointPosition(place);
            lit.push({ ...shared, opacity: 0.62, at: [x, y + 0.0012, z], outline: triangle(place) });
          } else if (place === 'bar')
            lit.push({ ...shared, at: [-0.07, 0.0395, 0], outline: rectangle(0.08, 1.16) });
          else
            lit.push({
              ...shared,
              at: [0.66, GROUND + 0.0012, player ? -0.3 : 0.3],
              outline: rectangle(0.12, 0.56),
            });
        };
        if (player !== null && sel) {
          light(sel.from, BOARD_COLORS.select);
          for (const place of backgammonTargets(sel)) light(place, BOARD_COLORS.target);
        }
        pieces.show(list, still);
        marks.show(lit);
      },
    };
  },
  click: backgammonPick,
};
