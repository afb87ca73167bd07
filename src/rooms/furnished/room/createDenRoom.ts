import { Group, type Object3D, PointLight, type SpotLight, Vector3 } from 'three';
import { hasOwnPhotoBoard } from '@/core/den/denParts';
import { makeItem } from '@/core/den/presets';
import { blend } from '@/core/three/colour';
import type { DenItem, DenLayout, PhotoPin } from '@/core/wire/den';
import type { DenEffectKind } from '@/core/wire/lounge';
import type { MirrorRig } from '@/rooms/scene/roomObject';
import { createLiveRoomKit } from '../kit/liveRoomKit';
import { createRoomLight, type RoomLight } from '../kit/roomLight';
import { showDashboard } from '../tools/addDashboardScreen';
import { type Clockwork, setClockwork } from '../tools/clockwork';
import { createDenTools } from '../tools/denTools';
import type { Burst } from '../tools/fireConfetti';
import { LAMP_LIMIT } from '../tools/lighting';
import { motionOf } from '../tools/motion';
import type { DenTools } from '../tools/types';
import { createBadges } from './badges';
import { clearOfWalls } from './clearOfWalls';
import { createShell } from './createShell';
import { createFlicker } from './flicker';
import { createFurniture, type Furniture } from './furnish';
import { hangLamp, keepShadows } from './hangLamp';
import { createParts } from './parts';
import { type DenPlan, planOf } from './plan';
import { createStillLayer } from './stillLayer';
import { isNight, skyColorAt } from './windowView';

const SEED = 7331;
const CORNERS = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
] as const;

/** Where the room's own light may hang on the line from north to south, the best place first. */
const GENERAL_LIGHT = [1.5, 2.5, 0, -1.5, 3.5, -3];

