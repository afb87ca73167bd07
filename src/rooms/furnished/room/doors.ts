/*
 * Builds a room's doors and animates them. Each door gets its parts from a builder chosen by
 * style, which hands back a function that poses them for a given openness and direction. State
 * lives in one shared list: setDenDoors writes targets and keeps the colliders in step, and
 * moveDoors, called with the seconds that passed, brings each door nearer to its target. A new
 * door has no wall number until the function returned by buildDenDoor is called, and setDenDoors
 * finds doors by that number.
 */
import { BoxGeometry, DoubleSide, Group, Mesh, MeshBasicMaterial, type Object3D } from 'three';
import { DOOR_COLORS, type DOOR_STYLES } from '@/core/den/styles';
import { ease } from '@/core/numbers';
import type { DenWall } from '@/core/wire/den';
import { BRASS, OLD_BRASS } from '@/rooms/three/metals';
import type { DenTools } from '../tools/types';
import { curtain } from './curtain';

type DoorStyle = Exclude<keyof typeof DOOR_STYLES, 'open'>;

/** Radians that a leaf turns when it stands fully open. */
const SWING = 1.3;
/**
 * For the full way, at an even pace before easing: 0.09 seconds cover a quarter of it.
 */
const SECONDS_TO_OPEN = 0.36;

export interface Doorway {
  x: number;
  z: number;
  angle: number;
  /**
   * Side towards which a sliding panel runs; the other styles ignore it.
   */
  hinge: 1 | -1;
}

interface Door {
  wall: number;
  world: Doorway;
  /** Which way the leaf swings. */
  setDir: (direction: number) => void;
  /** Moves the parts: 0 is closed, 1 is open. */
  set: (openness: number) => void;
  /**
   * Missing for a curtain, which therefore never bars the way.
   */
  blocker?: Mesh;
  /**
   * Even progress from 0 to 1, before easing. The target is either 0 or 1.
   */
  open: number;
  target: number;
}

