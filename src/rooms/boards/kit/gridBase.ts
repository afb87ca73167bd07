import { BoxGeometry, type Group, Mesh, MeshStandardMaterial, PlaneGeometry } from 'three';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { addHitAreas } from '@/rooms/three/pick';
import { BOARD_COLORS, type BoardKit } from './boardKit';
import { type Mark, rectangle } from './marks';

export const CELL = 0.17;
export const BASE = 1.48;
/** Where pieces stand. */
export const GROUND = 0.045;

export const cellPosition = (column: number, row: number): Vec3 => [
  (column - 3.5) * CELL,
  GROUND,
  (row - 3.5) * CELL,
];

/** The wooden board of chess and both draughts: 64 inlaid squares, a thin pale line and a mitred frame. */
export function buildGridBase(
  kit: BoardKit,
  group: Group,
  tagOf: (column: number, row: number) => number,
  names: boolean,
) {
  const { border, light, dark } = BOARD_COLORS;
  const field = CELL * 8;
  const rim = (BASE - field) / 2;
  kit.block(group, [BASE, 0.03, BASE], [0, 0.0155, 0], shade(border, 0.8), 0.006);
  for (const side of [-1, 1]) {
    kit.block(
      group,
      [BASE, 0.026, rim - 0.006],
      [0, 0.0315, (side * (BASE - rim + 0.006)) / 2],
      border,
      0.006,
    );
    kit.block(
      group,
      [rim - 0.006, 0.026, field + 0.012],
      [(side * (BASE - rim + 0.006)) / 2, 0.0315, 0],
      border,
      0.006,
    );
    kit.block(group, [field + 0.012, 0.01, 0.006], [0, 0.0395, side * (field / 2 + 0.003)], '#c9a063', 0.001);
    kit.block(group, [0.006, 0.01, field], [side * (field / 2 + 0.003), 0.0395, 0], '#c9a063', 0.001);
  }
  const areas: Parameters<typeof addHitAreas>[3][number][] = [];
  for (let row = 0; row < 8; row++)
    for (let column = 0; column < 8; column++) {
      const [x, , z] = cellPosition(column, row);
      const odd = (column + row) % 2;
      // Veneer from one tree still differs from square to square.
      const tone = 0.93 + 0.12 * (((column * 7 + row * 5 + column * row * 3) % 8) / 7);
      kit.block(group, [CELL, 0.005, CELL], [x, 0.0425, z], shade(odd ? dark : light, tone), 0);
      areas.push({ tag: tagOf(column, row), at: [x, 0.0425, z] });
    }
  kit.merge(group);
  addHitAreas(kit, group, new BoxGeometry(CELL, 0.005, CELL), areas);
  if (names) group.add(squareNames(kit, rim));
}

/** Letters and numbers, readable from both players' sides. */
function squareNames(kit: BoardKit, rim: number) {
  const size = 1024;
  const map = kit.srgbTexture(size, size, (context) => {
    context.font = '600 23px Georgia, serif';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    const write = (text: string, x: number, z: number, turned: boolean) => {
      context.save();
      context.translate((x / BASE + 0.5) * size, (z / BASE + 0.5) * size);
      if (turned) context.rotate(Math.PI);
      for (const [shift, colour] of [
        [1.2, 'rgba(20,8,2,.8)'],
        [0, '#dcb67a'],
      ] as const) {
        context.fillStyle = colour;
        context.fillText(text, 0, shift);
      }
      context.restore();
    };
    const edge = (BASE - rim + 0.004) / 2;
    for (let n = 0; n < 8; n++) {
      const along = (n - 3.5) * CELL;
      for (const side of [-1, 1]) {
        write('abcdefgh'[n] as string, along, side * edge, side < 0);
        write(String(8 - n), side * edge, along, side > 0);
      }
    }
  });
  const look = kit.track(
    kit.dress(new MeshStandardMaterial({ map, transparent: true, depthWrite: false, roughness: 0.5 })),
  );
  const mesh = new Mesh(kit.track(new PlaneGeometry(BASE, BASE).rotateX(-Math.PI / 2)), look);
  mesh.position.y = GROUND + 0.0002;
  mesh.receiveShadow = true;
  mesh.raycast = () => {};
  return mesh;
}

/** A square that lights up. */
export const cellOverlay = ([x, y, z]: Vec3, colour: string, opacity = 0.55): Mark => ({
  at: [x, y + 0.0012, z],
  colour,
  opacity,
  outline: rectangle(CELL * 0.98, CELL * 0.98),
});
