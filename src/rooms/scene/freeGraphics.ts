import { type Mesh, type Object3D, Texture } from 'three';

/**
 * Frees what the graphics card holds of everything under an object. Things that other scenes share lose nothing by
 * it: they are sent again when drawn. Kept, they would hold on to this scene's renderer for good.
 */
export function freeGraphics(root: Object3D): void {
  root.traverse((object) => {
    const { geometry, material } = object as Partial<Mesh>;
    geometry?.dispose();
    for (const look of [material ?? []].flat()) {
      for (const value of Object.values(look)) if (value instanceof Texture) value.dispose();
      look.dispose();
    }
  });
}
