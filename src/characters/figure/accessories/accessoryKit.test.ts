// @vitest-environment node
import { Box3, Group, type Mesh, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { ACCESSORY_FITS } from './accessoryFits';
import { createAccessoryKit } from './accessoryKit';

/** Grown-up bones, in a root that stands turned somewhere in a room. */
function stand() {
  const [root, model, chest, head, hand] = [new Group(), new Group(), new Group(), new Group(), new Group()];
  root.position.set(4, 0.5, -2);
  root.rotation.y = 1;
  model.rotation.y = Math.PI;
  model.scale.setScalar(1.1);
  chest.position.y = 1.1;
  head.position.y = 0.3;
  hand.position.set(0.3, -0.3, 0);
  root.add(model);
  model.add(chest);
  chest.add(head, hand);
  return { root, model, chest, head, hand, top: 1.8, heldSize: 0.08 };
}

const look = normaliseAppearance;

describe('accessories', () => {
  it('are measured for every figure to choose from', () => {
    const figures = [...Object.values(BASE_MODELS), ...Object.values(STYLIZED_LOOKS)].flat();
    expect(figures.filter(({ file }) => !ACCESSORY_FITS[file])).toEqual([]);
  });

  it('hang on their bones, upright in the figure’s own frame', () => {
    const anchors = stand();
    const kit = createAccessoryKit();
    const worn = kit.attach(anchors, look({ headItem: 5, faceItem: 1, backItem: 9 }));
    expect(worn.map(({ parent }) => parent)).toEqual([anchors.head, anchors.head, anchors.chest]);
    const [crown, glasses, tail] = worn.map((item) => {
      const middle = new Box3().setFromObject(item).getCenter(new Vector3());
      return anchors.root.worldToLocal(middle);
    }) as [Vector3, Vector3, Vector3];
    expect(crown.y).toBeGreaterThan(1.75);
    expect(glasses.z).toBeGreaterThan(0.05);
    expect(tail.z).toBeLessThan(-0.1);
  });

  it('share shapes, and materials of one colour', () => {
    const kit = createAccessoryKit();
    const [red, blue, alsoRed] = ['#ff0000', '#0000ff', '#ff0000'].map((headColor) => {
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
});
