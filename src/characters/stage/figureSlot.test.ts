// @vitest-environment node
import { Bone, BufferGeometry, Group, MeshBasicMaterial, Scene, SkinnedMesh } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import type { CharacterArt, CharacterArtKit } from '../figure/characterArt';
import { createFigureSlot } from './figureSlot';

beforeEach(() => {
  // The tests move the clock on themselves, so waiting for a model takes no real time.
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
});

/** Cute figures come only when `arrive` is called; others are there at once. */
function prepare() {
  const scene = new Scene();
  const made: { name: string; arrive: () => void; disposed: boolean }[] = [];
  const kit = {
    create(look: Appearance) {
      // Thrown before anything is recorded, so `made` holds only figures that were really put
      // together.
      if (look.family === 'studio') throw new Error('A part is missing.');
      const object = new Group();
      object.name = `${look.family} ${look.look}`;
      const arrive = () =>
        void object.add(new SkinnedMesh(new BufferGeometry(), new MeshBasicMaterial()), new Bone());
      if (look.family !== 'cute') arrive();
      const record = { name: object.name, arrive, disposed: false };
      made.push(record);
      return {
        object,
        animate() {},
        emote: () => true,
        dispose() {
          record.disposed = true;
        },
      } satisfies CharacterArt;
    },
  } as unknown as CharacterArtKit;
  // Getting ready takes no time here, which leaves the missing model as the only thing that holds
  // a figure up.
  const slot = createFigureSlot({ scene, kit, prepare: async () => {}, onChange() {} });
  const show = (look: Partial<Appearance>) => slot.show(normaliseAppearance(look), 0.75);
  return { scene, made, slot, show, standing: () => scene.children.map(({ name }) => name) };
}

test('the figure stays until the next has its model, and only the last one asked for comes', async () => {
  const { made, show, slot, standing } = prepare();
  await show({ family: 'classic' });
  // Neither is awaited yet: the second call has to overtake the first while both still lack their
  // model.
  const [slow, wanted] = [show({ family: 'cute', look: 1 }), show({ family: 'cute', look: 2 })];
  await vi.advanceTimersByTimeAsync(500);
  expect(standing()).toEqual(['classic 0']);
  // The model of the first cute figure arrives as well, to show that it no longer gets onto the
  // stage.
  for (const { arrive } of made) arrive();
  await vi.advanceTimersByTimeAsync(500);
  expect([await slow, await wanted]).toEqual([false, true]);
  expect(standing()).toEqual(['cute 2']);
  // In the order they were made: the classic one was replaced, the first cute one was given up,
  // and the second stands there.
  expect(made.map(({ disposed }) => disposed)).toEqual([true, true, false]);
  slot.dispose();
  expect(standing()).toEqual([]);
  expect(made.every(({ disposed }) => disposed)).toBe(true);
});

test('who cannot be put together comes as a classic figure', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { show, standing } = prepare();
  await show({ family: 'studio' });
  // The second attempt changes only the family and keeps the number of the look, here 0.
  expect(standing()).toEqual(['classic 0']);
});
