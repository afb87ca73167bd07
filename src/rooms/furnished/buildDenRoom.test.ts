import {
  Group,
  type Mesh,
  type Object3D,
  PerspectiveCamera,
  type Points,
  Raycaster,
  Scene,
  Vector3,
} from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { DEN_ITEM_CATALOG, type DenItemType } from '@/core/den/itemCatalog';
import { defaultDen, makeItem } from '@/core/den/presets';
import { setMotionPreference } from '@/core/presence/quietMotion';
import type { DenItem, DenLayout } from '@/core/wire/den';
import type { DenTags } from '@/rooms/scene/roomObject';
import { buildDenRoom } from './buildDenRoom';
import { loadPieces } from './pieces/pieces';
import { planOf } from './room/plan';
import { bareSpots } from './room/wallLamps';

/** Takes every stroke and keeps none: only shapes count here. */
const paper: unknown = new Proxy(() => paper, {
  get: (_, name) =>
    name === 'measureText' ? () => ({ width: 0 }) : name === Symbol.toPrimitive ? () => 0 : paper,
  set: () => true,
  apply: () => paper,
});
const loads = vi.fn((_address: string) => new Promise<Response>(() => {}));

beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(paper as never);
  loads.mockClear();
  vi.stubGlobal('fetch', loads);
});

const denWith = (items: DenItem[], more: Partial<DenLayout> = {}): DenLayout => ({
  ...defaultDen(),
  items,
  ...more,
});

async function build(den: DenLayout) {
  await loadPieces(den);
  const [scene, colliders] = [new Scene(), new Group()];
  const room = buildDenRoom(scene, colliders, { layout: den, photos: [] });
  scene.updateMatrixWorld(true);
  return { room, scene, colliders };
}

function tagsUnder(targets: readonly Object3D[], from: Vector3, to: Vector3): DenTags | undefined {
  const ray = new Raycaster(from, to.clone().sub(from).normalize());
  // Signs turn towards it.
  ray.camera = new PerspectiveCamera();
  return ray.intersectObjects([...targets])[0]?.object.userData;
}

it('draws all kinds of furniture at once without a draw for each part', async () => {
  const kinds = Object.keys(DEN_ITEM_CATALOG) as DenItemType[];
  const items = kinds.map((kind, n) => makeItem(kind, (n % 9) * 2.4 - 9.6, Math.floor(n / 9) * 2.5 - 9));
  const { room, scene } = await build(denWith(items, { size: 24 }));
  let draws = 0;
  scene.traverseVisible((part) => {
    if ((part as Mesh).isMesh || 'isSprite' in part || 'isPoints' in part) draws++;
  });
  expect(draws).toBeLessThan(600);
  room.dispose();
}, 30_000);

it('tells what a click means by places in the document, whatever it doesn’t know itself', async () => {
  const { room } = await build(
    denWith([
      { type: 'hologram', x: 0, z: 0, rot: 0 },
      makeItem('photoBoard', 0, -5.81),
      makeItem('confettiCannon', 2, 0),
      makeItem('jukebox', -2, -5.5),
    ]),
  );
  const look = (x: number, y: number, z: number) =>
    tagsUnder(room.targets, new Vector3(x, 1.5, 4), new Vector3(x, y, z));
  expect(look(0, 2, -5.9)).toMatchObject({ denMemories: true, denBoard: 1 });
  // The cannon, and the sign over it.
  for (const high of [0.6, 1.4])
    expect(look(2, high, 0)).toMatchObject({ denAction: { action: 'confetti', index: 2 } });
  expect(look(-2, 0.8, -5.5)).toMatchObject({ denMusic: true, denJukebox: true });
  room.dispose();
});

