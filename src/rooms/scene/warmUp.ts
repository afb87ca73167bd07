import { type Camera, type Mesh, type Scene, Texture, type WebGLRenderer } from 'three';
import { createPauses } from '@/rooms/three/createPauses';

interface Compiled {
  /** One for each way in which the material was drawn. */
  programs?: Map<string, { getUniforms(): unknown }>;
}

/**
 * Hands the graphics card all that a scene will need, a little at a time. Otherwise the first picture would do it in one
 * go, and the page would stand still until every shader is ready and every texture is sent.
 */
export async function warmUp(renderer: WebGLRenderer, scene: Scene, camera: Camera): Promise<void> {
  const rest = createPauses();
  const nextTask = createPauses(0);
  await nextTask();
  await renderer.compileAsync(scene, camera);

  const materials = new Set<object>();
  scene.traverse((object) => {
    for (const material of [(object as Mesh).material ?? []].flat()) materials.add(material);
  });
  for (const material of materials) {
    for (const program of (renderer.properties.get(material) as Compiled).programs?.values() ?? []) {
      program.getUniforms();
      await rest();
    }
    for (const value of Object.values(material)) {
      if (!(value instanceof Texture) || !value.image || value.isRenderTargetTexture) continue;
      renderer.initTexture(value);
      await rest();
    }
  }
}
