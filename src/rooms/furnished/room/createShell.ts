/*
 * Builds the outer shell of a room: the floor, four walls with their windows and the view behind
 * them, wall lamps and the ceiling, and passes the inner walls on to `createInnerWalls`. `stand`
 * keeps a fixed order, because the walls and lamps read the outlook made first, and the outer and
 * inner walls share one pattern. Each piece is made through `part` with a list of what it depends
 * on, and `merge` then draws the new pieces together. `setOverview` switches between the view from
 * within and the one from above, which hides the ceiling and mouldings and shows the walls' cut
 * edge.
 */
import {
  Group,
  type Material,
  type Mesh,
  type Object3D,
  PlaneGeometry,
  RepeatWrapping,
  type Texture,
} from 'three';
import { kindOf } from '@/core/den/itemCatalog';
import { shade } from '@/core/three/colour';
import { seededRandom } from '@/core/three/random';
import type { WallSide } from '@/core/wire/den';
import { FLOOR_MATERIALS, paintFloorPattern } from '../painters/floors';
import { paintPlanks } from '../painters/shell';
import { FULL_HEIGHT, paintWallPattern, WALL_TEXTURE_REPEAT } from '../painters/walls';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import { buildCeiling } from './buildCeiling';
import { buildWindowView } from './buildWindowView';
import { buildWindowWall, type Opening } from './buildWindowWall';
import { createInnerWalls } from './createInnerWalls';
import { createOutlook, isLow, type Outlook, type Weather } from './createOutlook';
import { inlay } from './inlay';
import type { Part } from './parts';
import type { DenPlan } from './plan';
import { createStillLayer } from './stillLayer';
import { boardsUnder, type Rail, TRIM, WALL_HEIGHT, wainscot } from './wainscot';
import { bareSpots, hangWallLamps } from './wallLamps';

/**
 * Each picture starts its own row of random numbers from this, so a pattern painted anew comes out
 * the same.
 */
const SEED = 7331;
/**
 * Strips of this height or less are left out when `thinTrim` is off. Of the three mouldings under
 * the ceiling, 0.08, 0.05 and 0.02 high, only the first then remains.
 */
const THIN = 0.05;

/** The turn of each wall, and the hair by which its trims differ in height so that they never flicker. */
const SIDES: [side: WallSide, turn: number, lift: number][] = [
  ['S', 0, 0.0024],
  ['E', Math.PI / 2, 0.0016],
  ['N', Math.PI, 0],
  ['W', -Math.PI / 2, 0.0008],
];

/** Lays a piece of the wall's pattern from x0 to x1 and y0 to y1. */
export type Surface = (parent: Group, x0: number, x1: number, y0: number, y1: number) => void;

export type Shell = ReturnType<typeof createShell>;

