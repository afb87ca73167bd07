/*
 * Builds the cinema in stages and returns the object that runs it. All stages put their parts in
 * through one kit, and those that light the hall also append to one list of baked lamps or create
 * point lights through a shared helper. Once everything stands, the meshes are batched and the
 * room's lighting is set up, so new parts and lamps belong before those steps. Each update then
 * drifts the dust and changes the colour and brightness of the light from the screen.
 */
import {
  CatmullRomCurve3,
  CircleGeometry,
  Group,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Scene,
  TubeGeometry,
  Vector3,
} from 'three';
import {
  CINEMA_HALL,
  CINEMA_SCREEN,
  CINEMA_SEATS,
  cinemaFloorHeight,
  cinemaSeatHeading,
  CINEMA_TOP_FLOOR as FLOOR,
} from '@/core/rooms/cinemaPlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { GOLD } from '@/rooms/three/metals';
import { cushions } from '../furniture/furniture';
import { curtain, pad } from '../furniture/upholstery';
import { createBakedRoomKit, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import { drift } from '../light/drift';
import { type BakedLamp, sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildStage } from './cinemaStage';
import { buildFoyer } from './foyer';
import { layFloors } from './hallFloors';
import { velvet } from './velvet';

/**
 * A turn of 90 degrees, used to face the side walls and the ceiling into the room.
 */
const QUARTER = Math.PI / 2;
const { halfWidth, halfDepth, height } = CINEMA_HALL;

/** A red velvet picture palace with rising rows, a lit stage and a sofa corner at the back. */
export async function buildCinemaRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  // The group joins the scene at once, so the room is already attached while the awaited stages
  // fill it.
  const root = new Group();
  root.name = 'cinema';
  scene.add(root);
  // One light picture lies over floor and tiers alike.
  root.userData.ground = {
    half: halfDepth,
    halfWidth: halfWidth - 0.05,
    height: cinemaFloorHeight,
    terraced: true,
  };
  const baked: BakedLamp[] = [];
  // The list itself is stored, not a copy, so lamps pushed by later stages are found here too.
  root.userData.bakedLamps = baked;
  const kit = createBakedRoomKit(root, colliders, 4242);
  polish(kit.material(GOLD));
  const pointLights: PointLight[] = [];
  // Keeps each light in pointLights as well as in the room, because dispose goes through that
  // list.
  const lamp = (at: Vec3, colour: string, intensity: number, range: number, decay: number) => {
    const light = new PointLight(colour, intensity, range, decay);
    light.position.set(...at);
    root.add(light);
    pointLights.push(light);
    return light;
  };

  layFloors(kit, baked);
  await kit.rest();
  buildHall(kit, baked, lamp);
  await kit.rest();
  // The bulbs are kept in hand because the batching below has to tell them apart from other
  // meshes.
  const bulbs = buildStage(kit, baked);
  await kit.rest();
  placeSeats(kit);
  await kit.rest();
  buildFoyer(kit, baked, lamp);
  await kit.rest();
  lamp([0, 3, -8.5], '#ff8a7a', 5, 12, 1.4);
  // The film itself lights the hall, as far as the last row.
  baked.push({
    at: [0, CINEMA_SCREEN.centerY, CINEMA_SCREEN.z + 0.9],
    colour: '#ffffff',
    intensity: 26,
    range: 30,
    size: [4.6, 2.6, 0.1],
    flickers: true,
  });
  const dust = releaseDust(kit);
  // The test picks out the stage bulbs and all meshes marked as ground. It has to run after the
  // last stage, or later meshes would be missed.
  await kit.batch((mesh) => mesh === bulbs || mesh.userData.ground, 'Cinema');

  const light = lightRoom(kit, 'Cinema', () => []);
  return {
    ready: light.ready,
    rehearsal: light.rehearsal,
    setOverview() {},
    update(t) {
      dust(t);
      // There may be no uniforms yet; the dust drifts all the same, and only the flicker is
      // skipped.
      const uniforms = light.uniforms();
      if (!uniforms) return;
      uniforms.flickerAt.value.set(0, CINEMA_SCREEN.centerY, CINEMA_SCREEN.z);
      // Scenes change slowly between cool and warm; quick flicker would tire the eyes.
      const scene = 0.5 + 0.5 * Math.sin(t * 0.00031) * Math.sin(t * 0.00017 + 1);
      // The two waves add at most 0.15 either way, so brightness stays between 0.7 and 1.
      const bright = 0.85 + 0.1 * Math.sin(t * 0.0013) + 0.05 * Math.sin(t * 0.0047);
      // At scene 0 the light is a cool 0.62, 0.68, 1; at scene 1 it is a warm 1.02, 0.78, 0.65.
      uniforms.flicker.value
        .setRGB(0.62 + 0.4 * scene, 0.68 + 0.1 * scene, 1 - 0.35 * scene)
        .multiplyScalar(bright);
    },
    dispose() {
      // The point lights were made outside the kit, so they are released here one by one.
      for (const each of pointLights) each.dispose();
      kit.dispose();
    },
  };
}

