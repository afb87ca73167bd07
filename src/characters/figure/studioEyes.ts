/*
 * Merges the meshes that have morph targets into one geometry, with the eye parts recoloured and
 * the other patches left in their own colours. The first position morph of each mesh then becomes
 * one shared blink target, added last.
 */
import { BufferAttribute, type BufferGeometry, Color, type SkinnedMesh } from 'three';
import { geometryOf, shapeOf } from './partShape';
import { classifyPart, type StudioBase, skinnedMeshes } from './studioBase';

/** Iris and lashes as one shape that can blink. */
export function studioEyes({ model, bones }: StudioBase, eyeColor: string): BufferGeometry {
  const meshes = skinnedMeshes(model.scene).filter(blinks);
  const shape = shapeOf(meshes, bones);
  const geometry = geometryOf(
    shape,
    shape.patches.map(({ material, colour }) =>
      classifyPart(material) === 'eyes' ? new Color(eyeColor) : colour,
    ),
  );
  const shut = new Float32Array(shape.position.length);
  let at = 0;
  for (const { geometry: source } of meshes) {
    const moves = source.morphAttributes.position?.[0];
    const points = source.getAttribute('position').count;
    // A mesh without a morph still advances `at`, so its points keep zero offsets and stay put.
    // This relies on the shape holding points in mesh order.
    for (let point = 0; point < points; point++, at += 3)
      if (moves) shut.set([moves.getX(point), moves.getY(point), moves.getZ(point)], at);
  }
  geometry.morphAttributes.position = [new BufferAttribute(shut, 3)];
  geometry.morphTargetsRelative = true;
  return geometry;
}

export const blinks = ({ morphTargetInfluences }: SkinnedMesh) => Boolean(morphTargetInfluences);
