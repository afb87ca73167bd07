// @vitest-environment node
import { Box3, Group, type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { describe, expect, it } from 'vitest';
import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { analyseAvatarRig } from '../avatarRig';
import { buildStudioCharacter } from '../buildStudioCharacter';
import { createRigCharacter } from '../createRigCharacter';
import { moveStylesOf } from '../figureClock';
import { loadTestModels } from '../testModels';
import { ACCESSORY_FITS } from './accessoryFits';
import { createAccessoryKit } from './accessoryKit';

/** Grown-up bones, in a root that stands turned somewhere in a room. */
function stand() {
  // Model, chest, head and hand form a chain, so the scale of 1.1 acts on all heights: in the
  // root's frame the chest is at 1.1 × 1.1 = 1.21 and the head at 1.4 × 1.1 = 1.54, which leaves
  // 0.26 up to `top`.
  const [root, model, chest, head, hand] = [new Group(), new Group(), new Group(), new Group(), new Group()];
  root.position.set(4, 0.5, -2);
  root.rotation.y = 1;
  // The model faces the other way inside a root that is itself turned and moved. With plain
  // transforms, an accessory placed in the wrong frame would still pass.
  model.rotation.y = Math.PI;
  model.scale.setScalar(1.1);
  chest.position.y = 1.1;
  head.position.y = 0.3;
  hand.position.set(0.3, -0.3, 0);
  root.add(model);
  model.add(chest);
  chest.add(head, hand);
  return { root, model, chest, head, hand, top: 1.8, heldSize: 0.08, seatedDrop: 0.7 };
}

const look = normaliseAppearance;

/** The share of an item's upper half, seen from above, that nothing of the figure covers. */
function outside(figure: Object3D, item: Object3D, { min, max }: Box3): number {
  // Rays are tested against world matrices, which nothing has refreshed for a figure that is not
  // being rendered.
  figure.updateMatrixWorld(true);
  const from = new Raycaster();
  let [hits, free] = [0, 0];
  // A grid of 10 by 4 rays, cast straight down from a height of 9 over the item's box.
  for (let x = 0.05; x < 1; x += 0.1)
    for (let z = 0.05; z < 1; z += 0.3) {
      const at = new Vector3(min.x + x * (max.x - min.x), 9, min.z + z * (max.z - min.z));
      from.set(at, new Vector3(0, -1, 0));
      const [worn] = from.intersectObject(item, true);
      // Rays that miss the item count for neither number, so the empty corners of its box don't
      // lower the share. Were it missed by all, 0 / 0 gives NaN, which fails the comparison in the
      // test.
      if (!worn) continue;
      hits++;
      const [body] = from.intersectObject(figure, true);
      if (!body || worn.distance < body.distance) free++;
    }
  return free / hits;
}

describe('accessories', () => {
  it('are measured for every figure to choose from', () => {
    const figures = [...Object.values(BASE_MODELS), ...Object.values(STYLIZED_LOOKS)].flat();
    // Compares the figures without a fit to an empty list, so that a failure shows which ones they
    // are.
    expect(figures.filter(({ file }) => !ACCESSORY_FITS[file])).toEqual([]);
  });

  it('hang on their bones, upright in the figure’s own frame', () => {
    const anchors = stand();
    const kit = createAccessoryKit();
    const worn = kit.attach(anchors, look({ headItem: 5, faceItem: 1, backItem: 9 }));
    // The order is that in which `attach` hangs things: head, face, back.
    expect(worn.map(({ parent }) => parent)).toEqual([anchors.head, anchors.head, anchors.chest]);
    const [crown, glasses, tail] = worn.map((item) => {
      const middle = new Box3().setFromObject(item).getCenter(new Vector3());
      // Back in the root's frame +z is ahead, whatever way the root and model are turned, so the
      // glasses must come out positive and the tail negative.
      return anchors.root.worldToLocal(middle);
    }) as [Vector3, Vector3, Vector3];
    expect(crown.y).toBeGreaterThan(1.75);
    expect(glasses.z).toBeGreaterThan(0.05);
    expect(tail.z).toBeLessThan(-0.1);
  });

  it('share shapes, and materials of one colour', () => {
    const kit = createAccessoryKit();
    const [red, blue, alsoRed] = ['#ff0000', '#0000ff', '#ff0000'].map((headColor) => {
      // Each hat goes on a figure of its own, so what is shared here is shared between wearers and
      // not just within one.
      const [hat] = kit.attach(stand(), look({ headItem: 1, headColor }));
      return hat?.children[0] as Mesh;
    }) as [Mesh, Mesh, Mesh];
    expect(blue.geometry).toBe(red.geometry);
    expect(blue.material).not.toBe(red.material);
    expect(alsoRed.material).toBe(red.material);
  });

  it('put the tablet into the hand in place of the held item', () => {
    const kit = createAccessoryKit();
    expect(kit.attachHeld(stand(), look({ heldItem: 0 }), false)).toBeNull();
    expect(kit.attachHeld(stand(), look({ heldItem: 1 }), true)?.name).toBe('personal-tablet');
  });

  it('lie under long hair as a bandana, and over short hair', async () => {
    const models = await loadTestModels(['avatars/studio-male', 'avatars/studio-female']);
    const [male, female] = [...models.values()] as [GLTF, GLTF];
    const kit = createAccessoryKit();
    const [short, long, bob] = [0, 1, 2].map((head) => {
      const appearance = look({ family: 'studio', head, faceItem: 6 });
      let width = 0;
      buildStudioCharacter(male, female, appearance, (anchors) => {
        const [bandana] = kit.attach(anchors, appearance);
        // With `true` the box is taken from the corners themselves; a turned bounding box could
        // come out wider than the cloth.
        width = new Box3().setFromObject(bandana as Object3D, true).getSize(new Vector3()).x;
        return () => {};
      });
      return width;
    }) as [number, number, number];
    // Both have to be at least a tenth narrower: if the bandana over short hair is 0.2 wide, the
    // other two must stay below 0.18.
    expect(Math.max(long, bob)).toBeLessThan(0.9 * short);
  });

  it.each(['frog-enjoyer', 'two-tails', 'anna'])('stand out of the hood or hat of %s', async (file) => {
    const family = file === 'anna' ? 'anime' : 'cute';
    // A stylized look is saved as its place in the family's list, so the file name is turned into
    // that number first.
    const place = STYLIZED_LOOKS[family].findIndex((own) => own.file === file);
    const models = await loadTestModels([`avatars/${file}`]);
    const rig = analyseAvatarRig(models.get(`avatars/${file}`) as GLTF, 1.2);
    for (const headItem of [5, 10, 12, 14, 15]) {
      const appearance = look({ family, look: place, headItem });
      let hat: Object3D | undefined;
      const kit = createAccessoryKit();
      const { object } = createRigCharacter(
        rig,
        (anchors) => {
          hat = kit.attach(anchors, appearance)[0];
          return () => {};
        },
        moveStylesOf(appearance, false),
      );
      const boxes = new Box3().setFromObject(hat as Object3D, true);
      // Its place in the world stays.
      const own = new Group();
      // Out of the figure, or rays at the figure would meet the hat as well: the nearest hit would
      // then be no further than the hat, and nothing would count as free.
      own.attach(hat as Object3D);
      const seen = outside(object, hat as Object3D, boxes);
      expect(seen, `${file} with ${headItem}`).toBeGreaterThan(0.5);
    }
  });
});