interface DenRoomOptions {
  /** Strips so thin that they would break into dots in a coarse picture. */
  thinTrim?: boolean;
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

export type DenRoom = ReturnType<typeof createDenRoom>;

/**
 * Builds a whole Den that stands still. Whoever shows it calls its steps. `change` shows another document of the same
 * room, and costs as much as what differs.
 */
export function createDenRoom(
  colliders: Object3D,
  document: DenLayout,
  { hour, lampShadows = true, thinTrim = true, photos, onStatus = () => {} }: DenRoomOptions = {},
) {
  const root = new Group();
  root.name = 'den';
  const kit = createLiveRoomKit(root, colliders, SEED, (material) => light.dress(material));
  const light = createRoomLight(kit);
  const den = createDenTools(kit, light, onStatus);
  const badges = createBadges(den);
  const still = createStillLayer(den, root);
  const shell = createShell(den, colliders, thinTrim);
  const furnish = createFurniture(den, badges, still);
  const { renew, free } = createParts(den);
  const alive = life(den, () => pieces.groups);
  const spares = Array.from({ length: LAMP_LIMIT }, () => den.glow(root, [0, 1, 0], '#ffffff', 0, 1));
  let pendant: SpotLight | undefined;
  let pieces = {} as Furniture;
  let shown: Parameters<typeof build> | undefined;

  function build(next: DenLayout, pictures: readonly PhotoPin[] = []) {
    const now = hour ?? new Date().getHours();
    const plan = planOf(next);
    const { half, mood, view, weather } = plan;
    const sky = skyColorAt(now, mood.sky);
    const dull = view === 'rain' || weather === 'rain' || weather === 'storm';
    light.surround({
      half,
      lampColour: blend(mood.light, '#ffcf9a', 0.5),
      skyColour: dull ? '#aebccb' : sky,
      day: isNight(sky) ? 0 : now < 7 || now >= 17 ? 0.55 : dull ? 0.7 : 1,
    });
    renew((part) => {
      shell.stand(part, plan, { view, weather, sky, hour: now });
      pendant = part(['pendant', plan.pendant, mood.fill], () =>
        hangLamp(den, shell.ceiling, plan.pendant, mood.fill),
      );
      const general = clearOfWalls(plan.walls, GENERAL_LIGHT);
      part(['mood', half > 6 && half, mood, general], () => addMoodLights(den, plan, general));
      pieces = furnish(part, plan, boardFor(pictures, next, half));
    });
    still.merge();
    shell.merge();
    spreadLight(light, pieces.lamps, spares);
    if (pendant && lampShadows) keepShadows(pendant, still.meshes, shell.floor);
    // What moves takes its place with its first step.
    alive.move(performance.now() / 1000, 0);
  }

  /** Fails when something can't be built; the room then stays as it was. */
  function change(...next: Parameters<typeof build>) {
    try {
      build(...next);
      shown = next;
    } catch (error) {
      if (shown) build(...shown);
      throw error;
    }
  }

  try {
    change(document, photos);
  } catch (error) {
    kit.dispose();
    throw error;
  }
  return {
    root,
    light,
    shell,
    badges,
    change,
    get pieces() {
      return pieces;
    },
    /** The graphics card forgot the shadows that the hanging lamp throws. */
    redraw() {
      if (pendant && lampShadows) keepShadows(pendant, still.meshes, shell.floor);
    },
    /** To be called when the room was drawn. */
    free,
    ...alive,
    dispose: kit.dispose,
  };
}

function addMoodLights({ light, settle }: DenTools, { half, mood }: DenPlan, z: number) {
  const general = settle(new PointLight(mood.light, 6 * mood.fill, 14, 2));
  general.position.set(0, 2.3, z);
  // A large room is lit from its quarters too.
  for (const [x, z] of half > 6 ? CORNERS : []) {
    const corner = settle(new PointLight(mood.light, 3.3 * mood.fill, 14, 2));
    corner.position.set((x * half) / 2, 2.3, (z * half) / 2);
    light.lamp(corner.position.x, corner.position.z, 5, 0.16 * mood.fill);
  }
  light.lamp(0, 1, 7.5, 0.22 * mood.fill);
}

/** Lets the first lamps shine. Another number of them would compile every material anew while the owner decorates. */
function spreadLight(light: RoomLight, lamps: readonly PointLight[], spares: readonly PointLight[]) {
  const at = new Vector3();
  for (const [n, lamp] of lamps.entries()) lamp.visible = n < LAMP_LIMIT;
  for (const [n, spare] of spares.entries()) spare.visible = n >= lamps.length;
  light.finish(
    lamps.slice(0, LAMP_LIMIT).map((lamp) => {
      lamp.getWorldPosition(at);
      // Some change their strength as they shine, which is no reason to paint the light anew.
      lamp.userData.strength ??= lamp.intensity;
      const strength = Math.min(0.5, 0.16 + lamp.userData.strength * 0.04);
      return [at.x, at.z, Math.min(3.4, lamp.distance * 0.6), strength];
    }),
  );
}

/** What moves in a furnished room, and what visitors do to it. */
function life(den: DenTools, groups: () => readonly (Group | undefined)[]) {
  const { recordPlayers } = den.registered;
  const { overhead, steps } = motionOf(den);
  const carried = <T>(name: string) =>
    groups().flatMap((group) => (group?.userData[name] as T | undefined) ?? []);
  let music = false;
  let bursts: Burst[] = [];
  den.track({
    dispose() {
      for (const burst of bursts) burst.dispose();
    },
  });

  /** One step of all that moves; seconds of the page's clock, and since the last step. Calm, only clocks go on. */
  function move(time: number, step: number, isCalm = false) {
    const now = isCalm ? 0 : time;
    for (const next of steps) next(now, isCalm ? 0 : step, music && !isCalm);
    for (const clock of carried<Clockwork>('clockwork')) setClockwork(clock, new Date(), now);
    for (const { spin } of music && !isCalm ? recordPlayers : []) spin.rotation.y -= 3.5 * step;
  }

  return {
    overhead,
    move,
    flicker: createFlicker(den),
    /** One that strikes the hours. */
    hasClock: () => carried<Clockwork>('clockwork').some(({ pendulum }) => pendulum),
    mirrors: () => carried<MirrorRig>('mirror'),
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
      const group = groups()[index];
      if (kind === 'feed') group?.userData.feed?.();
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
