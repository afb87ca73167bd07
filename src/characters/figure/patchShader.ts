import type { Material, WebGLProgramParametersWithUniforms } from 'three';

type Shader = WebGLProgramParametersWithUniforms;

const patched = (material: Material) => Object.hasOwn(material, 'onBeforeCompile');

/** Changes a material's shader after what earlier patches did. Materials with equal keys share one program. */
export function patchShader(material: Material, key: string, patch: (shader: Shader) => void) {
  const earlier = patched(material) && {
    apply: material.onBeforeCompile,
    key: material.customProgramCacheKey(),
  };
  material.onBeforeCompile = (shader, renderer) => {
    if (earlier) earlier.apply.call(material, shader, renderer);
    patch(shader);
  };
  const whole = earlier ? `${earlier.key}:${key}` : key;
  material.customProgramCacheKey = () => whole;
  material.needsUpdate = true;
}

/** three.js leaves the patches behind when it copies a material. */
export function cloneWithPatches<Kind extends Material>(material: Kind): Kind {
  const copy = material.clone();
  if (patched(material)) {
    copy.onBeforeCompile = material.onBeforeCompile;
    const key = material.customProgramCacheKey();
    copy.customProgramCacheKey = () => key;
  }
  return copy;
}

/** Code that runs once the point's own colour is known, before any light falls on it. */
export const afterColour = (shader: Shader, code: string) => {
  // Each patch goes in front of this chunk, so that they run in the order in which they were made.
  shader.fragmentShader = shader.fragmentShader.replace(
    '#include <alphamap_fragment>',
    `${code}\n#include <alphamap_fragment>`,
  );
};