/** Floor, walls and ceiling. `stand` builds what an edit changed of them. */
export function createShell(den: DenTools, colliders: Object3D, thinTrim: boolean) {
  const { box, light, mesh, ownMaterial, settle } = den;
  const shell = settle(new Group());
  const crown = settle(new Group());
  // The cut edge of the walls, for the view from above. It leans inwards, so that the wall nearest to the
  // camera, which is not drawn, does not leave its edge hanging in the air.
  const edge = settle(new Group());
  edge.visible = false;
  const ceiling = settle(new Group());
  // Walls and window frames stand in the sun and shape its light on the floor, so they keep their shadows.
  const walls = createStillLayer(den, shell, true);
  const mouldings = createStillLayer(den, crown);
  const rooms = createInnerWalls(den, colliders, thinTrim);
  // The first `stand` fills these four. Until then they are empty, and nothing should be read from
  // them.
  let floor = {} as Mesh;
  let plaster = {} as Material;
  let views: ReturnType<typeof buildWindowView>[] = [];
  let outlook = {} as Outlook;

  function buildFloor(plan: DenPlan, isBare: boolean) {
    const { half } = plan;
    // The slab reaches 0.2 beyond the room on each side, under the walls, and its top is at -0.01.
    // The visible floor at 0 thus lies clear of it and does not flicker.
    box([2 * half + 0.4, 0.24, 2 * half + 0.4], [0, -0.13, 0], '#2a1d16');
    const made = mesh(new PlaneGeometry(2 * half, 2 * half), floorLook(den, plan), [0, 0, 0]);
    made.rotation.x = -Math.PI / 2;
    made.castShadow = false;
    if (thinTrim && (plan.floorStyle === 'planks' || plan.floorStyle === 'parquet')) inlay(den, plan, isBare);
    return made;
  }

  function buildSide(
    [side, turn, lift]: (typeof SIDES)[number],
    { half, potColor: potColour, wall, wallStyle }: DenPlan,
    openings: Opening[],
    overcast: boolean,
    surface: Surface,
  ) {
    const { night } = outlook;
    // In `frame`, +z points out of the room through this wall. `inner` sits on the wall's face and
    // is turned back, so that its +z points into the room and its x runs the other way. Trims go
    // into `inner`, windows into `frame`.
    const facing = (parent: Group) => {
      const frame = settle(new Group(), parent);
      frame.rotation.y = turn;
      const inner = new Group();
      inner.position.z = half;
      inner.rotation.y = Math.PI;
      frame.add(inner);
      return { frame, inner };
    };
    const { frame, inner } = facing(shell);
    buildWindowWall(den, frame, half, { openings, night, overcast, potColour, surface });
    let view: ReturnType<typeof buildWindowView> | undefined;
    if (openings.length) {
      // The view gets a frame of its own, because `frame` is handed to the still layer below while
      // the view has to be switched for the overview.
      const { frame: outside } = facing(shell);
      // The four views sit at 0, 0.002, 0.004 and 0.006, so no two share a height.
      outside.position.y = SIDES.findIndex(([one]) => one === side) * 0.002;
      const panes = openings.map(({ x, width }) => ({ x, y: 1.7, z: half + 0.115, width, height: 1.8 }));
      // A room with a `half` of 5 gets the least width of 22, one of 7 gets 24; the two rules meet
      // at 6.
      const width = Math.max(22, 2 * half + 10);
      view = buildWindowView(den, outside, outlook, [0, 2.2, half + 3.5], panes, width);
    }
    const rail: Rail = (height, deep, y, colour = TRIM, parent = inner) => {
      if (thinTrim || height > THIN) box([2 * half, height, deep], [0, y, deep / 2], colour, 0.012, parent);
    };
    const board = boardsUnder(wall);
    if (!openings.length && side !== 'S' && !FULL_HEIGHT.has(wallStyle))
      wainscot(den, inner, 2 * half, lift, rail, board, thinTrim);
    // The skirting board stands from 0 to 0.13 and the strip above it begins at 0.1295, so the two
    // overlap by a hair and leave no gap. `lift` raises both alike.
    rail(0.13, 0.045, 0.065 + lift, shade(board, 0.92));
    rail(0.035, 0.032, 0.147 + lift, shade(board, 0.92));
    walls.take(frame, (part) => part.name !== '');

    // The mouldings hang in `crown` and not in `shell`, so that the overview can hide them while
    // the walls stay.
    const { frame: above, inner: high } = facing(crown);
    for (const [height, deep, y] of [
      [0.08, 0.1, 3.36],
      [0.05, 0.06, 3.3],
      [0.02, 0.035, 3.24],
    ] as const)
      rail(height, deep, y - lift, TRIM, high);
    mouldings.take(above);
    const { inner: top } = facing(edge);
    // All four sides are equally long and share one geometry, kept under the room's size.
    const strip = mesh(
      den.cachedGeometry(`wall edge ${half}`, () => new PlaneGeometry(2 * half + 0.2, 0.17)),
      ownMaterial('plain', '#e8dcc4'),
      [0, WALL_HEIGHT + 0.03, -0.05],
      top,
    );
    strip.rotation.x = -0.5;
    strip.castShadow = false;
    // The window's place and the direction into the room, turned by hand into the room's axes. In
    // the east wall of a room with a `half` of 5, a window at x = 1 is at (5, -1) and faces (-1,
    // 0).
    for (const { x, width } of openings)
      light.window(
        x * Math.cos(turn) + half * Math.sin(turn),
        half * Math.cos(turn) - x * Math.sin(turn),
        -Math.sin(turn),
        -Math.cos(turn),
        width,
        overcast ? 0.5 : 0.72,
      );
    // Half the collider's thickness further out, so that its inner face is exactly at `half`.
    const [px, pz] = [(half + 0.1) * Math.sin(turn), (half + 0.1) * Math.cos(turn)];
    den.collider([2 * half, WALL_HEIGHT, 0.2], [px, WALL_HEIGHT / 2, pz], turn);
    return { view };
  }

  return {
    ceiling,
    doors: rooms.doors,
    stand(part: Part, plan: DenPlan, air: Weather) {
      const { half, wall, wallStyle, floorStyle, ceilingStyle, ceilingColor, potColor } = plan;
      const overcast = air.view === 'rain' || air.weather === 'rain' || air.weather === 'storm';
      // Of the hour, only whether the sun is low counts here: under the same sky, 10 and 14 share
      // one outlook, while 17 asks for another.
      const outside = [air.view, air.weather, air.sky, isLow(air.hour)];
      // Has to come before the walls and lamps, which read `night` from this variable.
      outlook = part(['outlook', outside], () => createOutlook(den, air));
      const isBare = !plan.items.some(({ type }) => kindOf(type)?.group === 'Rugs' || type === 'discoFloor');
      floor = part(['floor', half, plan.floor, floorStyle, isBare], () => buildFloor(plan, isBare));
      const surface = part(['paper', wall, wallStyle], () => wallSurface(den, plan));
      // Filled again by every `stand`: walls that did not change hand back the view they already
      // have.
      views = [];
      for (const one of SIDES) {
        const [side] = one;
        const openings = plan.windows.filter((opening) => opening.wall === side);
        // `overcast` and `surface` are not listed, as they follow from `outside` and from the
        // wall's colour and style. The colour of the flower pots counts only where there is a
        // window, so a change of it leaves bare walls standing.
        const looks = [half, wall, wallStyle, openings, openings.length && potColor, outside];
        const { view } = part(['wall', side, looks], () =>
          buildSide(
            one,
            plan,
            openings.map(({ x, w }) => ({ x, width: w })),
            overcast,
            surface,
          ),
        );
        if (view) views.push(view);
      }
      const spots = SIDES.map(([side]) => bareSpots(plan, side));
      part(['wall lamps', half, spots, outlook.night], () => {
        const lamps = settle(new Group(), shell);
        hangWallLamps(den, lamps, plan, !outlook.night);
        walls.take(lamps);
      });
      rooms.stand(part, plan, surface);
      plaster = part(['ceiling', half, ceilingStyle, ceilingColor], () =>
        buildCeiling(den, ceiling, plan),
      ).surface;
    },
    /** Draws together what is new. */
    merge() {
      walls.merge();
      mouldings.merge();
      rooms.merge();
    },
    get floor() {
      return floor;
    },
    /** Inner walls and doors, for the pointer. */
    get targets() {
      return rooms.targets;
    },
    /** Moves the air outside, where a window shows it. */
    moveAir(...when: Parameters<Outlook['move']>) {
      // Without windows nobody sees the air, and painting it at each step would be wasted.
      if (views.length) outlook.move(...when);
    },
    setOverview(on: boolean) {
      light.open(on);
      ceiling.visible = crown.visible = !on;
      edge.visible = on;
      rooms.setOverview(on);
      // The ceiling still keeps the sun out: without it the room from above is noon at any hour.
      plaster.colorWrite = plaster.depthWrite = !on;
      for (const view of views) view.setOverview(on);
    },
  };
}