/** All doors of a room: how they are built, and how they open and close. */
export function createDoors(den: DenTools, colliders: Object3D) {
  const { enlist, settle } = den;
  const doors: Door[] = [];
  const doorParts: Group[] = [];
  const black = den.track(new MeshBasicMaterial({ color: '#000000' }));

  const buildDenDoor = (
    wallGroup: Group,
    { style: chosen, doorColor }: DenWall,
    [width, height]: readonly [width: number, height: number],
    world: Doorway,
  ) => {
    // Newer servers may know doors that this version doesn't.
    const style = (chosen && Object.hasOwn(MOVES, chosen) ? chosen : 'wood') as DoorStyle;
    const parts = new Group();
    wallGroup.add(parts);
    // Both are kept here so that a change of direction can pose the parts again without knowing
    // how far they had come.
    let direction = 1;
    let openness = 0;
    const move = MOVES[style](
      den,
      parts,
      width,
      height,
      doorColor ?? (DOOR_COLORS[style] as string),
      world.hinge,
    );
    const set = (to: number) => {
      openness = to;
      move(to, direction);
    };
    enlist(doorParts, parts);
    let blocker: Mesh | undefined;
    if (style !== 'curtain') {
      // Placed in the room's coordinates, because it goes among the colliders and not into the
      // wall's group.
      blocker = new Mesh(den.track(new BoxGeometry(width, height, 0.12)), black);
      blocker.position.set(world.x, height / 2, world.z);
      blocker.rotation.y = world.angle;
      settle(blocker, colliders);
    }
    // Curtain halves are built on top of each other in the middle; this first pose draws them to
    // their sides.
    set(0);
    const door = enlist<Door>(doors, {
      wall: -1,
      world,
      set,
      setDir(way) {
        direction = way;
        set(openness);
      },
      ...(blocker && { blocker }),
      open: 0,
      target: 0,
    });
    /** Walls are counted anew when one before this one goes. */
    return (wall: number) => {
      door.wall = wall;
      // Tags meshes that exist by now, so it has to run after the builder has batched them.
      parts.traverse((part) => Object.assign(part.userData, { denDoor: wall }));
    };
  };

  /**
   * Tells every door whether to stand open. Leaves swing away from the person who opens them. Says whether the
   * ways through the room changed.
   */
  const setDenDoors = (closed: ReadonlySet<number>, animate = true, viewer?: { x: number; z: number }) => {
    let changed = false;
    for (const door of doors) {
      const target = closed.has(door.wall) ? 0 : 1;
      const { x, z, angle } = door.world;
      // The direction is chosen only when a closed door is told to open. Otherwise a leaf would
      // flip as the viewer walks through. The sum is positive on the side the wall's angle faces:
      // at angle 0 a viewer one unit towards +z gives 1, so direction -1, and a leaf hung on the
      // left turns by +1.3 towards -z.
      if (target && !door.target && viewer)
        door.setDir((viewer.x - x) * Math.sin(angle) + (viewer.z - z) * Math.cos(angle) > 0 ? -1 : 1);
      door.target = target;
      // A blocker belongs among the colliders exactly while the target is 0. Acting only on a
      // mismatch makes repeated calls harmless and reports true changes alone. The way opens or
      // shuts at once, before the leaf has moved.
      if (door.blocker && !target !== colliders.children.includes(door.blocker)) {
        if (target) colliders.remove(door.blocker);
        else colliders.add(door.blocker);
        changed = true;
      }
      if (animate) continue;
      // Progress jumps along with the pose, so moveDoors finds nothing left to do.
      door.open = target;
      door.set(target);
    }
    return changed;
  };

  /** Says whether a door is still on its way. */
  const moveDoors = (seconds: number) => {
    const step = seconds / SECONDS_TO_OPEN;
    let moving = false;
    for (const door of doors) {
      if (door.open === door.target) continue;
      // Clamping lands exactly on the target, which the equality tests here rely on: 0.9 plus a
      // step of 0.2 gives 1, not 1.1.
      door.open =
        door.open < door.target
          ? Math.min(door.target, door.open + step)
          : Math.max(door.target, door.open - step);
      door.set(ease(door.open));
      moving ||= door.open !== door.target;
    }
    return moving;
  };

  return { buildDenDoor, setDenDoors, moveDoors, parts: doorParts };
}

/**
 * Builders work around the middle of the doorway, with the floor at 0. The function they return
 * sets a whole pose rather than adding to the last one, so it may be called in any order.
 */
type Build = (
  den: DenTools,
  parent: Group,
  width: number,
  height: number,
  colour: string,
  hinge: 1 | -1,
) => (openness: number, direction: number) => void;

/**
 * Its keys also decide which styles buildDenDoor knows; anything else becomes wood.
 */
