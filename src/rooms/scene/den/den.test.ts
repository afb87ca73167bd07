import { Group, type Object3D } from 'three';
import { expect, test, vi } from 'vitest';
import { makeItem } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';
import type { SceneState } from '../sceneState';
import { createDen } from './den';
import type { DenMaker } from './denMaker';

/** Stands for everything that is only told something. */
const listener = () => new Proxy({}, { get: (_, name) => (name === 'then' ? undefined : () => undefined) });

test('things are used by clicks and keys, but not while the owner decorates', async () => {
  const booth = new Group();
  // Its own targets are real; other names fall through to the listener. That one has no then, or
  // awaiting the room would never end.
  const room = Object.assign(Object.create(listener()), { targets: [booth] as Object3D[] });
  const layout = { items: [makeItem('photoBooth', 0, 0)] } as DenLayout;
  const shown = { layout, photos: [] };
  const state = {
    ...{ theme: 'Den', self: { x: 0, z: 1 }, keys: new Set(), canvas: document.createElement('canvas') },
    ...{ session: { doors: null, doorsVersion: 0 }, options: { den: shown, onDenAction: vi.fn() } },
  } as unknown as SceneState;
  const den = createDen(state, { mouse: listener(), tv: listener(), onFurnished() {} } as never);
  await den.open({ load: () => undefined, build: () => room } as unknown as DenMaker);

  const offered = () => [den.targets.length, den.usable()?.label];
  expect(offered()).toEqual([1, '📸 Take a photo']);
  // The same object as before, so nothing is built again and only the draft flag changes.
  await den.setDen(shown, true);
  expect(offered()).toEqual([0, undefined]);
  await den.setDen(shown, false);
  expect(offered()).toEqual([1, '📸 Take a photo']);
});
