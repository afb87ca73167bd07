import type { Camera, Object3D, Scene, WebGLRenderer } from 'three';
import { wait } from '@/core/state/wait';

/** Long enough for the few shaders of a figure. */
const COMPILE_MS = 80;

/**
 * Has the shaders of an object made before it is drawn for the first time: drawing would hold up the page until they
 * are ready. `scene` gives the lights.
 */
export async function prepareShaders(
  renderer: WebGLRenderer,
  object: Object3D,
  camera: Camera,
  scene: Scene,
): Promise<void> {
  if (renderer.extensions.has('KHR_parallel_shader_compile')) {
    await renderer.compileAsync(object, camera, scene);
    return;
  }
  // Nothing tells when they are ready, but they are made meanwhile.
  const before = renderer.info.programs?.length;
  renderer.compile(object, camera, scene);
  if (renderer.info.programs?.length !== before) await wait(COMPILE_MS);
}
