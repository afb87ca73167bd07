import {
  type Bone,
  type BufferGeometry,
  Matrix4,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
} from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { BASE_MODELS } from '@/core/characters/figureOptions';
import type { Appearance } from '@/core/wire/characters';
import { armatureOf, PARTS, type Part, readClassicPart } from './classicPart';
import { tintsOf } from './classicTints';
import { geometryOf, joinShapes } from './partShape';

/** Loaded models by the names of their files. */
export type Models = ReadonlyMap<string, GLTF>;

interface ClassicBody {
  scene: Object3D;
  bones: Map<string, Bone>;
  /** Of the highest point, standing. */
  height: number;
  dispose(): void;
}

const PICKED = { Head: 'head', Body: 'top', Legs: 'bottom', Feet: 'shoes' } as const satisfies Record<
  Part,
  keyof Appearance
>;

/** The models whose parts a figure wears, and first the one that all of its body's figures take bones and clips from. */
export function classicFiles(appearance: Appearance): string[] {
  const options = BASE_MODELS[appearance.body];
  const worn = PARTS.map((part) => appearance[PICKED[part]]);
  return [0, ...worn].map((index) => (options[index] ?? options[0])?.file ?? '');
}

function modelsFor(models: Models, appearance: Appearance) {
  const [base = '', ...worn] = classicFiles(appearance);
  const at = (file: string) => {
    const model = models.get(file);
    if (!model) throw new Error(`Missing character model: ${file}`);
    return { file, model };
  };
  return {
    base: at(base).model,
    worn: PARTS.map((part, place) => ({ part, ...at(worn[place] ?? '') })),
  };
}

/**
 * Puts a figure together from the parts of several models. They come in up to twenty meshes, which become three: all
 * that can't blink or be hidden is one.
 */
export function assembleClassicBody(models: Models, appearance: Appearance): ClassicBody {
  const { base, worn } = modelsFor(models, appearance);
  const scene = clone(base.scene);
  const armature = armatureOf(scene);
  const skeleton = firstMesh(scene).skeleton;
  for (const child of [...armature.children]) if (!(child as Bone).isBone) child.removeFromParent();

  const parts = worn.map(({ part, file, model }) => {
    const { body, headgear, eyes } = readClassicPart(model, part, skeleton.bones);
    return {
      body,
      headgear,
      eyes,
      tints: {
        body: tintsOf(body, part, file, appearance),
        headgear: tintsOf(headgear, part, file, appearance),
      },
    };
  });
  const owned: { dispose(): void }[] = [skeleton];
  const own = <Thing extends { dispose(): void }>(thing: Thing) => {
    owned.push(thing);
    return thing;
  };
  const paint = own(new MeshStandardMaterial({ vertexColors: true, roughness: 0.86, metalness: 0 }));

  const add = (name: string, geometry: BufferGeometry, material: MeshStandardMaterial) => {
    const mesh = new SkinnedMesh(geometry, material);
    mesh.name = name;
    mesh.castShadow = true;
    mesh.receiveShadow = true;
    // Poses carry limbs out of the bounds that a mesh has at rest.
    mesh.frustumCulled = false;
    armature.add(mesh);
    mesh.bind(skeleton, new Matrix4());
    return mesh;
  };
  let height = 0;
  for (const layer of ['body', 'headgear'] as const) {
    const shape = joinShapes(parts.map((part) => part[layer]));
    if (!shape.index.length) continue;
    const geometry = own(
      geometryOf(
        shape,
        parts.flatMap(({ tints }) => tints[layer]),
      ),
    );
    geometry.computeBoundingBox();
    height = Math.max(height, geometry.boundingBox?.max.y ?? 0);
    add(layer === 'body' ? 'Body' : 'Headgear', geometry, paint);
  }
  for (const { eyes } of parts) {
    if (!eyes) continue;
    const material = own((eyes.material as MeshStandardMaterial).clone());
    // The clips that blink look for this name.
    add(eyes.name, eyes.geometry, material);
  }
  return {
    scene,
    bones: new Map(skeleton.bones.map((bone) => [bone.name, bone])),
    height,
    dispose: () => {
      for (const thing of owned) thing.dispose();
    },
  };
}

function firstMesh(scene: Object3D): SkinnedMesh {
  const mesh = scene.getObjectsByProperty('isSkinnedMesh', true)[0];
  if (!mesh) throw new Error('Missing character bones.');
  return mesh as SkinnedMesh;
}
