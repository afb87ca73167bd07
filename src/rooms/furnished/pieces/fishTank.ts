/*
 * Builds an aquarium on a cabinet, with fish or jellyfish according to the item's variant, and
 * enlists one step function that moves its contents. Fish and jellyfish share one list of
 * swimmers: the step works out where each should be, then calls the swimmer's own place function
 * to pose its meshes. Plants and trailing arms move through functions collected in a second list.
 * Feeding just records a time, from which the step derives the falling flakes and the pull of the
 * food. One helper object is reused for poses, so its user must set whatever an earlier one may
 * have changed.
 */
import {
  AdditiveBlending,
  BufferGeometry,
  CatmullRomCurve3,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  type Material,
  MeshBasicMaterial,
  Object3D,
  PlaneGeometry,
  Points,
  PointsMaterial,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { clamp, mix } from '@/core/numbers';
import { linearFade, polygon } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import { FISH_SPECIES, fishShape, jellyShape, leafyPlant, rock, sway, weed } from '../tools/aquarium';
import { animated, motionOf, softDot } from '../tools/motion';
import type { Piece } from '../tools/types';

type Kind = keyof typeof FISH_SPECIES;
/**
 * A name appears once for each fish wanted.
 */
const SETS: Record<string, Kind[]> = {
  tropical: ['clown', 'clown', 'tang', 'yellow'],
  goldfish: ['gold', 'gold', 'gold', 'gold'],
  neon: Array.from({ length: 10 }, () => 'tetra' as const),
};
const FEAST_SECONDS = 9;
/** What a still picture shows of a meal. */
const STILL_MEAL_SECONDS = 2;
/**
 * Height of the ground on which plants and rocks stand and where sinking food comes to rest.
 */
const BED = 0.6625;

/**
 * The state of one fish or jellyfish. The base, speed, amp and phase values are drawn once and
 * describe its path; eager and yaw are carried from step to step.
 */
interface Swimmer {
  baseX: number;
  baseY: number;
  z: number;
  speed: number;
  amp: number;
  phase: number;
  /** How far it has gone to the food: 0 to 1. */
  eager: number;
  yaw: number;
  beat: number;
  /**
   * Poses the meshes at the given point. The vector is shared by the whole list, so it must be
   * copied, not kept.
   */
  place: (at: Vector3, time: number, swimmer: Swimmer, n: number) => void;
}

export const fishTank: Piece = (den) => (group, item, colour) => {
  const { box, glow, halo, handle, mesh, metalBox, ownMaterial, panelDoor, shade, track, woodBox } = den;
  // One stream, seeded by the place in the room, feeds everything from pebbles to swimmers. An
  // extra draw early on changes all that comes after it.
  const random = seededRandom(31 + Math.round(13 * item.x + 7 * item.z));
  const jelly = item.variant === 'jelly';

  box([1.06, 0.06, 0.42], [0, 0.03, 0], '#17130f', 0, group);
  woodBox([1.1, 0.5, 0.43], [0, 0.31, -0.01], colour, group);
  woodBox([1.14, 0.045, 0.49], [0, 0.5875, 0], shade(colour, 1.12), group, 0.01);
  for (const x of [-0.255, 0.255]) {
    panelDoor(group, 0.49, 0.44, [x, 0.31, 0.208], shade(colour, 0.95), 0.06);
    handle(group, [x * 0.2, 0.36, 0.228], 0.09, true);
  }

  // Takes a part out of the shadows and sets when it is drawn: jellyfish parts at 1 and the front
  // glass at 3 come after the rest, so transparent layers blend over what lies behind them.
  const still = (part: ReturnType<typeof mesh>, order = 0) => {
    part.castShadow = part.receiveShadow = false;
    part.renderOrder = order;
    return part;
  };
  const far = track(
    new MeshBasicMaterial({
      map: den.srgbTexture(512, 256, (context) => {
        context.scale(2, 2);
        paintDepth(context, jelly);
      }),
    }),
  );
  still(mesh(new PlaneGeometry(1, 0.52), far, [0, 0.8925, -0.186], group));
  for (const x of [-1, 1]) {
    const end = still(mesh(new PlaneGeometry(0.37, 0.52), far, [x * 0.495, 0.8925, 0], group));
    // Both ends face inwards. The material draws front faces only, so an end seen from outside
    // does not block the view into the water.
    end.rotation.y = (-x * Math.PI) / 2;
  }
  still(mesh(new PlaneGeometry(0.99, 0.5), den.glass('#dff2ff', 0.07), [0, 0.89, 0.187], group), 3);
  for (const y of [0.622, 1.155]) {
    box([1.02, 0.03, 0.4], [0, y, 0], '#0c0d10', 0.006, group);
    metalBox([1.0, 0.004, 0.004], [0, y, 0.202], '#5a5f68', 0.3, group);
  }
  box([1.02, 0.075, 0.4], [0, 1.2, 0], '#0c0d10', 0.02, group);
  for (const x of [-0.503, 0.503])
    for (const z of [-0.187, 0.187]) box([0.012, 0.5, 0.012], [x, 0.89, z], '#2a2d33', 0, group);
  box([0.8, 0.012, 0.1], [0, 1.137, 0], jelly ? '#b9bcff' : '#eaf7ff', 0, group, false, true).castShadow =
    false;
  const light = jelly ? '#8a8cff' : '#bfeaff';
  glow(group, [0, 1.0925, 0.05], light, 2.1, 3.2);
  halo(group, [0, 0.95, 0.3], 1.9, light, 0.26);

  /** Things in the water carry some of its light: the room's own lamps hardly reach them. */
  const wet = (strength = 0.55) => {
    const look = ownMaterial('glow');
    Object.assign(look, { emissiveIntensity: strength, roughness: 0.45, side: DoubleSide });
    return look;
  };
  const stony = wet(0.3);
  const pebbles = new InstancedMesh(track(new IcosahedronGeometry(0.017, 0)), stony, 330);
  // White vertex colours, three numbers per vertex, so that a material multiplying them in leaves
  // the pebble tints as they are.
  const ones = new Float32Array(pebbles.geometry.getAttribute('position').count * 3).fill(1);
  pebbles.geometry.setAttribute('color', new Float32BufferAttribute(ones, 3));
  track(pebbles);
  const tones = jelly
    ? ['#262c5e', '#343c86', '#1a1e40', '#454ea0']
    : ['#7a6c5c', '#5e564b', '#9a8668', '#3e3a33', '#86775f', '#a89678'];
  const put = new Object3D();
  const tone = new Color();
  for (let n = 0; n < pebbles.count; n++) {
    const z = 0.35 * (random() - 0.5);
    // The ground rises slightly towards the back: the middle term adds about 0.011 at z = -0.175
    // and almost nothing at z = 0.175.
    put.position.set(0.97 * (random() - 0.5), 0.6445 - 0.03 * (z - 0.19) + 0.008 * random(), z);
    put.rotation.set(3 * random(), 3 * random(), 3 * random());
    put.scale.set(0.8 + 0.9 * random(), 0.6 + 0.5 * random(), 0.8 + 0.9 * random());
    put.updateMatrix();
    pebbles.setMatrixAt(n, put.matrix);
    pebbles.setColorAt(n, tone.set(tones[Math.floor(random() * tones.length)] as string));
  }
  group.add(pebbles);
  box([0.985, 0.02, 0.36], [0, 0.642, 0], tones[0] as string, 0, group);
  const bedrock = (size: number, x: number, z: number, tint: string) => {
    const own = ownMaterial('glow', tint);
    Object.assign(own, { emissiveIntensity: 0.16, roughness: 0.95 });
    // The centre is raised by only 0.35 of the size, to sink the foot of the rock into the
    // pebbles.
    const made = still(mesh(rock(random), own, [x, BED + 0.35 * size, z], group));
    made.scale.setScalar(size);
    made.rotation.y = 3 * random();
  };
  if (!jelly) {
    bedrock(0.085, -0.3, -0.05, '#5d564d');
    bedrock(0.05, -0.2, 0.08, '#6b6459');
    bedrock(0.07, 0.28, -0.08, '#544d45');
  }
  if (!jelly && item.variant !== 'neon') {
    const root = new CatmullRomCurve3(
      [
        [-0.3, BED, 0.04],
        [-0.22, 0.7125, 0.02],
        [-0.12, 0.7825, -0.02],
        [-0.02, 0.7625, 0.02],
        [0.04, 0.7025, 0.05],
      ].map(([x, y, z]) => new Vector3(x, y, z)),
    );
    still(mesh(new TubeGeometry(root, 30, 0.017, 7), den.finish('log', '#a07a58'), [0, 0, 0], group));
  }
  const swaying: ((time: number) => void)[] = [];
  // Makes a material whose sway the step will drive. The movement belongs to the material, so
  // meshes that share it, like the weeds below, move together.
  const moving = (strength: number, glowing = 0.5) => {
    const look = wet(glowing);
    swaying.push(sway(look, strength));
    return look;
  };
  const green = moving(0.16);
  for (const [x, z, count, height, tint] of jelly
    ? ([
        [-0.4, -0.14, 5, 0.2, '#6a78e0'],
        [0.4, -0.14, 5, 0.2, '#6a78e0'],
      ] as const)
    : ([
        [-0.4, -0.12, 13, 0.34, '#3f9a4a'],
        [0.36, -0.1, 12, 0.3, '#58b050'],
        [0.1, -0.15, 10, 0.26, '#2f8a55'],
      ] as const))
    still(animated(mesh(weed(count, height, tint, random), green, [x, BED, z], group)));

  if (!jelly && item.variant !== 'goldfish' && item.variant !== 'neon')
    still(animated(mesh(leafyPlant('#3d9b45'), moving(0.1), [-0.1, BED, -0.1], group)));

  const bubbles = animated(
    new InstancedMesh(
      track(new SphereGeometry(1, 8, 6)),
      track(new MeshBasicMaterial({ color: '#dff6ff', transparent: true, opacity: 0.5, depthWrite: false })),
      14,
    ),
  );
  track(bubbles);
  // Bubbles move by their instance matrices, which culling bounds would not follow.
  bubbles.frustumCulled = false;
  group.add(bubbles);
  // One entry for each of the 14 instances above; the two numbers must agree. The random start
  // keeps bubbles from leaving together.
  const air = Array.from({ length: 14 }, () => ({
    t: 4 * random(),
    size: 0.004 + 0.005 * random(),
    speed: 0.1 + 0.08 * random(),
    wob: 6 * random(),
  }));
  // The air outlet. The step lets bubbles rise from the same x and z.
  den.cylinder(0.02, 0.024, 0.018, [0.43, 0.66, -0.1], '#1d2026', group);

  const swimmers: Swimmer[] = [];
  // Adds a swimmer with its own random path. The calls must keep their order for the same tank to
  // come out again.
  const join = (place: Swimmer['place']) =>
    swimmers.push({
      baseX: 0.55 * (random() - 0.5),
      baseY: 0.7725 + 0.22 * random(),
      z: 0.2 * (random() - 0.5),
      speed: jelly ? 0.06 + 0.05 * random() : 0.22 + 0.3 * random(),
      amp: jelly ? 0.22 : 0.28 + 0.12 * random(),
      phase: 6.28 * random(),
      eager: 0,
      yaw: 0,
      beat: 6 + 3 * random(),
      place,
    });
  // Counts the fish by kind, because each kind is drawn as one instanced mesh of bodies and one of
  // tails. The tropical set gives clown 2, tang 1, yellow 1; jellyfish leave it empty.
  const school = new Map<Kind, number>();
  // A variant without a set of its own gets the tropical one.
  const set = SETS[item.variant ?? 'tropical'] ?? SETS.tropical ?? [];
  for (const kind of jelly ? [] : set) school.set(kind, (school.get(kind) ?? 0) + 1);
  const scales = wet(0.42);
  for (const [kind, count] of school) {
    const species = FISH_SPECIES[kind];
    const { body, tail } = fishShape(species);
    const many = (shape: BufferGeometry) => {
      const made = animated(new InstancedMesh(track(shape), scales, count));
      track(made);
      made.frustumCulled = false;
      group.add(made);
      return made;
    };
    const [bodies, tails] = [many(body), many(tail)];
    // Here k is the place within the kind and picks the instance; n, given at each call, is the
    // place among all swimmers and shifts the tail beat.
    for (let k = 0; k < count; k++)
      join((at, time, fish, n) => {
        const along = time * fish.speed + fish.phase;
        const rate = time * fish.beat * (1 + fish.eager) + n;
        put.scale.setScalar(1);
        put.position.copy(at);
        put.rotation.set(0, fish.yaw + 0.07 * Math.sin(rate), 0.06 * Math.cos(2.3 * along));
        put.updateMatrix();
        // The body is stored before the helper moves on to the tail, which starts from the same
        // pose.
        bodies.setMatrixAt(k, put.matrix);
        // Moves back along the fish's own axis by half its length, whichever way it faces, so the
        // turn below swings the tail about its root.
        put.translateX(-species.length / 2);
        put.rotateY(0.55 * Math.sin(rate));
        put.updateMatrix();
        tails.setMatrixAt(k, put.matrix);
        for (const part of [bodies, tails]) part.instanceMatrix.needsUpdate = true;
      });
  }
  for (const tint of jelly ? ['#ff8ad0', '#8ad8ff', '#d49bff'] : []) {
    const { bell, trailing } = jellyShape(random);
    const body = animated(new Group());
    group.add(body);
    // Bell and core let light through and write no depth, so they do not hide the arms or each
    // other.
    const shine = (look: Material) => Object.assign(look, { transparent: true, depthWrite: false });
    const veil = track(new MeshBasicMaterial({ color: tint, opacity: 0.42, side: DoubleSide }));
    const cap = still(mesh(bell, shine(veil), [0, 0, 0], body), 1);
    const core = still(
      mesh(
        new SphereGeometry(0.034, 14, 10),
        track(shine(new MeshBasicMaterial({ color: '#ffd9ef', opacity: 0.5 }))),
        [0, 0.018, 0],
        body,
      ),
      1,
    );
    core.scale.y = 0.6;
    // A material for each jellyfish, since the arms take its tint in both colour and glow.
    const arms = moving(0.5, 0.9);
    arms.color.set(tint);
    arms.emissive.set(tint);
    still(mesh(trailing, arms, [0, 0, 0], body), 1);
    halo(body, [0, 0, 0], 0.34, tint, 0.4);
    join((at, time, fish) => {
      const pulse = Math.sin(2.2 * time + fish.phase);
      body.position.copy(at);
      // The bell widens as it flattens: at a pulse of 1 it is 1.1 wide and 0.87 high. The core and
      // arms keep their size and follow the body.
      cap.scale.set(1 + 0.1 * pulse, 1 - 0.13 * pulse, 1 + 0.1 * pulse);
    });
  }

  const flakes = new BufferGeometry().setAttribute(
    'position',
    new Float32BufferAttribute(new Float32Array(40 * 3), 3),
  );
  const food = animated(
    new Points(
      track(flakes),
      track(
        new PointsMaterial({
          map: softDot(den),
          size: 0.02,
          color: '#e8b64e',
          transparent: true,
          depthWrite: false,
          blending: AdditiveBlending,
        }),
      ),
    ),
  );
  // The points start at zero and are rewritten during a meal, so bounds taken from them would not
  // hold.
  food.frustumCulled = false;
  group.add(food);

  const at = new Vector3();
  // A meal ends also where all else stands still for who wants calm.
  let fedAt = Number.NEGATIVE_INFINITY;
  // A second call during a meal starts it over.
  group.userData.feed = () => {
    fedAt = performance.now();
  };
  den.enlist(motionOf(den).steps, (time, step) => {
    // Before the first feeding the recorded time is minus infinity, so the wait is infinite and no
    // meal is on.
    const eaten = (performance.now() - fedAt) / 1000;
    const fed = eaten < FEAST_SECONDS;
    // A step of zero means a still picture, which shows the flakes as they are after two seconds;
    // the real clock above still ends the meal.
    const since = step ? eaten : STILL_MEAL_SECONDS;
    food.visible = fed;
    if (fed) {
      const points = flakes.getAttribute('position');
      for (let k = 0; k < 40; k++) {
        // Seeding anew for each flake in each frame brings back the same speed, delay and place
        // without storing them. The order of the draws is part of the result.
        const own = seededRandom(97 * k + 5);
        // A flake waits at the surface until its fall exceeds its delay: with draws of 0.5, six
        // seconds give 0.39 - 0.15 = 0.24, so it is at 0.8775.
        const drop = Math.max(0, since * (0.04 + 0.05 * own()) - 0.3 * own());
        points.setXYZ(k, 0.5 * (own() - 0.5), Math.max(BED, 1.1175 - drop), 0.2 * (own() - 0.5));
      }
      points.needsUpdate = true;
      // Full until the last 2.5 seconds, then fading: at 8 seconds it is 1 / 2.5 = 0.4.
      food.material.opacity = Math.min(1, Math.max(0, (FEAST_SECONDS - since) / 2.5));
    }
    for (const [n, bubble] of air.entries()) {
      bubble.t += step * bubble.speed;
      // Only the fraction counts, so a bubble that reaches the top starts again at the ground.
      const up = bubble.t % 1;
      put.position.set(
        0.43 + 0.01 * Math.sin(2 * time + bubble.wob),
        BED + 0.45 * up,
        -0.1 + 0.01 * Math.cos(1.7 * time + bubble.wob),
      );
      // The helper still holds the turn of the last thing posed, so it is cleared here.
      put.rotation.set(0, 0, 0);
      put.scale.setScalar(bubble.size * (0.6 + 0.6 * up));
      put.updateMatrix();
      bubbles.setMatrixAt(n, put.matrix);
    }
    bubbles.instanceMatrix.needsUpdate = true;
    for (const move of swaying) move(time);
    for (const [n, fish] of swimmers.entries()) {
      // Without movement they are at the food at once, and back after.
      fish.eager += ((fed ? 1 : 0) - fish.eager) * (step ? Math.min(1, 1.6 * step) : 1);
      const along = time * fish.speed + fish.phase;
      // A fully eager swimmer keeps a quarter of its usual place and swing, which gathers them
      // near the middle.
      const home = (fish.baseX + Math.sin(along) * fish.amp) * (1 - 0.75 * fish.eager);
      // Four offsets, from -0.08 to 0.07, keep them from meeting at one point, and the clamp holds
      // them short of the end walls.
      const x = clamp(home + (-0.08 + 0.05 * (n % 4)) * fish.eager, -0.42, 0.42);
      const drift = jelly ? 0.09 * Math.sin(1.1 * time + fish.phase) : 0.02 * Math.sin(2.3 * along);
      // At full eagerness fish cover 85% of the way up to the food, jellyfish only 15%.
      const y = mix(fish.baseY + drift, 1.0575, fish.eager * (jelly ? 0.15 : 0.85));
      at.set(x, y, fish.z + 0.04 * Math.sin(0.7 * along));
      // The cosine is the rate of change of the sine in the path, so its sign tells the direction
      // of travel: 0 faces +x, half a turn faces -x.
      const turn = Math.cos(along) >= 0 ? 0 : Math.PI;
      // Brings the difference into the range from -PI to PI, so that a fish turns the short way: a
      // raw -3.5 becomes about 2.78.
      const left = Math.atan2(Math.sin(turn - fish.yaw), Math.cos(turn - fish.yaw));
      // The first step has no length: fish begin on their way, not turning round.
      fish.yaw += left * (step ? Math.min(1, 5 * step) : 1);
      fish.place(at, time, fish, n);
    }
  });
};

/** The far side of the water on a 256 x 128 field: light falls in from above. */
function paintDepth(context: CanvasRenderingContext2D, jelly: boolean) {
  // The gradient runs from bright at the surface to dark at the bottom.
  const water = linearFade(
    context,
    [0, 0, 0, 128],
    [
      [0, jelly ? '#3f50c8' : '#4fb6d2'],
      [1, jelly ? '#0e1240' : '#0b3a54'],
    ],
  );
  context.fillStyle = water;
  context.fillRect(0, 0, 256, 128);
  for (let shaft = 0; shaft < 9; shaft++) {
    const x = 34 * shaft - 10;
    // Each shaft slants to the left and widens to 24 at its foot. Its light fades out at 110,
    // before the shape ends at 120, so no lower edge shows.
    polygon(
      context,
      linearFade(
        context,
        [0, 0, 0, 110],
        [
          [0, 'rgba(255,255,255,.16)'],
          [1, 'rgba(255,255,255,0)'],
        ],
      ),
      x,
      0,
      x + 9 + 4 * (shaft % 3),
      0,
      x - 14,
      120,
      x - 38,
      120,
    );
  }
}