it('blocks the way behind closed doors only', async () => {
  const walls = [
    { x1: -6, z1: 0, x2: -1, z2: 0 },
    { x1: -1, z1: 0, x2: 0.5, z2: 0, door: true, style: 'wood' },
    { x1: 0.5, z1: 0, x2: 2, z2: 0, door: true, style: 'curtain' },
  ];
  const { room, colliders } = await build(denWith([], { walls }));
  const closed = colliders.children.length;
  const before = new Vector3(-0.25, 1.2, 3);
  expect(tagsUnder(room.targets, before, new Vector3(-0.25, 1.2, 0))).toMatchObject({ denDoor: 1 });
  expect(tagsUnder(room.targets, before, new Vector3(-3, 1.2, 0))).toEqual({});
  expect(room.setDoors(new Set([1]), false)).toBe(false);
  expect(room.setDoors(new Set([2]), false)).toBe(true);
  expect(colliders.children).toHaveLength(closed - 1);
  expect(room.setDoors(new Set(), false)).toBe(false);
  room.dispose();
});

it('leads through every wall into which a doorway was put', async () => {
  const walls = [
    { x1: 6, z1: 0, x2: -6, z2: 0 },
    { x1: -1, z1: 0, x2: 1, z2: 0, door: true },
    { x1: 3, z1: 2, x2: 3, z2: 6 },
    { x1: 3, z1: 6, x2: 3, z2: 4.5, door: true },
    { x1: -3, z1: 2, x2: -3, z2: 4 },
    { x1: -3, z1: 2, x2: -3, z2: 4, door: true },
  ];
  const { room, colliders } = await build(denWith([], { walls }));
  colliders.updateMatrixWorld(true);
  const isOpen = (x: number, z: number) => {
    const way = z ? new Vector3(1, 0, 0) : new Vector3(0, 0, 1);
    const ray = new Raycaster(new Vector3(x, 1, z).addScaledVector(way, -0.5), way, 0, 1);
    return !ray.intersectObject(colliders).length;
  };
  const ways: [number, number][] = [
    [0, 0],
    [3, 5.2],
    [-3, 3],
  ];
  const solid: [number, number][] = [
    [-1.2, 0],
    [1.2, 0],
    [5, 0],
    [3, 4.3],
  ];
  expect(ways.map((place) => isOpen(...place))).toEqual([true, true, true]);
  expect(solid.map((place) => isOpen(...place))).toEqual([false, false, false, false]);
  room.dispose();
});

it('loads pictures once while the owner decorates, and only those of this server', async () => {
  const imageUrl = '/api/uploads/0123456789abcdef0123456789abcdef.png';
  const pins = [{ imageUrl }, { imageUrl: 'https://elsewhere.example/who-looks.png' }];
  const board: DenItem = { ...makeItem('photoBoard', -5.81, 3, 1), pins };
  const before = await build(denWith([board]));
  const next = await build(denWith([makeItem('sofa', 0, 0), board]));
  before.room.dispose();
  expect(loads.mock.calls.map(([address]) => address)).toEqual([expect.stringContaining(imageUrl)]);
  next.room.dispose();
  (await build(denWith([board]))).room.dispose();
  expect(loads).toHaveBeenCalledTimes(2);
});

/** How many triangles a room shows, and how many groups, lamps and signs hold it together. */
function contents(scene: Scene) {
  let triangles = 0;
  let objects = 0;
  scene.traverse((part) => {
    const { geometry, isMesh } = part as Mesh;
    if (!isMesh) objects++;
    const index = isMesh && geometry.getIndex();
    if (!index) return;
    // Those of pieces that are gone have no corners apart.
    for (let i = 0; i < index.count; i += 3) if (index.getX(i) !== index.getX(i + 1)) triangles++;
  });
  return { triangles, objects };
}

