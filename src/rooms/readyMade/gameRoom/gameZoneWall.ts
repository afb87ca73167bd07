import { CircleGeometry, Group, type Mesh, MeshBasicMaterial, PlaneGeometry, RepeatWrapping } from 'three';
import { gameArtFor, resolveGameArt } from '@/core/activity/gameArt';
import { contextOf } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import type { GameActivityGroup } from '@/rooms/scene/visitScene';
import { pictureAtlas } from '../furniture/pictureAtlas';
import { beanBags } from '../furniture/upholstery';
import type { RoomKit } from '../kit/bakedRoomKit';
import { type BakedLamp, sparkle } from '../light/glow';
import { boardFont, createThrottle } from './boardTools';
import { GAME_POSTERS, paintGamePoster } from './gamePosters';
import { NOW_PLAYING_BOARD_SIZE, paintNowPlayingBoard } from './nowPlayingBoard';

const WALL_X = -11.96;
const QUARTER = Math.PI / 2;
const REDRAW_MS = 3000;
const POSTERS: [z: number, y: number][] = [
  [-3.95, 3.5],
  [-4.85, 3.5],
  [-3.95, 2.4],
  [-4.85, 2.4],
  [0.75, 3.5],
  [1.65, 3.5],
  [0.75, 2.4],
  [1.65, 2.4],
];

/** Posters, a neon sign, gaming shelves, and a board that shows what the people in the room play right now. */
export function buildGameZoneWall(kit: RoomKit) {
  const wall = new Group();
  wall.position.x = WALL_X;
  wall.rotation.y = QUARTER;
  kit.root.add(wall);
  /** A place by its position along the wall, its height and its distance from the wall. */
  const at = (z: number, y: number, depth: number): Vec3 => [-z, y, depth];
  const flat = (mesh: Mesh) => Object.assign(mesh, { castShadow: false });
  const baked: BakedLamp[] = kit.root.userData.bakedLamps;

  const posters = pictureAtlas(kit, [4, 2], [256, 384], paintGamePoster);
  for (const [i, [z, y]] of POSTERS.entries()) {
    kit.box([0.7, 1.01, 0.05], at(z, y, 0.025), '#7a4a30', 0, wall);
    flat(
      kit.mesh(posters.sheet(i % GAME_POSTERS.length, 0.62, 0.93), posters.material, at(z, y, 0.054), wall),
    );
  }

  kit.box([2.5, 0.72, 0.04], at(-1.6, 4.05, 0.02), '#3a2c4a', 0.015, wall);
  const sign = kit.srgbTexture(1024, 296, (context) => paintNeon(context, 'GAME ZONE', '#e6fbff', '#3fd8ff'));
  const unlit = { transparent: true, toneMapped: false, depthWrite: false };
  flat(
    kit.mesh(
      new PlaneGeometry(2.36, 0.68),
      kit.track(new MeshBasicMaterial({ map: sign, ...unlit })),
      at(-1.6, 4.05, 0.045),
      wall,
    ),
  );

  kit.box([2.56, 1.56, 0.08], at(-1.6, 2.5, 0.04), '#3a3d48', 0.02, wall);
  const { width, height } = NOW_PLAYING_BOARD_SIZE;
  const texture = kit.srgbTexture(width, height, () => {});
  const context = contextOf(texture.image);
  flat(
    kit.mesh(
      new PlaneGeometry(2.4, 1.4),
      kit.track(new MeshBasicMaterial({ map: texture, fog: false, toneMapped: false })),
      at(-1.6, 2.5, 0.085),
      wall,
    ),
  );
  const dot = kit.track(new MeshBasicMaterial({ color: '#ff3b5c', ...unlit }));
  flat(kit.mesh(new CircleGeometry(0.04, 20), dot, at(-0.5, 3.076, 0.09), wall));
  const halftone = kit.canvasTexture(64, (c) => {
    c.fillStyle = 'rgba(255,79,168,.35)';
    for (const [x, r] of [
      [16, 4],
      [48, 3],
    ] as const) {
      c.beginPath();
      c.arc(x, x, r, 0, 7);
      c.fill();
    }
  });
  halftone.wrapS = halftone.wrapT = RepeatWrapping;
  halftone.repeat.set(12, 4);
  const overlay = flat(
    kit.mesh(
      new PlaneGeometry(2.3, 0.95),
      kit.track(new MeshBasicMaterial({ map: halftone, ...unlit })),
      at(-1.6, 2.36, 0.09),
      wall,
    ),
  );

  shelves(kit, wall, at);
  const bag = beanBags(kit);
  for (const [z, colour] of [
    [-2.5, '#5b8fd6'],
    [-0.7, '#e6cd7c'],
  ] as const) {
    bag(-9.6, z, -QUARTER, colour);
    kit.collider([0.9, 0.7, 0.9], [-9.75, 0.35, z]);
    kit.contactShadow(-9.7, z, 1.4, 1.3);
  }
  kit.collider([0.5, 0.55, 2.2], [-11.7, 0.27, -1.6]);
  for (const z of [-4.4, 1.2]) kit.collider([0.35, 0.4, 1.7], [-11.8, 1.6, z]);
  kit.contactShadow(-11.7, -1.6, 2.5, 0.8);

  baked.push(
    { at: [-11.6, 4.05, -1.6], colour: '#54d2ff', intensity: 4, range: 4.5, size: [0.02, 0.2, 1.1] },
    { at: [-11.5, 2.5, -1.6], colour: '#ff8ad0', intensity: 1.6, range: 4, size: [0.02, 0.6, 1.1] },
    { at: [-11.4, 4.3, -4.4], colour: '#ffcb98', intensity: 2.4, range: 3.4, size: [0.02, 0.02, 0.6] },
    { at: [-11.4, 4.3, 1.2], colour: '#ffcb98', intensity: 2.4, range: 3.4, size: [0.02, 0.02, 0.6] },
  );
  kit.root.add(
    sparkle(
      [-0.7, -1.6, -2.5].flatMap((z) => [-11.85, 4.05, z]),
      2,
      '#2fb8f0',
      0.35,
    ),
  );

  let groups: GameActivityGroup[] = [];
  let taken: string | undefined;
  let disposed = false;
  const pictures = new Map<string, HTMLImageElement | undefined>();
  const redraw = createThrottle(() => {
    if (disposed) return;
    paintNowPlayingBoard(context, groups, (game) => {
      const found = gameArtFor(game);
      const picture = found.image ? pictures.get(found.image) : undefined;
      return picture && { art: found, picture };
    });
    texture.needsUpdate = true;
    overlay.visible = !groups.length;
  }, REDRAW_MS);

  function loadPicture(url: string) {
    if (pictures.has(url)) return;
    pictures.set(url, undefined);
    const image = new Image();
    image.crossOrigin = 'anonymous';
    image.onload = () => {
      if (disposed) return;
      pictures.set(url, image);
      taken = undefined;
      redraw.request();
    };
    image.src = url;
  }

  function setGameActivities(next: GameActivityGroup[]) {
    const key = JSON.stringify(next);
    if (key === taken) return;
    taken = key;
    groups = next;
    for (const { game } of next) {
      const { image } = gameArtFor(game);
      if (image) loadPicture(image);
      else
        void resolveGameArt(game).then(() => {
          if (disposed || !gameArtFor(game).image) return;
          taken = undefined;
          setGameActivities(groups);
        });
    }
    redraw.request();
  }
  setGameActivities([]);

  return {
    setGameActivities,
    update(t: number) {
      dot.opacity = 0.55 + 0.45 * Math.sin(0.004 * t);
      if (overlay.visible) halftone.offset.set(2e-5 * t, 1e-5 * t);
    },
    dispose() {
      disposed = true;
      redraw.cancel();
      texture.dispose();
    },
  };
}

