/*
 * Stands the walls and doorways inside a room and builds anew those whose looks an edit changed.
 * `stand` works out how the ends of each wall meet the others, then lets `build` make every wall
 * through `part`. `build` hands its pieces to two layers, one for what stays in the view from
 * above and one for what vanishes there, so `merge` is called after `stand` to draw them together.
 * Ends are numbered -1 and 1 along the wall's own x throughout, and the joints, the hinges and the
 * end trims all rely on that one order.
 */
import { Box3, Group, type Object3D, Vector3 } from 'three';
import { isDoorWall, wallLength } from '@/core/den/denParts';
import { DOOR_HEIGHT, standingWalls } from '@/core/den/walls';
import { blend, shade } from '@/core/three/colour';
import type { DenWall } from '@/core/wire/den';
import { FULL_HEIGHT } from '../painters/walls';
import type { DenTools } from '../tools/types';
import type { Surface } from './createShell';
import { createDoors } from './doors';
import type { Part } from './parts';
import { createPickBoxes } from './pickBoxes';
import type { DenPlan } from './plan';
import { createStillLayer } from './stillLayer';
import { boardsUnder, type Rail, TRIM, WALL_HEIGHT, wainscot } from './wainscot';

/** What of the room a wall depends on. */
interface Surroundings {
  plan: DenPlan;
  surface: Surface;
  /** How its two ends meet others. */
  endings: readonly string[];
  /**
   * The end a door hangs at, counted as in `ends`: -1 is west or south, 1 is east or north.
   */
  hinge: 1 | -1;
}

