/*
 * Dresses one figure: it recolours the model first, then has the accessory kit hang its items and
 * the held one on the anchors. The callback it returns takes those items off again and disposes
 * the recoloured materials.
 */
import type { Material, Mesh, Object3D } from 'three';
import type { Appearance } from '@/core/wire/characters';
import { applyColourGrade } from './applyColourGrade';
import type { DressFigure } from './dressing';
import { cloneWithPatches } from './patchShader';
import type { AccessoryKit } from './subKits';

/** Makes the callback that gives a figure its accessories, held item and colours. */
export const dressCharacter =
  (accessories: AccessoryKit, appearance: Appearance, tablet: boolean): DressFigure =>
  (anchors) => {
    // Before anything is hung on the figure: accessories keep their own colours.
    const graded = gradeColours(anchors.model, appearance);
    const items = accessories.attach(anchors, appearance);
    const held = accessories.attachHeld(anchors, appearance, tablet);
    if (held) items.push(held);
    return () => {
      for (const item of items) item.removeFromParent();
      for (const material of graded) material.dispose();
    };
  };

/**
 * Swaps graded copies in for the model's materials and returns those copies, which the caller has
 * to dispose.
 */
function gradeColours(model: Object3D, appearance: Appearance): Material[] {
  const { hue, sat, bright, rim } = appearance;
  // With all four at zero the meshes keep their own materials, so nothing is there to dispose
  // later.
  if (!hue && !sat && !bright && !rim) return [];
  const copies = new Map<Material, Material>();
  // Meshes that share a material share its copy too.
  const gradedOf = (material: Material) => {
    let copy = copies.get(material);
    if (!copy) {
      copy = cloneWithPatches(material);
      applyColourGrade(copy, appearance);
      copies.set(material, copy);
    }
    return copy;
  };
  model.traverse((object) => {
    const mesh = object as Mesh;
    if (!mesh.isMesh) return;
    mesh.material = Array.isArray(mesh.material) ? mesh.material.map(gradedOf) : gradedOf(mesh.material);
  });
  return [...copies.values()];
}
