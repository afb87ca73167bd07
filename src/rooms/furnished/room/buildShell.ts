import { Group, type Object3D, PlaneGeometry, RepeatWrapping, type Texture } from 'three';
import { shade } from '@/core/three/colour';
import { seededRandom } from '@/core/three/random';
import type { WallSide } from '@/core/wire/den';
import { FLOOR_MATERIALS, paintFloorPattern } from '../painters/floors';
import { paintPlanks } from '../painters/shell';
import { FULL_HEIGHT, paintWallPattern, WALL_TEXTURE_REPEAT } from '../painters/walls';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import { buildCeiling } from './buildCeiling';
import { buildInnerWalls } from './buildInnerWalls';
import { buildWindowView } from './buildWindowView';
import { buildWindowWall } from './buildWindowWall';
import { createOutlook, type Weather } from './createOutlook';
import type { DenPlan } from './plan';
import { BOARD, type Rail, TRIM, WALL_HEIGHT, wainscot } from './wainscot';
import { hangWallLamps } from './wallLamps';

const SEED = 7331;

/** The turn of each wall, and the hair by which its trims differ in height so that they never flicker. */
const SIDES: [side: WallSide, turn: number, lift: number][] = [
  ['S', 0, 0.0024],
  ['E', Math.PI / 2, 0.0016],
  ['N', Math.PI, 0],
  ['W', -Math.PI / 2, 0.0008],
];

/** Lays a piece of the wall's pattern from x0 to x1 and y0 to y1. */
export type Surface = (parent: Group, x0: number, x1: number, y0: number, y1: number) => void;