/** Walls and doorways inside the room. From above they sink to low outlines. */
export function createInnerWalls(den: DenTools, colliders: Object3D, thinTrim: boolean) {
  const { box } = den;
  const group = den.settle(new Group());
  const still = new Group();
  /** Patterns and boards, which low outlines do without. */
  const dress = new Group();
  group.add(still, dress);
  // In the order of `[body, front]` in `build`, whose `merge` pairs them by index.
  const layers = [still, dress].map((home) => createStillLayer(den, home, true));
  const doors = createDoors(den, colliders);
  const pick = createPickBoxes(den);
  const middle = new Vector3();
  const size = new Vector3();
  // Counts on through all edits and is never reset, so a wall built later takes the next height in
  // turn.
  let built = 0;
  // The last result of `meetings` with what it was worked out from. The empty list here is no
  // plan's own list, so the first `stand` always works it out.
  let meeting = { half: 0, walls: [] as readonly DenWall[], looks: [] as ReturnType<typeof meetings> };

  function build(wall: DenWall, { plan, surface, endings, hinge }: Surroundings) {
    const boarded = !FULL_HEIGHT.has(plan.wallStyle);
    const upright = wall.x1 === wall.x2;
    const long = wallLength(wall);
    const [x, z] = [(wall.x1 + wall.x2) / 2, (wall.z1 + wall.z2) / 2];
    const turn = upright ? Math.PI / 2 : 0;
    // Where walls meet, their mouldings would flicker at one height.
    const lift = ((built++ % 6) + 1) * 0.0007;
    const board = boardsUnder(wall.color ?? plan.wall);
    const colour = shade(wall.color ?? plan.wall, 1.12);
    const at = (parent: Group) => {
      const made = den.settle(new Group(), parent);
      made.position.set(x, 0, z);
      made.rotation.y = turn;
      return made;
    };
    const [body, front] = [at(still), at(dress)];
    /** Both faces of the wall, each with x along it and z into the room. */
    const faces = [0, Math.PI].map((half) => {
      const face = new Group();
      face.rotation.y = half;
      front.add(face);
      return face;
    });
    // Papers both faces, unless the wall has a colour of its own. The body's faces lie at 0.07, so
    // the sheet at 0.0705 is just in front of them and does not flicker.
    const paper = (x0: number, x1: number, y0: number, y1: number) => {
      for (const face of wall.color ? [] : faces) {
        const sheet = new Group();
        sheet.position.z = 0.0705;
        face.add(sheet);
        surface(sheet, x0, x1, y0, y1);
      }
    };
    const merge = () => {
      for (const [n, part] of [body, front].entries()) layers[n]?.take(part);
    };
    if (wall.door) {
      // Each post is 0.1 wide and stands within the wall's length. A doorway 1.2 long has its
      // posts centred at -0.55 and 0.55, which leaves 1 open between them.
      const open = long - 0.2;
      for (const side of [-1, 1]) {
        const post = side * (long / 2 - 0.05);
        box([0.1, WALL_HEIGHT, 0.17], [post, WALL_HEIGHT / 2, 0], TRIM, 0.012, body);
        // Colliders are placed in the room and not in the turned group, so the offset along the
        // wall is turned by hand: at a quarter turn, a post at 0.55 lies at z - 0.55. Only the
        // posts get one here, which leaves the way through open.
        den.collider(
          [0.1, WALL_HEIGHT, 0.17],
          [x + post * Math.cos(turn), WALL_HEIGHT / 2, z - post * Math.sin(turn)],
          turn,
        );
      }
      const over = WALL_HEIGHT - DOOR_HEIGHT;
      box([open, over, 0.14], [0, DOOR_HEIGHT + over / 2, 0], colour, 0, body);
      paper(-open / 2, open / 2, DOOR_HEIGHT, WALL_HEIGHT);
      box([long, 0.1, 0.19], [0, DOOR_HEIGHT + 0.05, 0], TRIM, 0.012, body);
      box([long + 0.04, 0.03, 0.23], [0, DOOR_HEIGHT + 0.115, 0], TRIM, 0.01, body);
      box([long, 0.07, 0.2], [0, 3.365 - lift, 0], TRIM, 0.012, front);
      // A worn threshold tells from afar where the way goes.
      den.woodBox([open, 0.012, 0.2], [0, 0.006, 0], blend(plan.floor, '#3a2618', 0.5), body);
      merge();
      if (!isDoorWall(wall)) return undefined;
      // The door gets a group of its own beside the two layers, because it must still move after
      // the wall is merged. What comes back is called with the wall's index by `stand`.
      return doors.buildDenDoor(at(group), wall, [open, DOOR_HEIGHT], { x, z, angle: turn, hinge });
    }
    // A joined end runs on by 0.088, which is past the other wall's far face at 0.07, so that the
    // corner closes. With a length of 2 joined only at the -1 end, `full` is 2.088 and `shift`
    // -0.044: the body reaches from -1.088 to 1.
    const [before, after] = endings.map((end) => (end === 'joined' ? 0.088 : 0)) as [number, number];
    const full = long + before + after;
    const shift = (after - before) / 2;
    box([full, WALL_HEIGHT, 0.14], [shift, WALL_HEIGHT / 2, 0], colour, 0, body);
    den.collider(
      [full, WALL_HEIGHT, 0.14],
      [x + shift * Math.cos(turn), WALL_HEIGHT / 2, z - shift * Math.sin(turn)],
      turn,
    );
    middle.set(x, WALL_HEIGHT / 2, z);
    // This box lies along the room's axes and does not turn with the wall, so a wall along z swaps
    // its length and thickness instead.
    size.set(upright ? 0.14 : long, WALL_HEIGHT, upright ? long : 0.14);
    const target = den.settle(new Group(), group);
    pick.add(target, new Box3().setFromCenterAndSize(middle, size));
    den.light.stands(x, z, upright ? 0.2 : long, upright ? long : 0.2, 0.7);
    paper(-long / 2 - before, long / 2 + after, 0, WALL_HEIGHT);
    for (const face of faces) {
      const skirt = new Group();
      skirt.position.z = 0.07;
      face.add(skirt);
      // The back face is turned half round and its x runs the other way, so the shift changes its
      // sign there. Half the depth forward puts the back of each strip on the wall's face.
      const rail: Rail = (height, deep, y, tint = TRIM) =>
        box([full, height, deep], [face.rotation.y ? -shift : shift, y, deep / 2], tint, 0.012, skirt);
      if (boarded) wainscot(den, skirt, long, lift, rail, board, thinTrim);
      rail(0.13, 0.045, 0.065 + lift, shade(board, 0.92));
      rail(0.035, 0.032, 0.147 + lift, shade(board, 0.92));
      rail(0.07, 0.05, 3.365 - lift);
      rail(0.03, 0.03, 3.315 - lift);
    }
    for (const [n, side] of [-1, 1].entries())
      if (endings[n] !== 'joined')
        box(
          [0.03, WALL_HEIGHT - 0.002, boarded ? 0.2 : 0.17],
          [side * (long / 2), 1.699, 0],
          TRIM,
          0.01,
          body,
        );
    merge();
    return undefined;
  }

  return {
    doors,
    /** Stands all walls where the plan says. An edit builds those anew that it touches. */
    stand(part: Part, plan: DenPlan, surface: Surface) {
      // The list is compared by identity: walls changed within the same array would keep their old
      // joints.
      const { half, walls } = plan;
      // Each wall is compared with all others, which is no work for edits that touch none.
      if (meeting.walls !== walls || meeting.half !== half)
        meeting = { half, walls, looks: meetings(walls, half) };
      for (const { wall, index, endings, hinge } of meeting.looks) {
        // All that `build` reads of its surroundings has to be in this list, or an edit of it
        // would leave the old wall standing. The floor's colour counts for doorways alone, for
        // their threshold. `surface` needs no entry, as it follows from the wall's colour and
        // style.
        const looks = [wall, plan.wall, plan.wallStyle, wall.door && plan.floor, endings, hinge];
        const number = part(['inner wall', ...looks], () => build(wall, { plan, surface, endings, hinge }));
        // The index is not among the looks, so a door whose place in the list moved is told its
        // new number without being built anew.
        number?.(index);
      }
    },
    merge() {
      for (const layer of layers) layer.merge();
    },
    get targets(): Object3D[] {
      return [...pick.boxes, ...doors.parts];
    },
    setOverview(on: boolean) {
      // Doors are in this group and sink with the walls: what was at a height of 2 is now at 0.24.
      group.scale.y = on ? 0.12 : 1;
      dress.visible = !on;
    },
  };
}

