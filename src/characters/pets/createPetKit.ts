/*
 * Builds pets that can be placed at once while their model files load. Until its file arrives such
 * a pet is only a shadow; then the animated model joins it or, after a failure, a body of simple
 * solids. Kinds without a model file get the simple body straight away. Pets of one kind share a
 * single load, and whoever needs the final body waits for ready.
 */
import { Group } from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { roomFile } from '@/core/roomFile';
import { createModelLoader } from '@/core/three/createModelLoader';
import type { PetBody } from '../figure/characterArt';
import { disposeModel } from '../figure/disposeModel';
import type { PetKit } from '../figure/subKits';
import { animateModelPet } from './modelPet';
import { createPetAssets } from './petAssets';
import { PROCEDURAL_PETS } from './petDesigns';
import { type PetModel, preparePetModel } from './petModel';
import { PET_MODELS, type PetModelInfo } from './petModels';
import type { PetMotion } from './petMotion';
import { animateProceduralPet } from './proceduralPet';

/** Makes pets for one character kit. Each model file is loaded once. */
export function createPetKit(
  load = (url: string): Promise<GLTF> => createModelLoader().loadAsync(url),
): PetKit {
  const assets = createPetAssets();
  const models = new Map<number, Promise<PetModel>>();
  const loaded: Group[] = [];
  let gone = false;

  const modelOf = (kind: number, { file }: PetModelInfo) => {
    let model = models.get(kind);
    if (!model) {
      model = load(roomFile(`pets/${file}.glb`)).then((gltf) => {
        // Noted before the model is prepared, so the kit can free the scene even if preparing it
        // throws.
        loaded.push(gltf.scene);
        return preparePetModel(gltf, kind);
      });
      models.set(kind, model);
      // A line may have been lost meanwhile: the next one to be drawn asks again.
      model.catch(() => models.delete(kind));
    }
    return model;
  };

  return {
    build(kind, colour) {
      if (!Object.hasOwn(PROCEDURAL_PETS, kind)) return null;
      const object = new Group();
      object.name = 'character-pet';
      const shadow = assets.contactShadow();
      object.add(shadow);

      const info = PET_MODELS[kind];
      let motion: PetMotion | null = info ? null : animateProceduralPet(kind, colour, assets, object);
      let realistic = false;
      let disposed = false;

      // Failures in loading, preparing and animating all end in the simple body, so the pet isn't
      // left as a bare shadow.
      const arrive = async (expected: PetModelInfo) => {
        try {
          const model = await modelOf(kind, expected);
          // The pet or the whole kit may have been disposed during the wait, and nothing may then
          // be added to the emptied group.
          if (disposed || gone) return;
          motion = animateModelPet(model, colour, object);
          realistic = true;
        } catch (error) {
          if (disposed || gone) return;
          console.error(`Failed to load pet model: ${expected.file}`, error);
          motion = animateProceduralPet(kind, colour, assets, object);
        }
      };

      return {
        object,
        shadow,
        ready: info && arrive(info),
        get realistic() {
          return realistic;
        },
        // Does nothing until a motion exists, so callers needn't wait for ready before updating.
        update: (...moment) => motion?.update(...moment),
        dispose() {
          // Frees what belongs to this pet alone; the shared model and assets stay until the kit
          // goes.
          disposed = true;
          motion?.dispose();
          object.clear();
        },
      } satisfies PetBody;
    },
    dispose() {
      gone = true;
      for (const scene of loaded) disposeModel(scene);
      assets.dispose();
    },
  };
}
