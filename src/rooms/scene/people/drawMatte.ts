import { type Material, type Mesh, type MeshStandardMaterial, type Object3D, ShaderChunk } from 'three';
import { patchShader } from '@/characters/figure/patchShader';

/** Below it, a highlight can be seen: eyes, slime, visors. */
const MATTE_ROUGHNESS = 0.6;

const SHADING = `#undef STANDARD
${ShaderChunk.lights_lambert_pars_fragment.replace('varying vec3 vViewPosition;', '')}`;
const MATERIAL = `LambertMaterial material;
material.diffuseColor = diffuseColor.rgb;`;

const done = new WeakSet<Material>();

/**
 * Takes the highlights out of skin and cloth, which have none to speak of, but would work them out for each lamp and
 * point of the picture: a third of what a room full of people costs.
 */
export function drawMatte(figure: Object3D): void {
  figure.traverse((object) => {
    for (const material of [(object as Mesh).material ?? []].flat()) {
      const { isMeshStandardMaterial, roughness, metalness } = material as MeshStandardMaterial;
      if (!isMeshStandardMaterial || roughness < MATTE_ROUGHNESS || metalness || done.has(material)) continue;
      done.add(material);
      patchShader(material, 'matte', (shader) => {
        shader.fragmentShader = shader.fragmentShader
          .replace('#include <lights_physical_pars_fragment>', SHADING)
          .replace('#include <lights_physical_fragment>', MATERIAL);
      });
    }
  });
}
