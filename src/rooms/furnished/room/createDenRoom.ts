import { Group, type Mesh, type Object3D, PointLight, Vector3 } from 'three';
import { hasOwnPhotoBoard } from '@/core/den/denParts';
import { makeItem } from '@/core/den/presets';
import { blend } from '@/core/three/colour';
import type { DenItem, DenLayout, PhotoPin } from '@/core/wire/den';
import type { DenEffectKind } from '@/core/wire/lounge';
import type { MirrorRig } from '@/rooms/scene/roomObject';
import { createLiveRoomKit } from '../kit/liveRoomKit';
import { createRoomLight } from '../kit/roomLight';
import { showDashboard } from '../tools/addDashboardScreen';
import { type Clockwork, setClockwork } from '../tools/clockwork';
import { createDenTools } from '../tools/denTools';
import type { Burst } from '../tools/fireConfetti';
import { LAMP_LIMIT } from '../tools/lighting';
import { motionOf } from '../tools/motion';
import type { DenTools } from '../tools/types';
import { createBadges } from './badges';
import { buildShell } from './buildShell';
import { flicker } from './flicker';
import { furnish } from './furnish';
import { hangLamp, keepShadows } from './hangLamp';
import { type DenPlan, planOf } from './plan';
import { isNight, skyColorAt } from './windowView';

const SEED = 7331;
const CORNERS = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
] as const;

interface DenRoomOptions {
  /** The local hour; others than now are for looking at the room's light. */
  hour?: number;
  /** The hanging lamp draws shadows of what stands still. */
  lampShadows?: boolean;
  /** Photographs of the room, for Dens that have no board of their own yet. */
  photos?: readonly PhotoPin[];
  onStatus?: ((text: string) => void) | undefined;
}

/** A board that nobody placed. */
function boardFor(
  photos: readonly PhotoPin[] | undefined,
  den: DenLayout,
  half: number,
): DenItem | undefined {
  if (!photos?.length || !hasOwnPhotoBoard(den)) return undefined;
  return { ...makeItem('photoBoard', 0.19 - half, 3, 1), pins: [...photos] };
}

/** Builds a whole Den that stands still. Whoever shows it calls its steps. */
export function createDenRoom(
  colliders: Object3D,
  document: DenLayout,
  { hour = new Date().getHours(), lampShadows = true, photos, onStatus = () => {} }: DenRoomOptions = {},
) {
  const plan = planOf(document);
  const { half, mood, view, weather } = plan;
  const sky = skyColorAt(hour, mood.sky);
  const dull = view === 'rain' || weather === 'rain' || weather === 'storm';
  const day = isNight(sky) ? 0 : hour < 7 || hour >= 17 ? 0.55 : dull ? 0.7 : 1;
  const root = new Group();
  root.name = 'den';
  const light = createRoomLight(half, blend(mood.light, '#ffcf9a', 0.5), dull ? '#aebccb' : sky, day);
  const kit = createLiveRoomKit(root, colliders, SEED, light.dress);
  kit.track(light);
  try {
    const den = createDenTools(kit, light, onStatus);
    const shell = buildShell(den, colliders, plan, { view, weather, sky, hour });
    const pendant = hangLamp(den, shell.ceiling, plan.pendant, mood.fill);
    // The lamp owns the picture of its shadows.
    if (pendant) kit.track(pendant);
    addMoodLights(den, plan);

    const badges = createBadges(den);
    const pieces = furnish(den, badges, plan, boardFor(photos, document, half));
    spreadLight(den);
    const still = mergeStill(den, shell, pieces);
    if (pendant && lampShadows) keepShadows(pendant, still, shell.floor);
    return {
      root,
      plan,
      light,
      shell,
      badges,
      pieces,
      still,
      pendant,
      ...life(den, pieces),
      dispose: kit.dispose,
    };
  } catch (error) {
    kit.dispose();
    throw error;
  }
}

function addMoodLights({ light, root }: DenTools, { half, mood }: DenPlan) {
  const general = new PointLight(mood.light, 6 * mood.fill, 14, 2);
  general.position.set(0, 2.3, 1.5);
  root.add(general);
  // A large room is lit from its quarters too.
  for (const [x, z] of half > 6 ? CORNERS : []) {
    const corner = new PointLight(mood.light, 3.3 * mood.fill, 14, 2);
    corner.position.set((x * half) / 2, 2.3, (z * half) / 2);
    root.add(corner);
    light.lamp(corner.position.x, corner.position.z, 5, 0.16 * mood.fill);
  }
  light.lamp(0, 1, 7.5, 0.22 * mood.fill);
}