/** Text as a glass tube: a wide glow, a coloured rim and a pale heart. */
export function paintNeon(c: CanvasRenderingContext2D, text: string, heart: string, glow: string): void {
  const [w, h] = [c.canvas?.width ?? 1, c.canvas?.height ?? 1];
  c.font = boardFont(h * 0.52, 900);
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.lineJoin = 'round';
  c.shadowColor = glow;
  for (const blur of [0.2, 0.09]) {
    c.shadowBlur = h * blur;
    c.strokeStyle = glow;
    c.lineWidth = h * 0.045;
    c.strokeText(text, w / 2, h / 2, w * 0.92);
  }
  c.shadowBlur = h * 0.03;
  c.strokeStyle = heart;
  c.lineWidth = h * 0.018;
  c.strokeText(text, w / 2, h / 2, w * 0.92);
}

function shelves(kit: RoomKit, wall: Group, at: (z: number, y: number, depth: number) => Vec3) {
  const box = (size: Vec3, place: Vec3, colour: string, radius = 0, glow = false) =>
    kit.box(size, place, colour, radius, wall, false, glow);
  const tube = (top: number, foot: number, high: number, place: Vec3, colour: string) =>
    kit.cylinder(top, foot, high, place, colour, wall);
  const ball = (place: Vec3, size: Vec3, colour: string) => kit.ellipsoid(place, size, colour, wall);
  for (const [z, strip] of [
    [-4.4, '#ff9ad5'],
    [1.2, '#7fd6ff'],
  ] as const) {
    box([1.7, 0.05, 0.3], at(z, 1.52, 0.15), '#80523a', 0.01);
    box([1.66, 0.018, 0.014], at(z, 1.508, 0.305), strip, 0, true);
    for (const s of [-0.6, 0.6]) box([0.04, 0.16, 0.22], at(z + s, 1.42, 0.11), '#80523a');
    kit.root.userData.bakedLamps.push({
      at: [WALL_X + 0.4, 1.45, z],
      colour: strip,
      intensity: 0.8,
      range: 1.8,
      size: [0.02, 0.01, 0.8],
    });
  }
  const top = 1.545;
  // Console, controllers, headset and cup.
  box([0.42, 0.09, 0.22], at(-4, top + 0.045, 0.14), '#3c4050', 0.015);
  box([0.3, 0.012, 0.01], at(-4, top + 0.05, 0.252), '#7fd6ff', 0, true);
  for (const z of [-4.42, -4.62]) {
    box([0.13, 0.035, 0.07], at(z, top + 0.03, 0.18), '#4f7fd0', 0.015);
    for (const s of [-0.055, 0.055]) ball(at(z + s, top + 0.025, 0.205), [0.028, 0.024, 0.045], '#4f7fd0');
  }
  tube(0.012, 0.05, 0.22, at(-4.85, top + 0.11, 0.15), '#d8cbb9');
  for (const s of [-0.075, 0.075]) ball(at(-4.85 + s, top + 0.16, 0.15), [0.03, 0.055, 0.05], '#d8574e');
  box([0.15, 0.02, 0.04], at(-4.85, top + 0.225, 0.15), '#4a4a58', 0.008);
  tube(0.055, 0.02, 0.12, at(-5.1, top + 0.15, 0.15), '#e0b04a');
  tube(0.03, 0.045, 0.05, at(-5.1, top + 0.025, 0.15), '#80523a');
  // Game boxes, an arcade stick and three heroes.
  for (const [k, colour] of ['#d8574e', '#4f7fd0', '#e6c25a', '#7fae6a', '#b79ad6'].entries())
    box([0.03, 0.24 - 0.01 * (k % 3), 0.17], at(1.9 - 0.035 * k, top + 0.12, 0.14), colour);
  box([0.3, 0.07, 0.2], at(1.42, top + 0.035, 0.16), '#4a4a58', 0.015);
  tube(0.008, 0.008, 0.09, at(1.5, top + 0.11, 0.16), '#c8ccd4');
  ball(at(1.5, top + 0.165, 0.16), [0.024, 0.024, 0.024], '#d8574e');
  for (const k of [0, 1, 2])
    tube(
      0.017,
      0.017,
      0.015,
      at(1.4 - 0.045 * k, top + 0.075, 0.15 + 0.02 * (k % 2)),
      ['#e6c25a', '#4f7fd0', '#d8574e'][k] as string,
    );
  for (const [k, colour] of ['#4f7fd0', '#8a62b8', '#6aa860'].entries()) {
    const z = 1.05 - 0.22 * k;
    tube(0.03, 0.05, 0.13, at(z, top + 0.065, 0.16), colour);
    ball(at(z, top + 0.165, 0.16), [0.042, 0.042, 0.042], '#f0d0b0');
    if (k === 1) tube(0.002, 0.045, 0.1, at(z, top + 0.235, 0.16), colour);
    else tube(k ? 0.05 : 0.02, k ? 0.05 : 0.045, 0.025, at(z, top + 0.205, 0.16), colour);
  }
  box([0.012, 0.16, 0.012], at(1.0, top + 0.12, 0.2), '#c8ccd4').rotation.z = -0.3;

  box([2.2, 0.5, 0.42], at(-1.6, 0.25, 0.25), '#80523a', 0.02);
  for (const s of [-0.54, 0.54]) {
    box([1.02, 0.4, 0.02], at(-1.6 + s, 0.26, 0.465), '#95614a');
    box([0.2, 0.018, 0.02], at(-1.6 + s, 0.4, 0.48), '#e0b04a');
  }
  box([0.1, 0.34, 0.28], at(-0.95, 0.67, 0.24), '#efe9e2', 0.02);
  box([0.44, 0.1, 0.28], at(-2.2, 0.55, 0.24), '#3c4050', 0.015);
  box([0.34, 0.012, 0.01], at(-2.2, 0.56, 0.385), '#ff9ad5', 0, true);
}
