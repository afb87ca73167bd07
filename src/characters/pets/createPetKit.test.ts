// @vitest-environment node
import { readFile } from 'node:fs/promises';
import { Box3, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { expect, it, vi } from 'vitest';
import { createModelLoader } from '@/core/three/createModelLoader';
import { createPetKit } from './createPetKit';
import { PET_MODELS } from './petModels';

// There is no canvas here; what is painted on it doesn't matter.
vi.mock('@/core/three/paint', async (original) => ({
  ...(await original<typeof import('@/core/three/paint')>()),
  canvasOf: () => ({}),
}));

const load = async (address: string) => {
  const [url = ''] = address.split('?');
  const { buffer, byteOffset, byteLength } = await readFile(url.replace('./', 'public/'));
  return createModelLoader().parseAsync(buffer.slice(byteOffset, byteOffset + byteLength), '');
};

const materialNamed = (object: Object3D, name: string) => {
  let found: MeshStandardMaterial | undefined;
  object.traverse((child) => {
    const { material } = child as { material?: MeshStandardMaterial };
    if (material?.name === name) found = material;
  });
  return found as MeshStandardMaterial;
};

const KINDS = Object.entries(PET_MODELS).map(([kind, info]) => ({ ...info, kind: Number(kind) }));

it.each(KINDS)('rests the $file on the floor', async ({ kind }) => {
  const pet = createPetKit(load).build(kind, '#f3c08a');
  await pet?.ready;
  expect(pet?.realistic).toBe(true);
  for (const pose of ['sit', 'lie'] as const) {
    for (let frame = 0; frame < 10; frame++) pet?.update(0.05, false, false, 0, pose);
    pet?.object.updateMatrixWorld(true);
    const bounds = new Box3().setFromObject(pet?.object as Object3D, true);
    expect(bounds.min.y).toBeCloseTo(0, 2);
  }
});

it.each([
  { kind: 1, paws: ['Bone010', 'Bone013', 'Bone016', 'Bone019'], running: false },
  { kind: 1, paws: ['Bone010', 'Bone013', 'Bone016', 'Bone019'], running: true },
  { kind: 2, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: false },
  { kind: 2, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: true },
  { kind: 6, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: false },
  { kind: 6, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: true },
  { kind: 3, paws: ['FrontPaw_L', 'FrontPaw_R'], running: false },
  { kind: 5, paws: ['FootL', 'FootR'], running: false },
  { kind: 5, paws: ['FootL', 'FootR'], running: true },
  { kind: 7, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: true },
  { kind: 8, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: false },
  { kind: 8, paws: ['FrontPawL', 'FrontPawR', 'BackPawL', 'BackPawR'], running: true },
])('keeps the paws of pet $kind from sliding (running: $running)', async ({ kind, paws, running }) => {
  const pet = createPetKit(load).build(kind, '#f3c08a');
  await pet?.ready;
  const { walkSpeed, runSpeed } = PET_MODELS[kind] as (typeof PET_MODELS)[number];
  const speed = running ? runSpeed : walkSpeed;
  const step = () => {
    pet?.update(0.01, true, running, speed);
    pet?.object.updateMatrixWorld(true);
    return paws.map((name) => pet?.object.getObjectByName(name)?.getWorldPosition(new Vector3()) as Vector3);
  };
  for (let frame = 0; frame < 100; frame++) step();
  const frames = Array.from({ length: 90 }, step);
  for (const paw of paws.keys()) {
    const path = frames.map((frame) => frame[paw] as Vector3);
    const floor = Math.min(...path.map(({ y }) => y)) + 0.003;
    const slides = path.flatMap((at, i) => {
      const before = path[i - 1];
      return before && at.y < floor && before.y < floor ? [(before.z - at.z) / 0.01] : [];
    });
    const middle = slides.sort((a, b) => a - b)[slides.length >> 1] as number;
    expect(middle / speed).toBeGreaterThan(0.85);
    expect(middle / speed).toBeLessThan(1.15);
  }
});

it('dyes the coat of one pet only, and keeps the natural coat in the default colour', async () => {
  const kit = createPetKit(load);
  const [natural, dyed] = [kit.build(2, '#F3C08A'), kit.build(2, '#3366ff')];
  await Promise.all([natural?.ready, dyed?.ready]);
  expect(materialNamed(dyed?.object as Object3D, 'Main').color.getHexString()).toBe('3366ff');
  expect(materialNamed(natural?.object as Object3D, 'Main').color.getHexString()).not.toBe('3366ff');
  expect(materialNamed(natural?.object as Object3D, 'Paint')).toBe(
    materialNamed(dyed?.object as Object3D, 'Paint'),
  );
});

it('shows a simpler pet when the model is missing, and asks for it again for the next one', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const kit = createPetKit(vi.fn(load).mockRejectedValueOnce(new Error('404')));
  const pet = kit.build(1, '#f3c08a');
  expect(pet?.object.children).toHaveLength(1);
  await pet?.ready;
  expect(error).toHaveBeenCalledWith('Failed to load pet model: cat', expect.any(Error));
  expect(pet?.realistic).toBe(false);
  expect(pet?.object.children).toHaveLength(2);
  const next = kit.build(1, '#f3c08a');
  await next?.ready;
  expect(next?.realistic).toBe(true);
});

it('builds no pet for "none" and unknown numbers, and leaves out what arrives too late', async () => {
  const kit = createPetKit(load);
  expect(kit.build(0, '#f3c08a')).toBeNull();
  expect(kit.build(9, '#f3c08a')).toBeNull();
  const pet = kit.build(2, '#f3c08a');
  pet?.dispose();
  await pet?.ready;
  expect(pet?.object.children).toHaveLength(0);
});
