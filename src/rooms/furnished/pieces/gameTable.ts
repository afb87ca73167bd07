/*
 * Builds a square felt table with four chairs around it and a few cards and dice on top. Table and
 * chairs go straight into the group, each chair in a small group of its own that is moved and
 * turned as a whole. The cards and dice come back as one separate group, which is added too and
 * also kept in userData.tableDecor, so that whoever holds the table can reach them.
 */
import { Group, TorusGeometry } from 'three';
import { GOLD } from '@/rooms/three/metals';
import type { DenTools, Piece } from '../tools/types';

const WOOD = '#6b4a30';
const HALF_TURN = Math.PI;

/** Cards and dice stay apart from the merged room: they make way when a game begins. */
export const gameTable: Piece = (den) => (group, _item, colour) => {
  const { box, cachedGeometry, mesh, metal, shade, woodBox } = den;
  woodBox([1.5, 0.035, 1.5], [0, 0.742, 0], shade(WOOD, 0.8), group);
  // The felt's top lies at 0.776, the level that the stitching, cup rests and cards are set to.
  den.boxOf('soft', [1.44, 0.014, 1.44], [0, 0.769, 0], colour, group);
  for (const side of [-1, 1]) {
    woodBox([1.6, 0.066, 0.085], [0, 0.755, side * 0.757], shade(WOOD, 1.15), group, 0.012);
    woodBox([0.085, 0.066, 1.43], [side * 0.757, 0.755, 0], shade(WOOD, 1.15), group, 0.012);
    woodBox([1.3, 0.1, 0.03], [0, 0.675, side * 0.66], shade(WOOD, 0.9), group);
    woodBox([0.03, 0.1, 1.3], [side * 0.66, 0.675, 0], shade(WOOD, 0.9), group);
    // A sewn line tells felt from paint.
    box([1.26, 0.002, 0.008], [0, 0.777, side * 0.63], shade(colour, 1.9), 0, group);
    box([0.008, 0.002, 1.26], [side * 0.63, 0.777, 0], shade(colour, 1.9), 0, group);
    // Each pass makes one corner: a leg, its brass shoe and a cup rest. The factor 0.978 brings z
    // from 0.68 to 0.665, the same inset as x.
    for (const z of [-0.68, 0.68]) {
      woodBox([0.09, 0.68, 0.09], [side * 0.68, 0.38, z], shade(WOOD, 0.85), group, 0.014);
      den.metalBox([0.094, 0.05, 0.094], [side * 0.68, 0.025, z], GOLD, 0.25, group);
      const rest = mesh(
        cachedGeometry('cup rest', () => new TorusGeometry(0.036, 0.006, 6, 24)),
        metal(GOLD, 0.25),
        [side * 0.665, 0.778, z * 0.978],
        group,
      );
      // A torus is made standing upright, so a quarter turn lays it flat.
      rest.rotation.x = HALF_TURN / 2;
      den.cylinder(0.035, 0.035, 0.004, [side * 0.665, 0.777, z * 0.978], '#1d2a24', group);
    }
  }
  for (const [x, z, turn] of [
    [0, -1.2, 0],
    [0, 1.2, HALF_TURN],
    [-1.2, 0, HALF_TURN / 2],
    [1.2, 0, -HALF_TURN / 2],
  ] as const) {
    const seat = new Group();
    seat.position.set(x, 0, z);
    // A chair is built facing +z, so the one at z -1.2 needs no turn, and a quarter turn makes the
    // one at x -1.2 face +x, towards the table.
    seat.rotation.y = turn;
    group.add(seat);
    chair(den, seat, shade(colour, 1.2));
  }
  group.userData.tableDecor = cardsAndDice(den);
  group.add(group.userData.tableDecor);
};

function chair({ padded, shade, woodBox }: DenTools, seat: Group, cloth: string) {
  for (const x of [-0.225, 0.225]) {
    woodBox([0.042, 0.44, 0.042], [x, 0.22, 0.21], shade(WOOD, 0.85), seat, 0.008);
    // The lean moves the back by 0.05 for each unit of height, from z -0.235 at y 0.535. The rail
    // at 1.035 therefore sits near -0.262 and the bar at 0.64 at -0.24; a new lean needs new z
    // values there.
    woodBox([0.042, 1.07, 0.036], [x, 0.535, -0.235], WOOD, seat, 0.008).rotation.x = -0.05;
    woodBox([0.024, 0.03, 0.42], [x, 0.17, -0.01], shade(WOOD, 0.85), seat);
  }
  woodBox([0.52, 0.045, 0.5], [0, 0.44, 0], WOOD, seat, 0.012);
  padded([0.47, 0.06, 0.45], [0, 0.485, 0.012], cloth, seat, 0.025, { bulge: 0.014, divisions: 8 });
  woodBox([0.5, 0.075, 0.034], [0, 1.035, -0.262], shade(WOOD, 1.15), seat, 0.012).rotation.x = -0.05;
  woodBox([0.42, 0.045, 0.024], [0, 0.64, -0.24], WOOD, seat).rotation.x = -0.05;
  padded([0.38, 0.3, 0.05], [0, 0.83, -0.246], cloth, seat, 0.022, {
    bulge: 0.012,
    divisions: 8,
  }).rotation.x = -0.05;
}

function cardsAndDice(den: DenTools) {
  const decor = new Group();
  decor.position.y = 0.777;
  for (const [n, colour] of ['#c4704a', '#c4704a', '#f6efe0'].entries()) {
    const turn = 0.5 - 0.2 * n;
    const [x, z] = [-0.1 + 0.035 * n, 0.02 - 0.008 * n];
    // Each card is lifted by its own thickness, 0.003, so that the fanned cards do not cut through
    // each other.
    den.box([0.09, 0.003, 0.13], [x, 0.002 + 0.003 * n, z], colour, 0, decor).rotation.y = turn;
    // The last card lies face up with a small red square on its corner; the other two show a
    // patterned back.
    const [mark, inner] = n === 2 ? [0.03, '#b3262d'] : [0.07, '#e9c9a8'];
    den.box([mark, 0.003, n === 2 ? mark : 0.11], [x, 0.0026 + 0.003 * n, z], inner, 0, decor).rotation.y =
      turn + (n === 2 ? Math.PI / 4 : 0);
  }
  for (const [x, z, turn, pips] of [
    [0.11, 0.07, 0.4, [-1, 0, 1]],
    [0.17, -0.03, -0.3, [-1, 1]],
  ] as const) {
    const die = new Group();
    // Half the die's edge, so that it rests on the group's floor.
    die.position.set(x, 0.02, z);
    die.rotation.y = turn;
    decor.add(die);
    den.box([0.04, 0.04, 0.04], [0, 0, 0], '#faf6ee', 0.006, die);
    // Pips run along a diagonal, and the same number is put on the top and on the front.
    for (const pip of pips) {
      den.ellipsoid([pip * 0.011, 0.02, pip * 0.011], [0.0045, 0.0015, 0.0045], '#2a2018', die);
      den.ellipsoid([pip * 0.011, -pip * 0.011, 0.02], [0.0045, 0.0045, 0.0015], '#2a2018', die);
    }
  }
  // One draw; a name keeps it out of the room's own merge.
  for (const part of den.batch(() => false, decor)) part.name = 'table-decor';
  return decor;
}