/**
 * Lets the stages add lights without knowing the room's group or its list of lights.
 */
type PlaceLamp = (at: Vec3, colour: string, intensity: number, range: number, decay: number) => PointLight;

function buildHall(kit: RoomKit, baked: BakedLamp[], lamp: PlaceLamp) {
  const { box } = kit;
  const plane = (w: number, h: number, colour: string, at: Vec3, turn: number) => {
    const wall = kit.mesh(new PlaneGeometry(w, h), kit.material(colour, true), at);
    wall.rotation.y = turn;
    wall.castShadow = false;
    return wall;
  };
  // A plane faces positive z, so the screen wall needs no turn, the back wall half a turn, and the
  // side walls a quarter turn inwards.
  plane(19, height, '#3a2024', [0, height / 2, -halfDepth], 0);
  plane(19, height, '#6b3f40', [0, height / 2, halfDepth], Math.PI);
  for (const s of [-1, 1]) plane(28, height, '#6b3f40', [s * halfWidth, height / 2, 0], -s * QUARTER);
  const ceiling = kit.mesh(new PlaneGeometry(19, 28), kit.material('#3a2836'), [0, height, 0]);
  // This quarter turn makes the plane face down into the hall.
  ceiling.rotation.x = QUARTER;
  // noShade and lightStep are hints stored on the mesh; callers pass a smaller step for parts that
  // need finer light.
  const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
    Object.assign(box(size, at, colour).userData, { noShade: true, lightStep: step });
  // Broad bands with gold edges, and stars between them. They look down only, so that the view from above stays free.
  for (let z = -9; z < 14; z += 4.5)
    for (const [wide, y, colour] of [
      [0.8, 0.06, GOLD],
      [0.68, 0.08, '#5a3a40'],
    ] as const) {
      // The brown band hangs 2 cm below the gold one and is 12 cm narrower, which leaves 6 cm of
      // gold showing on each side.
      const band = kit.mesh(new PlaneGeometry(19, wide), kit.material(colour), [0, height - y, z]);
      band.rotation.x = QUARTER;
      Object.assign(band.userData, { noShade: true, lightStep: 1.6 });
    }
  // Panels where no cloth hangs.
  const panels = (length: number, middle: Vec3, turn: number) => {
    // Within this group x runs along the wall and z points out of it, so the same measures serve
    // the back and both sides.
    const wall = kit.group(middle[0], middle[2], turn, FLOOR);
    const on = (size: Vec3, at: Vec3, colour: string) =>
      Object.assign(box(size, at, colour, 0, wall).userData, { noShade: true, lightStep: 1.2 });
    on([length, 1.1, 0.05], [0, 0.55, 0.03], '#6a4034');
    on([length, 0.05, 0.1], [0, 1.12, 0.05], GOLD);
    on([length, 0.14, 0.08], [0, 0.07, 0.05], '#7a4630');
    // Fits whole panels about 1.6 m apart. A length of 10.2 gives six at 1.7 m, each 1.4 m wide
    // with a 0.3 m gap.
    const count = Math.round(length / 1.6);
    for (let k = 0; k < count; k++)
      on([length / count - 0.3, 0.66, 0.03], [((k + 0.5) / count - 0.5) * length, 0.6, 0.065], '#7c4e3e');
  };
  panels(19, [0, 0, halfDepth], Math.PI);
  for (const s of [-1, 1]) panels(10.2, [s * halfWidth, 0, 8.9], -s * QUARTER);
  // Scattered by sines with large steps, so the stars cost no draws from the kit's random
  // sequence.
  const stars: number[] = [];
  for (let i = 0; i < 420; i++)
    stars.push(9.3 * Math.sin(i * 12.9898), height - 0.03, 13.6 * Math.sin(i * 78.233 + 1));
  kit.root.add(sparkle(stars, 0.12, '#ffd9a8', 0.9));

  const cloth = velvet(kit);
  const sconces: number[] = [];
  // Starts at half a turn and runs on for another, which is the lower half of a disc: a bowl with
  // its flat edge up.
  const half = kit.track(new CircleGeometry(0.36, 24, Math.PI, Math.PI));
  for (const s of [-1, 1]) {
    const wall = s * halfWidth;
    curtain(kit, [15, 6.5], [wall - s * 0.04, 3.4, -4.1], -s * QUARTER, cloth, { fold: 0.45, depth: 0.13 });
    for (let k = 0; k < 7; k++) {
      // Seven posts from -11.6 to 3.4, which are exactly the ends of the 15 m gold rails centred
      // at -4.1.
      const z = -11.6 + 2.5 * k;
      trim([0.24, height, 0.34], [wall - s * 0.1, height / 2, z], '#7a4640', 1.1);
      for (const y of [0.5, 6.9]) trim([0.3, 0.16, 0.42], [wall - s * 0.12, y, z], GOLD);
    }
    for (const y of [3.2, 6.6]) trim([0.08, 0.07, 15], [wall - s * 0.22, y, -4.1], GOLD);
    for (const z of [-8, -3.6, 0.8]) {
      const x = wall - s * 0.3;
      const shade = kit.mesh(half, kit.material('#f6d3a4', false, true), [x, 4.93, z]);
      shade.rotation.y = -s * QUARTER;
      // Five ribs follow the bowl's curve: 0.4 m long in the middle and 0.3 at the outer two, with
      // their tops almost level.
      for (let k = -2; k <= 2; k++)
        trim(
          [0.03, 0.4 - 0.05 * Math.abs(k), 0.02],
          [x - s * 0.02, 4.76 + 0.02 * Math.abs(k), z + 0.14 * k],
          GOLD,
          9,
        );
      box([0.12, 0.08, 0.5], [x + s * 0.03, 4.97, z], GOLD, 0.01);
      box([0.08, 0.14, 0.1], [x, 4.52, z], GOLD, 0.01);
      lamp([wall - s * 0.8, 4.9, z], '#ffb98a', 4.5, 7, 1.6);
      // Gathers the places of all six lamps so that one set of glow points can be made for them
      // after the loop.
      sconces.push(x - s * 0.1, 4.85, z);
      // Light that climbs the cloth above each lamp and falls on it below.
      for (const [y, strength] of [
        [5.5, 2.2],
        [4.2, 1.4],
      ] as const)
        baked.push({
          at: [wall - s * 0.5, y, z],
          colour: '#ffad78',
          intensity: strength,
          range: 4,
          size: [0.05, 0.3, 0.3],
        });
    }
    // Two points make a straight handrail that climbs with the rows from front to back.
    const rail = new Vector3(s * 9.2, 0.95, -11.52);
    const end = new Vector3(s * 9.2, 2.75, 1.49);
    kit.mesh(
      new TubeGeometry(new CatmullRomCurve3([rail, end]), 12, 0.035, 8),
      kit.material(GOLD),
      [0, 0, 0],
    );
    for (let k = 0; k < 5; k++) {
      const at = rail.clone().lerp(end, k / 4);
      // Looks up the floor under each post, because the tiers rise in steps while the rail rises
      // evenly. The post then fills just the height between them.
      const foot = cinemaFloorHeight(at.x, at.z);
      kit.cylinder(0.025, 0.025, at.y - foot, [at.x, (at.y + foot) / 2, at.z], GOLD).userData.lightStep = 2;
    }
    // Half the 0.3 m thickness is added outwards, so the inner faces lie flush with the walls. The
    // same s serves the side walls here and the front and back walls next.
    kit.collider([0.3, height, 28], [s * (halfWidth + 0.15), height / 2, 0]);
    kit.collider([19, height, 0.3], [0, height / 2, s * (halfDepth + 0.15)]);
  }
  kit.root.add(sparkle(sconces, 2.6, '#ff9f66', 0.55));
}

