/*
 * Builds the campfire scene in stages: ground, campsite, forest, sky, fire, lamps and fireflies,
 * with a rest between the larger ones. Only when the pieces stand are the meshes batched and the
 * room handed to `lightRoom`, together with the loads for the four surfaces made at the start. The
 * returned object keeps the last time and the overview flag; each update moves the fire first,
 * because its lamp's strength then sets the flicker of the room's light.
 */
import { CircleGeometry, Group, MeshStandardMaterial, type Object3D, PointLight, type Scene } from 'three';
import { campfireGroundHeight } from '@/core/rooms/campfirePlaces';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { createBakedRoomKit, isTableDecor, type RoomKit } from '../kit/bakedRoomKit';
import { drift } from '../light/drift';
import { sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildCampsite } from './campsite';
import { buildFire } from './fire';
import { plantForest } from './forest';
import { fireplace, hill, lay, MEADOW, trails } from './ground';
import { meadowGrass, stonesAndGrass } from './meadow';
import { buildNightSky } from './nightSky';

/** A forest clearing at night, with a fire in the middle and seven trails to camp spots. */
export async function buildCampfireRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  const root = new Group();
  root.name = 'campfire';
  scene.add(root);
  root.userData.ground = { half: 32, height: campfireGroundHeight };
  const kit = createBakedRoomKit(root, colliders, 9137);
  const surface = (color: string, roughness = 1) => kit.track(new MeshStandardMaterial({ color, roughness }));
  const ground = surface('#2b4a3f');
  const clearing = Object.assign(surface('#c8a27c', 0.95), FADES);
  const bark = surface('#b98257', 0.95);
  const trail = Object.assign(surface('#c9a07c'), FADES);

  lay(kit, new CircleGeometry(70, 48).rotateX(-Math.PI / 2), ground, MEADOW);
  lay(kit, hill(), ground, MEADOW);
  lay(kit, fireplace(), clearing, 4);
  lay(kit, trails(), trail, 2.6);
  stonesAndGrass(kit);
  await kit.rest();
  buildCampsite(kit, root, bark);
  await kit.rest();
  for (const x of [-2.95, 2.95]) kit.collider([0.4, 5, 0.4], [x, 2.5, -9]);
  const forest = plantForest(kit);
  await kit.rest();
  const sky = buildNightSky(kit);
  // The sky hangs in the scene and not in `root`, so `dispose` has to take it out separately.
  scene.add(sky);
  await kit.rest();
  const fire = buildFire(kit);
  for (const [x, z, intensity, range] of [
    [-15.3, -9.2, 7, 8],
    [14.2, -12, 6, 7],
    [15.9, 1.7, 7, 7],
    [9, 15.6, 6, 7],
    [-14.2, 8.6, 6, 7],
    [0, -23, 7, 8],
    [-1, 18.5, 5, 7],
  ] as const) {
    // Lamps follow the ground and hang 1.6 above it. A decay of 1.4 carries their light further
    // than three's usual 2.
    const lamp = new PointLight('#ffc27a', intensity, range, 1.4);
    lamp.position.set(x, campfireGroundHeight(x, z) + 1.6, z);
    root.add(lamp);
  }
  const fireflies = releaseFireflies(kit);
  meadowGrass(kit);
  await kit.rest();
  await kit.batch((mesh) => mesh.userData.ground || mesh.userData.ownLight || isTableDecor(mesh), 'Campfire');

  const light = lightRoom(kit, 'Campfire', () => [
    kit.loadFloor(ground, 'meadow', [1, 1], '#a9c4b4', 'campground'),
    kit.loadFloor(clearing, 'cobble', [1, 1], NIGHT_TINT, 'campground'),
    kit.loadFloor(bark, 'bark', [1, 2], NIGHT_TINT, 'campground'),
    kit.loadFloor(trail, 'trail', [1, 1], NIGHT_TINT, 'campground'),
    forest.ready(),
  ]);

  let previous = 0;
  let isAbove = false;
  return {
    ready: light.ready,
    rehearsal: light.rehearsal,
    crowns: forest.crowns,
    // This only notes the view; the pupil changes with the next update.
    setOverview(on) {
      isAbove = on;
    },
    update(t) {
      // Time comes in milliseconds. The cap holds back the first call, where `previous` is still
      // 0, and any long pause: a gap of 2 seconds counts as 0.05.
      const dt = Math.min(0.05, (t - previous) / 1000);
      previous = t;
      fire.update(t, dt);
      fireflies(t);
      // The file holds the fire at the strength it was built with.
      const uniforms = light.uniforms();
      if (!uniforms) return;
      // The colour is set afresh before it is scaled, or the factors would pile up from call to
      // call. Intensity 40 gives 4.3, and 30 gives 3.225.
      uniforms.flicker.value.set(FIRE_GLOW).multiplyScalar((fire.light.intensity / 40) * FIRE_REACH);
      uniforms.pupil.value = isAbove ? PUPIL.above : PUPIL.among;
    },
    dispose() {
      scene.remove(sky);
      kit.dispose();
    },
  };
}

/** The eye gets used to the dark and to the colour: a true fire would leave leaves black and trunks red. */
const FIRE_REACH = 4.3;

const NIGHT_TINT = '#f2e6da';
const FIRE_GLOW = '#ffb67c';

/** Seen from above, most of the picture is forest, which only the moon lights. */
const PUPIL = { among: 1.7, above: 3.6 };

/**
 * The negative offset brings these surfaces slightly forward in depth, so they win against ground
 * at the same height.
 */
const FADES = {
  transparent: true,
  depthWrite: false,
  vertexColors: true,
  polygonOffset: true,
  polygonOffsetFactor: -1,
  polygonOffsetUnits: -1,
};

function releaseFireflies(kit: RoomKit) {
  const rest: number[] = [];
  // Three numbers make one fly, so 210 are the 70 that `drift` is told of; change both together.
  while (rest.length < 210) {
    const turn = 2 * Math.PI * kit.random();
    const far = 6 + 18 * kit.random();
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    // A place in this rectangle is thrown away and drawn again, so the count still comes out full.
    if (Math.abs(x) < 5 && z > -11 && z < -3) continue;
    rest.push(x, 0.6 + 2.4 * kit.random(), z);
  }
  const flies = sparkle(rest, 0.3, '#e8ff9a', 0.85);
  // Culling goes by bounds measured from the points, which drifting flies could leave.
  flies.frustumCulled = false;
  kit.root.add(flies);
  return drift(flies, 70, [0.8, 0.3, 0.8], [0.0004, 0.0011, 0.0005]);
}
