/*
 * Tests the effects kit through the art that it wraps around a stub figure. Trails are checked by
 * particle light and place, hiding by the visible children, and a pet's name by the opacity that
 * its sprite sets just before it is drawn. The pet follower is a stub that never moves the pet, so
 * each test decides where the pet stands.
 */
import { Group, type Object3D, PerspectiveCamera, type Points } from 'three';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { CharacterArt, PetBody } from '../characterArt';
import { createEffectsKit } from './effectsKit';

const figure = (): CharacterArt => ({
  object: new Group().add(new Group()),
  animate: vi.fn(),
  emote: () => true,
  dispose: vi.fn(),
});
const pet: PetBody = { object: new Group(), update() {}, dispose() {} };
const kit = createEffectsKit((_owner, { object }) => ({
  object,
  update() {},
  trick() {},
  follow() {},
  rest() {},
  dispose() {},
}));
const wrap = (look: Parameters<typeof normaliseAppearance>[0], own = figure(), body: PetBody | null = null) =>
  kit.wrap(own, normaliseAppearance(look), body);

/**
 * Brightness lies in the fourth value of each particle's colour.
 */
const lights = (cloud: Object3D) => {
  const colours = (cloud as Points).geometry.getAttribute('color');
  return Array.from({ length: colours.count }, (_, n) => colours.getW(n));
};

beforeEach(() => {
  // Canvases draw nothing here.
  const context = new Proxy({}, { get: () => () => ({ addColorStop() {}, width: 0 }), set: () => true });
  // Stands in for a drawing context: each property reads as a function whose result serves both as
  // a gradient and as a text measure, and writes are accepted. The kit above may be created
  // earlier, since it paints masks only when a figure is wrapped.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
});

describe('effects', () => {
  it('leave a figure without any as it is', () => {
    const own = figure();
    expect(wrap({}, own)).toBe(own);
  });

  it('leave a trail only while walking, and where the figure walked', () => {
    const art = wrap({ trail: 1 });
    // The first child is the stub's body, and without an aura the trail comes second.
    const trail = art.object.children[1] as Points;
    art.animate('idle', 0.1);
    expect(Math.max(...lights(trail))).toBe(0);
    art.object.position.x = 5;
    art.animate('walk', 0.1);
    expect(trail.geometry.getAttribute('position').getX(0)).toBeCloseTo(5, 0);
    // A particle left in this step is already 0.1 s old: 1 - 0.1 / 0.9 is about 0.89.
    expect(Math.max(...lights(trail))).toBeGreaterThan(0.8);
    // One second in all, longer than the 0.9 s that a particle lives.
    for (let i = 0; i < 10; i++) art.animate('idle', 0.1);
    expect(Math.max(...lights(trail))).toBe(0);
  });

  it('hide the body but not the pet, even if the body comes late', () => {
    const art = wrap({ aura: 1, petName: 'Momo' }, figure(), pet);
    art.setBodyHidden?.(true);
    const late = new Group();
    art.object.add(late);
    art.animate('idle', 0.1);
    expect(art.object.children.filter(({ visible }) => visible)).toEqual([pet.object, art.petTag]);
    art.setBodyHidden?.(false);
    expect(late.visible).toBe(true);
  });

  it.each([
    ['behind its owner', [0, 1.5, 4], 0],
    ['before its owner', [0, 1.5, -4], 1],
    ['beside its owner', [4, 1.5, -0.5], 1],
    ['seen from above', [0, 6, 1], 1],
    ['seen through its owner’s eyes', [0, 1.6, 0.1], 1],
  ] as const)('show the name of a pet as the pet is: %s', (_where, eye, seen) => {
    const body = { ...pet, object: new Group() };
    body.object.position.set(0, 0, -0.7);
    // The name's place is read from the world matrix, which nothing else updates here.
    body.object.updateMatrixWorld();
    const art = wrap({ petName: 'Momo' }, figure(), body);
    art.animate('idle', 0);
    const camera = new PerspectiveCamera();
    camera.position.fromArray(eye);
    camera.updateMatrixWorld();
    const { petTag } = art;
    // No renderer runs, so the hook is called by hand; it uses the camera alone.
    petTag?.onBeforeRender(null as never, null as never, camera, null as never, null as never, null as never);
    expect(petTag?.material.opacity).toBe(seen);
  });
});
