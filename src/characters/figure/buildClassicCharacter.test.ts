// @vitest-environment node
import { type Mesh, type MeshStandardMaterial, type Object3D, type SkinnedMesh, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { BASE_MODELS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import { buildClassicCharacter } from './buildClassicCharacter';
import { loadTestModels } from './testModels';

/**
 * Loaded once and shared by all tests below. `build` takes a partial look and lets
 * `normaliseAppearance` fill in the rest.
 */
const models = await loadTestModels(Object.values(BASE_MODELS).flatMap((row) => row.map(({ file }) => file)));
const build = (look: Partial<Appearance> = {}) => buildClassicCharacter(models, normaliseAppearance(look));

const meshesOf = (object: Object3D) => object.getObjectsByProperty('isMesh', true) as Mesh[];
const trianglesOf = (object: Object3D) =>
  meshesOf(object).reduce((sum, { geometry }) => sum + (geometry.index?.count ?? 0) / 3, 0);
/**
 * An unknown name gives NaN, which fails the comparisons below instead of passing as a height of
 * zero.
 */
const heightOf = (object: Object3D, name: string) =>
  object.getObjectByName(name)?.getWorldPosition(new Vector3()).y ?? Number.NaN;

/** Colours of all points, as the graphics card gets them. */
const coloursOf = (object: Object3D) =>
  new Set(
    meshesOf(object).flatMap(({ geometry, material }) => {
      // The material's colour multiplies the colour of each point, so both go into the result.
      // Three decimals make equal colours equal strings.
      const { color } = material as MeshStandardMaterial;
      const points = geometry.getAttribute('color');
      return Array.from({ length: points.count }, (_, i) =>
        [points.getX(i) * color.r, points.getY(i) * color.g, points.getZ(i) * color.b]
          .map((part) => part.toFixed(3))
          .join(),
      );
    }),
  );

test('mixed parts are light enough for a crowded room', () => {
  for (const body of ['masculine', 'feminine'] as const)
    for (let mix = 0; mix < 81; mix += 5) {
      // Reads `mix` as four digits in base 3, lowest first: 50 gives head 2, top 1, bottom 2 and
      // shoes 1. Steps of 5 share no factor with 3, so 17 mixes for each body still vary all four
      // parts.
      const [head, top, bottom, shoes] = [1, 3, 9, 27].map((place) => Math.floor(mix / place) % 3);
      const { object, dispose } = build({ body, head, top, bottom, shoes });
      expect(meshesOf(object).length).toBeLessThanOrEqual(3);
      expect(trianglesOf(object), `${body} ${head}${top}${bottom}${shoes}`).toBeLessThanOrEqual(15_000);
      dispose();
    }
});

test('chosen colours reach the parts they are for', () => {
  // Each colour fills a single channel, so a string in the result tells which choice it came from.
  const pure = { skinColor: '#ff0000', hairColor: '#00ff00', topColor: '#0000ff' };
  const { object } = build({ ...pure, head: 2 });
  const colours = coloursOf(object);
  expect(colours).toContain('1.000,0.000,0.000');
  expect(colours).toContain('0.000,0.000,1.000');
  // The mohawk's darker strands.
  expect(colours).toContain('0.000,0.820,0.000');
});

test.each(['masculine', 'feminine'] as const)('a %s figure sits down and gets up again', (body) => {
  const figure = build({ body });
  const standing = heightOf(figure.object, 'UpperLegL');
  // No time passes in this frame, so the seated pose has to be there at once, without a
  // transition.
  figure.animate('sit', 0);
  figure.object.updateMatrixWorld(true);
  expect(heightOf(figure.object, 'UpperLegL')).toBeCloseTo(0.09, 2);
  // Zero digits allow half a metre either way, so the knee is checked far more loosely than the
  // hip.
  expect(heightOf(figure.object, 'LowerLegL')).toBeCloseTo(0.09, 0);
  figure.animate('idle', 0);
  expect(heightOf(figure.object, 'UpperLegL')).toBeCloseTo(standing, 2);
});

test('poses that go over a clip leave nothing behind', () => {
  const figure = build({ heldItem: 1, idleStyle: 2 });
  // Local turns of all bones, rounded to four decimals so that rounding noise doesn't count.
  const turns = () =>
    (figure.object.getObjectByProperty('isSkinnedMesh', true) as SkinnedMesh).skeleton.bones.flatMap(
      ({ quaternion }) => quaternion.toArray().map((part) => part.toFixed(4)),
    );
  figure.animate('idle', 0);
  const before = turns();
  // With `dt` at 0 the pose should stand still. A turn multiplied onto the last frame's result
  // would add up over these five frames.
  for (let i = 0; i < 5; i++) figure.animate('idle', 0);
  expect(turns()).toEqual(before);
});

test('a hand stays closed around what it holds', () => {
  const straightness = (look: Partial<Appearance>) => {
    const figure = build(look);
    // Changing modes and back shows that the grip survives both clips and the transitions between
    // them.
    for (const mode of ['idle', 'walk', 'idle'] as const) figure.animate(mode, 0.1);
    figure.object.updateMatrixWorld(true);
    const [wrist, knuckles, middles] = ['WristR', 'FingersR', 'FingertipsR'].map((name) =>
      (figure.object.getObjectByName(name) as Object3D).getWorldPosition(new Vector3()),
    ) as [Vector3, Vector3, Vector3];
    // The dot product of two unit directions is 1 for straight fingers and below 0.5 once they
    // bend by more than 60°. This line must come first, because the next one overwrites
    // `knuckles`.
    middles.sub(knuckles).normalize();
    return middles.dot(knuckles.sub(wrist).normalize());
  };
  expect(straightness({})).toBeGreaterThan(0.95);
  expect(straightness({ heldItem: 7 })).toBeLessThan(0.5);
});

test('only emotes are played', () => {
  const figure = build();
  expect(figure.emote('moonwalk')).toBe(false);
  expect(figure.emote('jump')).toBe(true);
  // Taken before a frame has shown the jump, so this is the standing height. The four frames then
  // lead 0.4 s into it.
  const hips = heightOf(figure.object, 'Hips');
  for (let i = 0; i < 4; i++) figure.animate('idle', 0.1);
  expect(heightOf(figure.object, 'Hips')).toBeGreaterThan(hips + 0.3);
});