function spreadLight(den: DenTools) {
  const at = new Vector3();
  for (const lamp of den.lamps) {
    lamp.getWorldPosition(at);
    den.light.lamp(
      at.x,
      at.z,
      Math.min(3.4, lamp.distance * 0.6),
      Math.min(0.5, 0.16 + lamp.intensity * 0.04),
    );
  }
  den.light.finish();
  // Another number of lamps would compile every material anew while the owner decorates.
  while (den.lamps.length < LAMP_LIMIT) den.glow(den.root, [0, 1, 0], '#ffffff', 0, 1);
}

function isWithin(part: Object3D, groups: readonly Object3D[]) {
  for (let up: Object3D | null = part; up; up = up.parent) if (groups.includes(up)) return true;
  return false;
}

function moves(part: Mesh) {
  for (let up: Object3D | null = part; up; up = up.parent) if (up.userData.denAnimated) return true;
  return false;
}

/** Merges all that stands still, and each piece that is clicked or put away by itself. */
function mergeStill(
  den: DenTools,
  shell: ReturnType<typeof buildShell>,
  { clickable, lowered, targets }: ReturnType<typeof furnish>,
): Mesh[] {
  const turning = den.registered.recordPlayers.flatMap(({ arm, spin }) => [arm, spin]);
  const { overhead } = motionOf(den);
  const isApart = (part: Mesh) => part.name !== '' || moves(part) || targets.includes(part);
  const alone = [...new Set([...clickable, ...overhead, ...lowered])];
  for (const group of alone) den.batch((part) => isApart(part) || isWithin(part, turning), 'Den', group);
  const apart = [...shell.apart, ...alone];
  const { floor, lid } = shell;
  return den.batch((part) => part === floor || part === lid || isApart(part) || isWithin(part, apart), 'Den');
}

/** What moves in a furnished room, and what visitors do to it. */
function life(den: DenTools, { groups }: ReturnType<typeof furnish>) {
  const { recordPlayers, fires } = den.registered;
  const { overhead, steps } = motionOf(den);
  const clocks = groups.flatMap((group) => (group?.userData.clockwork as Clockwork | undefined) ?? []);
  let music = false;
  let now = 0;
  let bursts: Burst[] = [];
  den.track({
    dispose() {
      for (const burst of bursts) burst.dispose();
    },
  });

  /** One step of all that moves; seconds of the page's clock, and since the last step. */
  function move(time: number, step: number) {
    now = time;
    for (const next of steps) next(time, step, music);
    for (const clock of clocks) setClockwork(clock, new Date(), time);
    for (const { spin } of music ? recordPlayers : []) spin.rotation.y -= 3.5 * step;
  }
  move(performance.now() / 1000, 0);

  return {
    overhead,
    move: steps.length || clocks.length || recordPlayers.length ? move : null,
    flicker: fires.length || den.flickering.length ? flicker(den) : null,
    hasClock: clocks.length > 0,
    mirrors: groups.flatMap((group) => (group?.userData.mirror as MirrorRig | undefined) ?? []),
    setMusicPlaying(on: boolean) {
      music = on;
      for (const { arm, led } of recordPlayers) {
        arm.rotation.y = on ? 0.436 : -0.35;
        led.emissiveIntensity = on ? 2.2 : 0;
      }
    },
    showDashboard: (text: string, canOpen: boolean) => showDashboard(den, text, canOpen),
    /** Plays what a visitor set off, on the piece at that place of the document. Says whether one was there. */
    effect(kind: DenEffectKind, index: number): boolean {
      const group = groups[index];
      if (kind === 'feed') group?.userData.feed?.(now);
      const burst: Burst | undefined = kind === 'confetti' ? group?.userData.fire?.() : undefined;
      if (burst) bursts.push(burst);
      return Boolean(burst);
    },
    /** Moves what flies through the air. */
    moveBursts(seconds: number) {
      if (bursts.length) bursts = bursts.filter((burst) => burst.move(seconds));
    },
  };
}