const MOVES: Record<DoorStyle, Build> = {
  wood: (den, parent, width, height, colour) =>
    swinging([
      hang(den, parent, -width / 2, 1, (leaf) => solidLeaf(den, leaf, width, height - 0.03, colour)),
    ]),
  glass: (den, parent, width, height, colour) =>
    swinging([
      hang(den, parent, -width / 2, 1, (leaf) => glassLeaf(den, leaf, width, height - 0.03, colour)),
    ]),
  // Two half leaves meet in the middle: at width 1.6 the pivots are at -0.8 and 0.8, and each leaf
  // is 0.8 wide.
  double: (den, parent, width, height, colour) =>
    swinging(
      ([1, -1] as const).map((side) =>
        hang(den, parent, (-side * width) / 2, side, (leaf) =>
          solidLeaf(den, leaf, width / 2, height - 0.03, colour),
        ),
      ),
    ),
  sliding(den, parent, width, height, colour, hinge) {
    const { metalBox, metalCylinder, shade, woodBox } = den;
    const rail = new Group();
    parent.add(rail);
    // Long enough for the panel both shut and open. At width 1 and hinge 1 the rail runs from
    // -0.65 to 1.65, and the open panel ends at 1.55.
    const long = 2 * width + 0.3;
    const middle = (hinge * width) / 2;
    metalBox([long, 0.05, 0.05], [middle, height + 0.1, 0.15], '#2a2f36', 0.5, rail);
    for (const x of [-0.46, 0, 0.46])
      metalBox([0.04, 0.04, 0.08], [middle + x * long, height + 0.1, 0.11], '#2a2f36', 0.5, rail);
    // Batched apart from the panel, which moves while the rail stays.
    den.batch(() => false, rail);
    const panel = new Group();
    panel.position.z = 0.15;
    parent.add(panel);
    const [wide, high] = [width + 0.06, height - 0.05];
    // Upright boards in a frame, as on a barn: from across the room it cannot be taken for a hinged door.
    for (let board = 0; board < 7; board++)
      woodBox(
        [wide / 7 - 0.004, high - 0.02, 0.03],
        [((board - 3) * wide) / 7, 0.02 + high / 2, 0],
        shade(colour, 0.88 + 0.1 * ((board * 3) % 4)),
        panel,
        0.004,
      );
    for (const side of [-1, 1]) {
      woodBox([0.1, high, 0.045], [side * (wide / 2 - 0.05), 0.02 + high / 2, 0], colour, panel, 0.006);
      metalBox([0.035, 0.22, 0.012], [side * (wide / 2 - 0.2), height, 0.028], '#2a2f36', 0.5, panel);
      const wheel = metalCylinder(
        0.05,
        0.02,
        [side * (wide / 2 - 0.2), height + 0.13, 0.02],
        '#3a3f46',
        0.4,
        panel,
      );
      wheel.rotation.x = Math.PI / 2;
    }
    for (const y of [0.09, 0.35, height - 0.4, height - 0.09])
      woodBox([wide - 0.06, 0.09, 0.05], [0, y, 0], shade(colour, 0.8), panel, 0.006);
    // On the edge that trails when opening, so an open panel keeps its handles beside the doorway.
    for (const z of [-0.04, 0.04])
      metalBox([0.03, 0.3, 0.02], [-hinge * (wide / 2 - 0.1), 1, z], '#c9ced4', 0.3, panel);
    den.batch(() => false, panel);
    return (open) => panel.position.setX(hinge * (width + 0.02) * open);
  },
  curtain(den, parent, width, height, colour) {
    const rod = den.metalCylinder(0.015, width + 0.1, [0, height - 0.04, 0.05], OLD_BRASS, 0.3, parent);
    rod.rotation.z = Math.PI / 2;
    const cloth = den.ownMaterial('soft', colour);
    cloth.side = DoubleSide;
    // The halves overlap by 0.06 in the middle, leaving no slit when closed.
    const wide = width / 2 + 0.03;
    // Both halves share one geometry. Its key must name every measure that shapes it.
    const panels = [-1, 1].map((side) => {
      const panel = den.mesh(
        den.cachedGeometry(`door curtain ${wide} ${height}`, () => curtain(wide, height - 0.08, 0)),
        cloth,
        [0, 0.02 + (height - 0.08) / 2, 0.05],
        parent,
      );
      panel.castShadow = false;
      return { panel, side };
    });
    return (open) => {
      // Each half shrinks to 0.32 of its width while its outer edge stays at the side of the
      // doorway.
      const part = 1 - 0.68 * open;
      for (const { panel, side } of panels) {
        panel.scale.x = part;
        panel.position.x = side * (width / 2 - (wide * part) / 2);
      }
    };
  },
};

/** A leaf on its hinge; -1 hangs it mirrored from the other side. */
function hang(den: DenTools, parent: Group, x: number, side: 1 | -1, build: (leaf: Group) => void) {
  const pivot = new Group();
  pivot.position.x = x;
  // Mirroring lets every leaf be built from 0 to its width, whichever side it hangs on.
  pivot.scale.x = side;
  parent.add(pivot);
  build(pivot);
  den.batch(() => false, pivot);
  return { pivot, side };
}