/** Floor, walls and ceiling. Returns the parts that the view from above shows or hides. */
export function buildShell(den: DenTools, colliders: Object3D, plan: DenPlan, air: Weather) {
  const { box, light, mesh, ownMaterial, root } = den;
  const { half, potColor: potColour } = plan;
  const outlook = createOutlook(den, air);
  const { night } = outlook;
  const overcast = air.view === 'rain' || air.weather === 'rain' || air.weather === 'storm';

  box([2 * half + 0.4, 0.24, 2 * half + 0.4], [0, -0.13, 0], '#2a1d16');
  const floor = mesh(new PlaneGeometry(2 * half, 2 * half), floorLook(den, plan), [0, 0, 0]);
  floor.rotation.x = -Math.PI / 2;
  floor.castShadow = false;
  if (plan.floorStyle === 'planks' || plan.floorStyle === 'parquet') inlay(den, half, plan.floor);
  const surface = wallSurface(den, plan);

  const shell = new Group();
  const crown = new Group();
  // The cut edge of the walls, for the view from above. It leans inwards, so that the wall nearest to the
  // camera, which is not drawn, does not leave its edge hanging in the air.
  const edge = new Group();
  edge.visible = false;
  root.add(shell, crown, edge);
  const views: ReturnType<typeof buildWindowView>[] = [];
  const boarded = !FULL_HEIGHT.has(plan.wallStyle);
  for (const [side, turn, lift] of SIDES) {
    const openings = plan.windows.filter(({ wall }) => wall === side).map(({ x, w }) => ({ x, width: w }));
    const facing = (parent: Group) => {
      const frame = new Group();
      frame.rotation.y = turn;
      parent.add(frame);
      const inner = new Group();
      inner.position.z = half;
      inner.rotation.y = Math.PI;
      frame.add(inner);
      return { frame, inner };
    };
    const { frame, inner } = facing(shell);
    buildWindowWall(den, frame, half, { openings, night, overcast, potColour, surface });
    if (openings.length) {
      const { frame: outside } = facing(shell);
      outside.position.y = views.length * 0.002;
      const panes = openings.map(({ x, width }) => ({ x, y: 1.7, z: half + 0.115, width, height: 1.8 }));
      const width = Math.max(22, 2 * half + 10);
      views.push(buildWindowView(den, outside, outlook, [0, 2.2, half + 3.5], panes, width));
    }
    const rail: Rail = (height, deep, y, colour = TRIM, parent = inner) =>
      box([2 * half, height, deep], [0, y, deep / 2], colour, 0.012, parent);
    if (!openings.length && side !== 'S' && boarded) wainscot(den, inner, 2 * half, lift, rail);
    rail(0.13, 0.045, 0.065 + lift, shade(BOARD, 0.92));
    rail(0.035, 0.032, 0.147 + lift, shade(BOARD, 0.92));
    const { inner: high } = facing(crown);
    for (const [height, deep, y] of [
      [0.08, 0.1, 3.36],
      [0.05, 0.06, 3.3],
      [0.02, 0.035, 3.24],
    ] as const)
      rail(height, deep, y - lift, TRIM, high);
    const { inner: top } = facing(edge);
    const strip = mesh(
      den.cachedGeometry(`wall edge ${half}`, () => new PlaneGeometry(2 * half + 0.2, 0.17)),
      ownMaterial('plain', '#e8dcc4'),
      [0, WALL_HEIGHT + 0.03, -0.05],
      top,
    );
    strip.rotation.x = -0.5;
    strip.castShadow = false;
    for (const { x, width } of openings)
      light.window(
        x * Math.cos(turn) + half * Math.sin(turn),
        half * Math.cos(turn) - x * Math.sin(turn),
        -Math.sin(turn),
        -Math.cos(turn),
        width,
        overcast ? 0.5 : 0.72,
      );
    const [px, pz] = [(half + 0.1) * Math.sin(turn), (half + 0.1) * Math.cos(turn)];
    den.collider([2 * half, WALL_HEIGHT, 0.2], [px, WALL_HEIGHT / 2, pz], turn);
  }
  hangWallLamps(den, shell, plan, !night);
  const rooms = buildInnerWalls(den, colliders, plan, surface);
  const { lid, ceiling, surface: plaster } = buildCeiling(den, plan);

  den.batch(() => false, 'Den', crown);
  // Walls and window frames stand in the sun and shape its light on the floor, so they keep their shadows.
  for (const part of den.batch((part) => part.name !== '', 'Den', shell)) part.castShadow = true;

  return {
    floor,
    lid,
    ceiling,
    doors: rooms.doors,
    /** Inner walls and doors, for the pointer. */
    targets: rooms.targets,
    /** What must stay out of the merge of the furniture. */
    apart: [shell, crown, edge, ceiling, rooms.group],
    /** Moves the air outside; null where no window shows it. */
    moveAir: views.length ? outlook.move : null,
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

/** Two darker bands let into the boards along the walls: they hold a large floor together. */
function inlay({ shade, woodBox, root }: DenTools, half: number, colour: string) {
  const band = new Group();
  root.add(band);
  for (const [from, wide, tone] of [
    [0.42, 0.1, 0.34],
    [0.58, 0.028, 0.34],
  ] as const)
    for (const side of [-1, 1]) {
      const [at, long] = [side * (half - from), 2 * (half - from) + wide];
      // Boards that cross at the corners lie at two heights, or they would flicker.
      woodBox([long, 0.004, wide], [0, 0.0006, at], shade(colour, tone), band);
      woodBox([wide, 0.004, long], [at, 0.0012, 0], shade(colour, tone), band);
    }
}

const repeated = (texture: Texture, times = 1) => {
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.repeat.setScalar(times);
  return texture;
};

function floorLook(den: DenTools, { half, floor, floorStyle: style }: DenPlan) {
  const { roughness, bump, shine, relief } = FLOOR_MATERIALS[style];
  const look = den.ownMaterial('plain');
  look.map = repeated(
    keptPicture(den, `floor ${style} ${floor} ${half}`, 1024, 1024, (context) => {
      const random = seededRandom(SEED);
      if (style === 'planks') return paintPlanks(context, floor, random);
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
    if (x1 - x0 < 0.001) return;
    const plane = den.track(new PlaneGeometry(x1 - x0, y1 - y0));
    const [at, uv] = [plane.getAttribute('position'), plane.getAttribute('uv')];
    const [x, y] = [(x0 + x1) / 2, (y0 + y1) / 2];
    // The pattern runs on round windows and doors.
    for (let i = 0; i < 4; i++) uv.setXY(i, (at.getX(i) + x) / wide, (at.getY(i) + y) / high);
    den.mesh(plane, paper, [x, y, 0], parent);
  };
}