/**
 * Sorted, so that it does not matter from which end a wall was drawn. A quarter turn takes the
 * wall's own -x to +z, which is why the larger z comes first: a wall from z = -1 to z = 3 has its
 * -1 end at 3.
 */
const ends = ({ x1, z1, x2, z2 }: DenWall) =>
  // The -1 end is the west end of a wall along x, and the south end of one along z.
  x1 === x2
    ? ([
        [x1, Math.max(z1, z2)],
        [x1, Math.min(z1, z2)],
      ] as const)
    : ([
        [Math.min(x1, x2), z1],
        [Math.max(x1, x2), z1],
      ] as const);

/** How each wall meets the others. */
function meetings(list: DenWall[], half: number) {
  const standing = standingWalls(list);
  const walls = standing.map(({ wall }) => wall);
  // Doorways have no endings, since `build` returns before it reads them.
  return standing.map(({ wall, index }) => ({
    wall,
    index,
    endings: wall.door ? [] : [-1, 1].map((side) => endOf(wall, side, walls, half)),
    hinge: isDoorWall(wall) ? hingeSide(wall, walls, half) : (1 as const),
  }));
}

const atOuterWall = ([x, z]: readonly [number, number], half: number) =>
  Math.max(Math.abs(x), Math.abs(z)) >= half - 0.01;

/**
 * The outer wall is asked first, so an end there is 'outer' even if an inner wall meets it too.
 * Otherwise the end is joined when it lies within 0.06 of another wall, at its end or anywhere
 * along it. Beside a wall along z = 1, an end at z = 1.05 is joined and one at 1.07 is free.
 * Doorways join nothing.
 */
function endOf(wall: DenWall, side: number, walls: DenWall[], half: number) {
  const end = ends(wall)[side < 0 ? 0 : 1];
  if (atOuterWall(end, half)) return 'outer';
  const meets = walls.some((other) => {
    if (other === wall || other.door) return false;
    const [[ax, az], [bx, bz]] = ends(other);
    return (
      end[0] >= Math.min(ax, bx) - 0.06 &&
      end[0] <= Math.max(ax, bx) + 0.06 &&
      end[1] >= Math.min(az, bz) - 0.06 &&
      end[1] <= Math.max(az, bz) + 0.06
    );
  });
  return meets ? 'joined' : 'free';
}

/** Doors hang, and panels park, where a wall goes on beside them. */
function hingeSide(wall: DenWall, walls: DenWall[], half: number): 1 | -1 {
  // Only walls in the same line count, and not doorways. If the wall goes on at both ends, -1
  // wins. If it goes on at neither, the door hangs at -1 too, unless that end is at the outer
  // wall, which sends it to 1.
  const [first, last] = ends(wall);
  const goesOn = (end: readonly [number, number]) =>
    walls.some(
      (other) =>
        other !== wall &&
        !other.door &&
        (other.x1 === other.x2) === (wall.x1 === wall.x2) &&
        ends(other).some(([x, z]) => Math.hypot(x - end[0], z - end[1]) < 0.01),
    );
  if (goesOn(first)) return -1;
  return goesOn(last) || atOuterWall(first, half) ? 1 : -1;
}
