/*
 * Adds a jacket's details in the shader alone, by darkening or greying the colour wherever a point
 * of the front falls into one of their shapes.
 */
import type { Material } from 'three';
import { afterColour, patchShader } from './patchShader';

/** Draws zip, piping and pockets onto the front of a jacket. `hips` is their height in the jacket's own frame. */
export const drawJacketPattern = (material: Material, hips: number) => {
  // Always has a decimal point, as GLSL floats need: 1 becomes `1.00000`.
  const height = hips.toFixed(5);
  patchShader(material, `anime-jacket:${height}`, (shader) => {
    // Taken before skinning, so the pattern stays on the cloth as the body moves.
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nvarying vec3 vJacketPoint;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nvJacketPoint = position;');
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <common>',
      '#include <common>\nvarying vec3 vJacketPoint;',
    );
    // Pockets slant: 0.112 above `hips` at 0.06 from the middle, 0.128 at 0.14. The zip is mixed
    // in last, over the piping.
    afterColour(
      shader,
      `if (vJacketPoint.z < -0.025) {
        float ax = abs(vJacketPoint.x);
        float zip = 1.0 - smoothstep(0.004, 0.007, ax);
        float piping = 1.0 - smoothstep(0.009, 0.013, ax);
        float pocket = step(0.06, ax) * step(ax, 0.14)
          * (1.0 - smoothstep(0.003, 0.007, abs(vJacketPoint.y - ${height} - 0.10 - 0.2 * ax)));
        diffuseColor.rgb = mix(diffuseColor.rgb, diffuseColor.rgb * 0.35, max(piping, pocket));
        diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.65), zip);
      }`,
    );
  });
};