/**
 * The side cancels the mirroring, so both leaves of a double door open to the same face of the
 * wall: half open, they turn by -0.65 and 0.65.
 */
const swinging = (leaves: { pivot: Object3D; side: number }[]) => (openness: number, direction: number) => {
  for (const { pivot, side } of leaves) pivot.rotation.y = -SWING * side * direction * openness;
};

function solidLeaf(den: DenTools, leaf: Group, width: number, height: number, colour: string) {
  const { shade, woodBox } = den;
  const gap = 0.004;
  const inner = width - gap * 2;
  // The back board is thinnest, the frame thicker and the raised fields thickest, so their faces
  // never coincide and flicker.
  woodBox([inner, height, 0.034], [width / 2, height / 2 + 0.008, 0], shade(colour, 0.72), leaf, 0.004);
  const post = Math.min(0.12, width * 0.18);
  for (const x of [gap + post / 2, width - gap - post / 2])
    woodBox([post, height, 0.045], [x, height / 2 + 0.008, 0], colour, leaf, 0.005);
  for (const [y, high] of [
    [0.045, 0.09],
    [0.5, 0.07],
    [0.97, 0.06],
  ] as const)
    woodBox(
      [inner - post * 2, high * height, 0.045],
      [width / 2, y * height + 0.008, 0],
      shade(colour, 0.96),
      leaf,
      0.005,
    );
  // As shares of the height, the fields span 0.112 to 0.442 and 0.572 to 0.902, clear of the
  // rails.
  for (const y of [0.277, 0.737])
    woodBox(
      [Math.max(0.1, inner - post * 2 - 0.05), height * 0.33, 0.05],
      [width / 2, y * height + 0.008, 0],
      shade(colour, 1.14),
      leaf,
      0.016,
    );
  furniture(den, leaf, width, height);
}

function glassLeaf(den: DenTools, leaf: Group, width: number, height: number, colour: string) {
  const { box } = den;
  const y = height / 2 + 0.008;
  for (const x of [0.034, width - 0.034]) box([0.06, height, 0.05], [x, y, 0], colour, 0.006, leaf);
  for (const at of [0.038, height - 0.022])
    box([width - 0.128, 0.06, 0.05], [width / 2, at, 0], colour, 0.006, leaf);
  // Slim bars: a pane as tall as a person is invisible until somebody walks into it.
  for (const part of [0.25, 0.5, 0.75])
    box([width - 0.128, 0.018, 0.026], [width / 2, height * part, 0], colour, 0.004, leaf);
  box([0.018, height - 0.1, 0.026], [width / 2, y, 0], colour, 0.004, leaf);
  // Reaches a little under the frame on all sides, so no gap shows at its edges.
  const pane = box([width - 0.1, height - 0.1, 0.012], [width / 2, y, 0], '#ffffff', 0, leaf);
  pane.material = den.glass('#cfe4ee', 0.16);
  pane.castShadow = false;
  furniture(den, leaf, width, height);
}

/** Hinges, and a knob with its plate on each face. */
function furniture(den: DenTools, leaf: Group, width: number, height: number) {
  for (const y of [0.14, 0.86])
    den.metalCylinder(0.011, 0.1, [0.002, y * height, 0.026], OLD_BRASS, 0.3, leaf);
  for (const z of [-1, 1]) {
    // Measured from the edge away from the pivot; a mirrored leaf carries its knob over by itself.
    den.metalBox([0.045, 0.17, 0.006], [width - 0.07, 0.98, z * 0.0255], BRASS, 0.3, leaf);
    const stem = den.metalCylinder(0.009, 0.04, [width - 0.07, 1, z * 0.045], BRASS, 0.25, leaf);
    stem.rotation.x = Math.PI / 2;
    den.knob(leaf, [width - 0.07, 1, z * 0.072], 0.025);
  }
}
