/*
 * Reads model files from disk and parses them side by side into a map keyed by file name; one
 * failure rejects the whole load.
 */
import { readFileSync } from 'node:fs';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { createModelLoader } from '@/core/three/createModelLoader';

/** The app's own models, for tests without a browser. */
export async function loadTestModels(files: string[]): Promise<Map<string, GLTF>> {
  const loader = createModelLoader();
  // Copying into a new Uint8Array matters: a Node Buffer may share a larger pool.
  const load = (file: string) =>
    loader.parseAsync(new Uint8Array(readFileSync(`public/lounge/characters/${file}.glb`)).buffer, '');
  return new Map(await Promise.all(files.map(async (file) => [file, await load(file)] as const)));
}
