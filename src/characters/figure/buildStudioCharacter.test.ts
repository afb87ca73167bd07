// @vitest-environment node
import { type Mesh, type Object3D, Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { expect, test } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import { buildStudioCharacter } from './buildStudioCharacter';
import { loadTestModels } from './testModels';

/**
 * The models are told apart by position, so the names must stay in this order.
 */
const [male, female] = [
  ...(await loadTestModels(['avatars/studio-male', 'avatars/studio-female'])).values(),
] as [GLTF, GLTF];
/**
 * `look` is spread last, so a test could override the family too.
 */
const build = (look: Partial<Appearance> = {}) =>
  buildStudioCharacter(male, female, normaliseAppearance({ family: 'studio', ...look }));

const meshesOf = (object: Object3D) => object.getObjectsByProperty('isMesh', true) as Mesh[];

test('outfits fit both bodies and are light enough for a crowded room', () => {
  for (const body of ['masculine', 'feminine'] as const)
    for (let mix = 0; mix < 108; mix += 5) {
      // Digits of `mix` in base 3, except the last, which has four values for the four heads: 100
      // gives top 1, bottom 0, shoes 2 and head 3. The bound of 108 is 3 × 3 × 3 × 4.
      const [top, bottom, shoes, head] = [1, 3, 9, 27].map(
        (place) => Math.floor(mix / place) % (place === 27 ? 4 : 3),
      );
      const figure = build({ body, head, top, bottom, shoes });
      const meshes = meshesOf(figure.object);
      expect(meshes.length).toBeLessThanOrEqual(4);
      const triangles = meshes.reduce((sum, { geometry }) => sum + (geometry.index?.count ?? 0) / 3, 0);
      expect(triangles, `${body} ${head}${top}${bottom}${shoes}`).toBeLessThanOrEqual(15_000);
      figure.dispose();
    }
});

/**
 * Largest x of the points as stored, with no bones applied. That suffices here because a build
 * moves the points themselves.
 */
const widthOf = (object: Object3D) =>
  Math.max(
    ...meshesOf(object).map(({ geometry }) => {
      geometry.computeBoundingBox();
      return geometry.boundingBox?.max.x ?? 0;
    }),
  );

test('a broader build widens the body and leaves the shared models alone', () => {
  const [usual, broad] = [build(), build({ build: 30 })];
  // Hands are the widest point, and the file's own figure spreads its arms.
  expect(widthOf(broad.object) / widthOf(usual.object)).toBeCloseTo(1.105, 2);
  // Built after the broad one: had that written into the shared points, this figure would come out
  // wider than the first.
  expect(widthOf(build().object)).toBeCloseTo(widthOf(usual.object), 5);
});

test('a skirt reaches from one leg to the other, and lies on the lap of who sits', () => {
  const figure = build({ bottom: 2 });
  const pitchOf = (name: string) => (figure.object.getObjectByName(name) as Object3D).rotation.x;
  // Walks for 0.4 s, so that the legs are apart when the front and back of the skirt are compared.
  for (let frame = 0; frame < 20; frame++) figure.animate('walk', 0.02);
  expect(pitchOf('ClothFrontL') - pitchOf('ClothBackL')).toBeGreaterThan(0.3);
  figure.animate('sit', 0);
  // 1.3 radians is about 74°, so front and back both lie nearly level.
  expect(pitchOf('ClothFrontL')).toBeGreaterThan(1.3);
  expect(pitchOf('ClothBackL')).toBeGreaterThan(1.3);
});

test('over crossed legs each half of a skirt lies on its own thigh', () => {
  const figure = build({ bottom: 2, sitStyle: 1 });
  figure.animate('sit', 0);
  // Needed because `matrixWorld` is read directly below, while `getWorldPosition` brings matrices
  // up to date itself.
  figure.object.updateMatrixWorld(true);
  for (const [cloth, thigh, knee] of [
    ['ClothFrontL', 'J_Bip_L_UpperLeg', 'J_Bip_L_LowerLeg'],
    ['ClothFrontR', 'J_Bip_R_UpperLeg', 'J_Bip_R_LowerLeg'],
  ] as const) {
    const [half, hip, end] = [cloth, thigh, knee].map(
      (name) => figure.object.getObjectByName(name) as Object3D,
    ) as [Object3D, Object3D, Object3D];
    // Cloth hangs along its bone's -y. A dot product above 0.98 keeps it within about 11° of the
    // line from hip to knee.
    const down = new Vector3(0, -1, 0).transformDirection(half.matrixWorld);
    const way = end.getWorldPosition(new Vector3()).sub(hip.getWorldPosition(new Vector3())).normalize();
    expect(down.dot(way)).toBeGreaterThan(0.98);
  }
});
