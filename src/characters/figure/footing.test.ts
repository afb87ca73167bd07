// @vitest-environment node
import { type SkinnedMesh, Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { expect, test } from 'vitest';
import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import { analyseAvatarRig } from './avatarRig';
import { buildClassicCharacter } from './buildClassicCharacter';
import { buildStudioCharacter } from './buildStudioCharacter';
import type { CharacterArt } from './characterArt';
import { createRigCharacter } from './createRigCharacter';
import { moveStylesOf } from './figureClock';
import { WALK_GAITS } from './poses';
import { loadTestModels } from './testModels';

const looks = [...STYLIZED_LOOKS.cute, ...STYLIZED_LOOKS.anime];
/**
 * Awaited at the top level, so that models are there before a test builds a figure. Studio figures
 * and looks are keyed with `avatars/` before their names.
 */
const models = await loadTestModels([
  ...Object.values(BASE_MODELS).flatMap((row) => row.map(({ file }) => file)),
  ...['studio-male', 'studio-female', ...looks.map(({ file }) => file)].map((file) => `avatars/${file}`),
]);
const model = (file: string) => models.get(`avatars/${file}`) as GLTF;
/**
 * Keyed by the look objects themselves: a lookup has to bring the very object from
 * `STYLIZED_LOOKS`, not an equal one.
 */
const rigs = new Map(looks.map((look) => [look, analyseAvatarRig(model(look.file), look.height)]));

function figureOf(given: Partial<Appearance>): CharacterArt {
  const appearance = normaliseAppearance(given);
  const { family } = appearance;
  if (family === 'classic') return buildClassicCharacter(models, appearance);
  if (family === 'studio')
    return buildStudioCharacter(model('studio-male'), model('studio-female'), appearance);
  const rig = rigs.get(STYLIZED_LOOKS[family][appearance.look] as (typeof looks)[number]);
  if (!rig) throw new Error(`No look ${appearance.look}`);
  return createRigCharacter(rig, undefined, moveStylesOf(appearance, false));
}

const FRAME = 1 / 60;
/** This near to the floor a point of a shoe touches it. */
const TOUCH = 0.004;

/** The lowest points of both shoes, which are all that can touch the floor. */
function solesOf({ object }: CharacterArt): [mesh: SkinnedMesh, point: number][] {
  const soles: [SkinnedMesh, number][] = [];
  for (const mesh of object.getObjectsByProperty('isSkinnedMesh', true) as SkinnedMesh[]) {
    const { skinIndex, skinWeight, position } = mesh.geometry.attributes;
    if (!skinIndex || !skinWeight || !position) continue;
    // In the order of this skeleton's bones, because `skinIndex` counts them that way. Left and
    // right both match.
    const feet = mesh.skeleton.bones.map(({ name }) => /Foot/.test(name));
    for (let point = 0; point < position.count; point++) {
      const share = [0, 1, 2, 3].reduce(
        (sum, k) => sum + (feet[skinIndex.getComponent(point, k)] ? skinWeight.getComponent(point, k) : 0),
        0,
      );
      // Points that follow the shin by a tenth or more are left out, since they move with it while
      // the shoe stands still.
      if (share > 0.9) soles.push([mesh, point]);
    }
  }
  return soles;
}

/** People come to a stop softly in rooms: how much of their speed is left after each frame, and for how long they walk. */
const COASTING = { left: 0.77, frames: 19 };

/** Stands, then walks. How far shoes slide in one step, and how high the lower one is over the floor, both at worst. */
function walk(figure: CharacterArt, speed: number, from = 50, until = 100, coasting = 0) {
  const { object } = figure;
  const soles = solesOf(figure);
  const slid = new Map<number, { x: number; z: number }>();
  let [slide, lowest, deepest] = [0, 0, 0];
  const at = new Vector3();
  // Whoever stops is watched for 40 more frames, 0.67 s, which is longer than the 0.4 s in which
  // `createGait` brings both feet home.
  const frames = until < 100 ? until + coasting + 40 : 100;
  for (let frame = 0; frame < frames; frame++) {
    const walks = frame >= 10 && frame < until + coasting;
    // At 3 m/s a frame covers 0.05 m. From `until` on, each coasting frame has 0.77 of the one
    // before: 0.0385 m in the first, about 0.0003 m in the nineteenth.
    const walked = walks ? speed * FRAME * COASTING.left ** Math.max(0, frame - until + 1) : 0;
    // The root moves by just the way that `animate` is told. If the two differed, steps would not
    // match the floor, and feet would slide.
    object.position.z += walked;
    figure.animate(walks ? 'walk' : 'idle', FRAME, walked);
    if (frame < from) continue;
    // Points are skinned with the world matrices of the bones, which are out of date after a new
    // pose until this runs.
    object.updateMatrixWorld(true);
    let low = Number.POSITIVE_INFINITY;
    for (const [index, [mesh, point]] of soles.entries()) {
      mesh.localToWorld(mesh.getVertexPosition(point, at));
      low = Math.min(low, at.y);
      // A point in the air forgets its place; otherwise the whole way to its next landing would
      // count as sliding.
      if (at.y > TOUCH) slid.delete(index);
      else {
        // The place of first contact is kept, not that of the last frame, so slow creeping adds
        // up: 1 mm a frame makes 20 mm after 20 frames.
        const from = slid.get(index) ?? { x: at.x, z: at.z };
        slid.set(index, from);
        slide = Math.max(slide, Math.hypot(at.x - from.x, at.z - from.z));
      }
    }
    // Hovering raises `lowest`, sinking in lowers `deepest`. Without any sole points `low` stays
    // infinite, and the check of `lowest` fails.
    lowest = Math.max(lowest, low);
    deepest = Math.min(deepest, low);
  }
  return { slide, lowest, deepest };
}

const walkers: [string, Partial<Appearance>][] = [
  ...WALK_GAITS.map(({ name }, walkStyle): [string, Partial<Appearance>] => [name, { walkStyle }]),
  ['feminine', { body: 'feminine' }],
  ['studio', { family: 'studio' }],
  ['tall studio', { family: 'studio', body: 'feminine', height: 195, bottom: 2, shoes: 2 }],
  ...STYLIZED_LOOKS.cute.map(({ file }, look): [string, Partial<Appearance>] => [
    file,
    { family: 'cute', look },
  ]),
  ...STYLIZED_LOOKS.anime.map(({ file }, look): [string, Partial<Appearance>] => [
    file,
    { family: 'anime', look },
  ]),
];

test.each(walkers)('%s: feet stay where they land, at any speed', (_name, look) => {
  for (const speed of [0.8, 3]) {
    const { slide, lowest, deepest } = walk(figureOf(look), speed);
    expect(slide).toBeLessThan(0.02);
    expect(lowest).toBeLessThan(0.01);
    expect(deepest).toBeGreaterThan(-0.01);
  }
});

const families: [string, Partial<Appearance>][] = [
  ['classic', {}],
  ['studio', { family: 'studio' }],
  ['cute', { family: 'cute' }],
  ['anime', { family: 'anime' }],
];

test.each(families)('%s: sets out from where it stands', (_family, look) => {
  const figure = figureOf(look);
  // Figures are built first, and then put into their place.
  figure.object.position.set(5, 0, 7);
  // Measured from frame 0, so that ten frames of standing and the very first step count too.
  const { slide, lowest, deepest } = walk(figure, 3, 0);
  expect(slide).toBeLessThan(0.03);
  expect(lowest).toBeLessThan(0.02);
  expect(deepest).toBeGreaterThan(-0.01);
});

test.each(families)('%s: stops without sliding, wherever in a step', (_family, look) => {
  const stops = [1, 3].flatMap((speed) => [60, 66, 72, 78].map((until) => [speed, until, 0] as const));
  // Coasting delays the halt by 19 frames: with 61, the first idle frame is 80.
  const softStops = [61, 63, 65, 67, 69, 71, 73, 75, 77].map((until) => [3, until, COASTING.frames] as const);
  for (const [speed, until, coasting] of [...stops, ...softStops]) {
    // Five frames at full speed are measured before the stop, so that a foot on the floor already
    // has its place noted.
    const { slide, lowest, deepest } = walk(figureOf(look), speed, until - 5, until, coasting);
    expect(slide).toBeLessThan(0.03);
    expect(lowest).toBeLessThan(0.02);
    expect(deepest).toBeGreaterThan(-0.01);
  }
});