it('builds after an edit only what differs, and shows the same as a room that is built anew', async () => {
  const wall = { x1: -3, z1: -3, x2: 0, z2: -3 };
  const doorway = { x1: 0, z1: -3, x2: 1.5, z2: -3, door: true, style: 'wood' };
  const start = denWith(
    [
      makeItem('sofa', 0, 0),
      makeItem('rugRect', 0, 2),
      makeItem('fishTank', -2, 0),
      makeItem('gameTable', 3, 2),
    ],
    { walls: [wall, doorway] },
  );
  const edits: [change: string, den: DenLayout][] = [
    ['moved', { ...start, items: start.items.with(0, makeItem('sofa', 1, 1)) }],
    ['recoloured', { ...start, items: start.items.with(0, { ...makeItem('sofa', 0, 0), color: '#112233' }) }],
    ['deleted', { ...start, items: start.items.slice(1) }],
    ['twice in one place', { ...start, items: [...start.items, makeItem('sofa', 0, 0)] }],
    ['another wall', { ...start, walls: [doorway, { ...wall, x1: -4 }] }],
    ['colours of the room', { ...start, wall: '#334455', floor: '#554433', mood: 'night' }],
    ['a larger room', { ...start, size: 16 }],
    ['as it was', start],
  ];
  const { room, scene, colliders } = await build(start);
  const table = scene.getObjectByName('table-decor-0');
  for (const [change, layout] of edits) {
    room.setDen({ layout, photos: [] });
    room.drawn();
    const anew = await build(layout);
    expect(contents(scene), change).toEqual(contents(anew.scene));
    expect(colliders.children, change).toHaveLength(anew.colliders.children.length);
    const tags = (from: typeof room) => from.targets.map(({ userData }) => JSON.stringify(userData)).sort();
    expect(tags(room), change).toEqual(tags(anew.room));
    expect(scene.getObjectByName('table-decor-0') === table, `${change}: the same table`).toBe(true);
    anew.room.dispose();
  }
  room.dispose();
}, 60_000);

it('keeps all still for who wants calm, but lets fish eat up', async () => {
  vi.useFakeTimers({ toFake: ['performance', 'Date'] });
  setMotionPreference('reduce');
  const { room, scene } = await build(denWith([makeItem('fishTank', 0, 0)]));
  const food = scene.getObjectsByProperty('isPoints', true).at(-1);
  const later = (ms: number) => {
    vi.advanceTimersByTime(ms);
    room.update?.(performance.now());
  };
  later(1500);
  expect(food?.visible).toBe(false);
  room.effect('feed', 0);
  later(1500);
  expect(food?.visible).toBe(true);
  later(10_000);
  expect(food?.visible).toBe(false);
  room.dispose();
  setMotionPreference('system');
  vi.useRealTimers();
});

it('lets embers rise from its fires', async () => {
  vi.useFakeTimers({ toFake: ['performance', 'Date'] });
  const { room, scene } = await build(denWith([makeItem('fireplace', 0, -5.55)]));
  const embers = scene.getObjectsByProperty('isPoints', true)[0] as Points;
  const height = () => embers.geometry.getAttribute('position').getY(0);
  const heights = Array.from({ length: 60 }, () => {
    vi.advanceTimersByTime(60);
    room.update?.(performance.now());
    return height();
  });
  const rising = heights.filter((high, n) => n && high > (heights[n - 1] as number));
  expect(rising.length).toBeGreaterThan(50);
  expect(Math.max(...heights)).toBeLessThanOrEqual(1);
  room.dispose();
  vi.useRealTimers();
});

it('stays as it was when a piece can’t be built', async () => {
  const start = denWith([makeItem('sofa', 0, 0)]);
  const { room, scene } = await build(start);
  const before = contents(scene);
  const broken = { ...makeItem('photoBoard', 0, -5.81), pins: [null] } as unknown as DenItem;
  expect(() => room.setDen({ layout: denWith([broken]), photos: [] })).toThrow();
  expect(contents(scene)).toEqual(before);
  room.dispose();
});

it('hangs lamps on bare walls only', () => {
  const bare = planOf(denWith([]));
  expect(bareSpots(bare, 'W')).toHaveLength(3);
  expect(bareSpots(bare, 'N').every((along) => Math.abs(along) > 2)).toBe(true);
  const shelves = [-4.5, -3, -1.5, 0, 1.5, 3, 4.5].map((z) => makeItem('bookshelf', -5.65, z, 1));
  expect(bareSpots(planOf(denWith(shelves)), 'W')).toEqual([]);
});