function placeSeats(kit: RoomKit) {
  const soft = cushions(kit);
  // One shared shape for the backs of all 48 seats.
  const back = kit.track(pad(0.96, 0.88, 0.22));
  for (let seat = 0; seat < 48; seat++) {
    const [x, z] = CINEMA_SEATS[seat] as Spot;
    // The group stands on the floor of its own row, so the heights below count from the sitter's
    // feet.
    const group = kit.group(x, z, cinemaSeatHeading(seat), cinemaFloorHeight(x, z));
    soft([0.92, 0.16, 0.6], [0, 0.42, 0.06], SEAT_RED_CLOTH, group, {
      radius: 0.07,
      puff: 0.03,
    }).userData.lightStep = 0.6;
    const rest = kit.mesh(back, kit.material(SEAT_RED_CLOTH, true), [0, 0.89, -0.28], group);
    // Tips the top of the back away from the sitter.
    rest.rotation.x = -0.12;
    rest.userData.lightStep = 0.6;
    const part = (size: Vec3, at: Vec3, colour: string) => {
      kit.box(size, at, colour, 0, group).userData.lightStep = 0.7;
    };
    part([0.98, 0.3, 0.2], [0, 0.2, -0.2], '#3a1a1c');
    for (const s of [-1, 1]) {
      part([0.1, 0.62, 0.64], [s * 0.56, 0.31, 0], '#4a2022');
      part([0.11, 0.04, 0.6], [s * 0.56, 0.64, 0], '#8a5a3a');
      part([0.115, 0.045, 0.05], [s * 0.56, 0.64, 0.3], GOLD);
    }
  }
}

/** The grain and the dark hall both take from a colour; this comes out as velvet red. */
const SEAT_RED_CLOTH = '#964341';

function releaseDust(kit: RoomKit) {
  const rest: number[] = [];
  // Counts numbers, not motes: 480 are 160 motes of three coordinates, the count that drift is
  // given below.
  while (rest.length < 480) {
    const x = (kit.random() - 0.5) * 18;
    const z = (kit.random() - 0.5) * 26;
    const y = 1 + 6.9 * kit.random();
    // Leaves out the space before the screen, where motes would cross the picture. A rejected mote
    // has already used its three draws.
    if (z < -4 && Math.abs(x) < 7) continue;
    rest.push(x, y, z);
  }
  const motes = sparkle(rest, 0.05, '#ffe8cf', 0.55);
  // Culling goes by bounds taken from the starting places, so motes that have drifted could vanish
  // while still in view.
  motes.frustumCulled = false;
  kit.root.add(motes);
  // The returned function is what the room calls on each update with the current time.
  return drift(motes, 160, [0.4, 0.3, 0.4], [0.0002, 0.0003, 0.00025]);
}
