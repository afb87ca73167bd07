/*
 * Turns lists of pet pieces into merged geometries and supplies the materials and contact shadow
 * that go with them. Shapes are cached by key and materials by their look, so pets that look alike
 * share both, and a texture is painted only when first needed. All of it goes through one asset
 * store, whose dispose is passed on to the kit; a single pet must not dispose what it got here.
 */
import {
  type BufferGeometry,
  CircleGeometry,
  ConeGeometry,
  CylinderGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  RepeatWrapping,
  SphereGeometry,
  type Texture,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { createAssets } from '@/core/three/assets';
import { mixHex } from '@/core/three/colour';
import { radialFade } from '@/core/three/paint';
import { mergePieces } from '../figure/pieces';
import { drawFurTexture } from './drawFurTexture';
import type { PetPaint, PetPiece, PetShape } from './petDesigns';

/**
 * Each solid has radius 1, and cones and cylinders height 1, so a piece's size reads directly as
 * radii, or as radius, height and radius. Changing a solid here rescales the designs that use it.
 */
const PET_SHAPES: Record<PetShape, () => BufferGeometry> = {
  sphere: () => new SphereGeometry(1, 24, 16),
  largeSphere: () => new SphereGeometry(1, 48, 32),
  smallSphere: () => new SphereGeometry(1, 14, 10),
  cone: () => new ConeGeometry(1, 1, 16),
  cyl: () => new CylinderGeometry(1, 1, 1, 10),
  hemi: closedDome,
};

const PET_PAINTS: Record<Exclude<PetPaint, 'main' | 'light'>, string> = {
  pink: '#ff9fb5',
  dark: '#2a2230',
  white: '#ffffff',
  gold: '#ffb84a',
  whisker: '#f5efe6',
};

const CREAM = '#fffaf2';
const SHADOW_SIZE = 0.42;
const ABOVE_FLOOR = 0.003;

export type PetAssets = ReturnType<typeof createPetAssets>;

/** Shapes, materials and the shadow that all pets of one kit share. */
export function createPetAssets() {
  const assets = createAssets();
  const materials = new Map<string, MeshStandardMaterial>();
  let furTexture: Texture | undefined;
  let shadowMaterial: MeshBasicMaterial | undefined;

  const fur = () => {
    if (!furTexture) {
      furTexture = assets.srgbTexture(128, 128, drawFurTexture);
      // The hairs repeat three times each way, which needs wrapping; without it the edge pixels
      // would be smeared over the rest.
      furTexture.wrapS = furTexture.wrapT = RepeatWrapping;
      furTexture.repeat.set(3, 3);
    }
    return furTexture;
  };

  return {
    // The key alone finds a finished geometry, so it must differ for different pieces, and also
    // from the shape names and 'shadow', which use the same cache.
    geometry: (key: string, pieces: () => PetPiece[]) =>
      assets.cachedGeometry(key, () =>
        mergePieces(pieces(), (shape) => assets.cachedGeometry(shape, PET_SHAPES[shape])),
      ),

    material(paint: PetPaint, colour: string, slime: boolean) {
      const tone = toneOf(paint, colour);
      // Built from the final tone, not the chosen colour: pink noses match for pets of any colour,
      // and '#F3C08A' and '#f3c08a' give one main coat.
      const key = `${paint} ${tone} ${slime}`;
      let material = materials.get(key);
      if (!material) {
        const coat = paint === 'main' || paint === 'light';
        const glossy = paint === 'dark' || paint === 'white' ? 0.3 : 0.85;
        // Only the slime's main paint is see-through; its eyes and highlights stay solid.
        const clear = slime && paint === 'main';
        material = assets.track(
          new MeshStandardMaterial({
            color: tone,
            map: coat && !slime ? fur() : null,
            roughness: slime ? 0.25 : glossy,
            transparent: clear,
            opacity: clear ? 0.88 : 1,
          }),
        );
        materials.set(key, material);
      }
      return material;
    },

    /** The soft dark spot under a pet. */
    contactShadow() {
      shadowMaterial ??= assets.track(
        new MeshBasicMaterial({
          map: assets.srgbTexture(64, 64, (context) => {
            context.fillStyle = radialFade(
              context,
              [32, 32],
              [0, 32],
              [
                [0, 'rgba(0,0,0,.45)'],
                [1, 'rgba(0,0,0,0)'],
              ],
            );
            context.fillRect(0, 0, 64, 64);
          }),
          transparent: true,
          depthWrite: false,
          polygonOffset: true,
          polygonOffsetFactor: -1,
          polygonOffsetUnits: -1,
        }),
      );
      // Laid flat and raised in the geometry itself, so the mesh's matrix is free to carry just
      // the pet's place. The small gap keeps the shadow from flickering against the floor.
      const plane = assets.cachedGeometry('shadow', () =>
        new PlaneGeometry(SHADOW_SIZE, SHADOW_SIZE).rotateX(-Math.PI / 2).translate(0, ABOVE_FLOOR, 0),
      );
      const shadow = new Mesh(plane, shadowMaterial);
      shadow.name = 'pet-contact-shadow';
      return shadow;
    },

    dispose: assets.dispose,
  };
}

function toneOf(paint: PetPaint, colour: string): string {
  if (paint === 'main') return colour.toLowerCase();
  // The mix leans towards cream, so the light paint still follows the colour people choose.
  if (paint === 'light') return mixHex(colour, CREAM, 0.6);
  return PET_PAINTS[paint];
}

/** Half a sphere with a floor: it shows when the pet rolls over. */
function closedDome(): BufferGeometry {
  const dome = new SphereGeometry(1, 24, 12, 0, Math.PI * 2, 0, Math.PI / 2);
  // A circle faces +z; this quarter turn makes it face down, so it is visible from below.
  const floor = new CircleGeometry(1, 24).rotateX(Math.PI / 2);
  const closed = mergeGeometries([dome, floor]);
  // The merged geometry has its own buffers, so both parts can go.
  dome.dispose();
  floor.dispose();
  return closed;
}