/**
 * Changes the texture it is given and hands the same one back. Without the wrapping, everything
 * past the first tile would show the picture's stretched border.
 */
const repeated = (texture: Texture, times = 1) => {
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.repeat.setScalar(times);
  return texture;
};

function floorLook(den: DenTools, { half, floor, floorStyle: style }: DenPlan) {
  const { roughness, bump, shine, relief } = FLOOR_MATERIALS[style];
  const look = den.ownMaterial('plain');
  // The number of repeats grows with the room, so one tile covers 4.8 at any size: with a `half`
  // of 6 the floor is 12 wide and repeats 2.5 times. The repeat belongs to the texture, which is
  // why `half` is part of the picture's name.
  look.map = repeated(
    keptPicture(den, `floor ${style} ${floor} ${half}`, 1024, 1024, (context) => {
      const random = seededRandom(SEED);
      if (style === 'planks') return paintPlanks(context, floor, random);
      // The other patterns are painted in units of 512 on the canvas of 1024; planks use its full
      // measure and return before this.
      context.scale(2, 2);
      paintFloorPattern(context, style, floor, random);
    }),
    (2.5 * half) / 6,
  );
  if (relief) look.bumpMap = look.map;
  Object.assign(look, { roughness, bumpScale: bump, envMapIntensity: shine });
  if (!shine) look.envMap = null;
  return look;
}

/**
 * Makes the pattern's material once and returns the function that lays pieces of it, so all
 * papered walls share one material.
 */
function wallSurface(den: DenTools, { wall, wallStyle: style }: DenPlan): Surface {
  const paper = den.ownMaterial('plain');
  paper.map = repeated(
    keptPicture(den, `wall ${style} ${wall}`, 512, 512, (context) => {
      context.scale(2, 2);
      paintWallPattern(context, style, wall, seededRandom(SEED));
    }),
  );
  paper.roughness = style === 'tiles' ? 0.25 : style === 'brick' ? 0.95 : 0.7;
  if (style === 'brick') paper.envMap = null;
  if (style === 'brick' || style === 'panels') {
    paper.bumpMap = paper.map;
    paper.bumpScale = style === 'brick' ? 1.5 : 0.5;
  }
  const [wide, high] = WALL_TEXTURE_REPEAT[style];
  return (parent, x0, x1, y0, y1) => {
    // Windows that touch each other or a corner leave no wall between them, and such a sliver gets
    // no plane.
    if (x1 - x0 < 0.001) return;
    const plane = den.track(new PlaneGeometry(x1 - x0, y1 - y0));
    const [at, uv] = [plane.getAttribute('position'), plane.getAttribute('uv')];
    // The plane's corners are counted from its middle, so the middle is added to get their place
    // on the wall. With a pattern 2 wide, a piece from 1 to 3 runs from 0.5 to 1.5 in the picture,
    // and a neighbour that begins at 3 goes on at 1.5 without a seam.
    const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2];
    // The pattern runs on round windows and doors.
    for (let i = 0; i < 4; i++) uv.setXY(i, (at.getX(i) + x) / wide, (at.getY(i) + y) / high);
    den.mesh(plane, paper, [x, y, 0], parent);
  };
}
