import type { Camera, Object3D, Scene, WebGLRenderer } from 'three';
import { wait } from '@/core/state/wait';

const LOOK_EVERY_MS = 10;

/** Waits until the graphics have done all they were told so far. Without them, there is nothing to wait for. */
async function whenCaughtUp(renderer: WebGLRenderer): Promise<void> {
  const graphics = renderer.getContext() as WebGL2RenderingContext;
  const mark = graphics.fenceSync(graphics.SYNC_GPU_COMMANDS_COMPLETE, 0);
  if (!mark) return;
  graphics.flush();
  do await wait(LOOK_EVERY_MS);
  while (graphics.clientWaitSync(mark, 0, 0) === graphics.TIMEOUT_EXPIRED);
  graphics.deleteSync(mark);
}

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
  // Nothing tells when they are ready, but the graphics do all in turn.
  const before = renderer.info.programs?.length;
  renderer.compile(object, camera, scene);
  if (renderer.info.programs?.length !== before) await whenCaughtUp(renderer);
}
