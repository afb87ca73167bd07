/*
 * Builds the figures of one view and owns the models and kits they are made from. An appearance is
 * normalised first, and its family then decides between a studio figure, a ready-made look that
 * loads by itself, and a classic figure. Classic and studio figures are built at once from the map
 * of models, so their files have to be loaded through prepare before create is called. Accessories
 * go into the build as a dressing function, while pet and effects are wrapped around the finished
 * figure.
 */
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { roomFile } from '@/core/roomFile';
import { createModelLoader } from '@/core/three/createModelLoader';
import type { Appearance } from '@/core/wire/characters';
import { createPetFollower } from '../pets/createPetFollower';
import { createPetKit } from '../pets/createPetKit';
import { createAccessoryKit } from './accessories/accessoryKit';
import { buildClassicCharacter } from './buildClassicCharacter';
import { buildStudioCharacter } from './buildStudioCharacter';
import type { CharacterArt, CharacterArtKit } from './characterArt';
import { classicFiles } from './classicBody';
import { createAvatarLoader } from './createAvatarLoader';
import { disposeModel } from './disposeModel';
import { dressCharacter } from './dressCharacter';
import { createEffectsKit } from './effects/effectsKit';
import { moveStylesOf } from './figureClock';

const modelFile = (name: string) => roomFile(`characters/${name}.glb`);
const STUDIO_BASES = ['avatars/studio-male', 'avatars/studio-female'];
const PRELOADED = [
  ...BASE_MODELS.masculine.map(({ file }) => file),
  ...BASE_MODELS.feminine.map(({ file }) => file),
  ...STUDIO_BASES,
];

/**
 * Undefined for the classic and studio families, and for a look number that has no entry; such an
 * appearance goes on to one of the other builders.
 */
const readyMadeLook = ({ family, look }: Appearance) =>
  family === 'cute' || family === 'anime' ? STYLIZED_LOOKS[family][look] : undefined;

/** Whoever reads the room's tablet has both hands and eyes on it. */
const READING = {
  heldItem: 1,
  heldColor: '#566b92',
  idleStyle: 0,
  sitStyle: 0,
} satisfies Partial<Appearance>;

/**
 * Makes the figures of one view. Where people try on everything, all models are there from the start; with `worn`, each
 * comes when `prepare` is told of somebody who wears it.
 */
export async function createCharacterArt(loads: 'all' | 'worn' = 'all'): Promise<CharacterArtKit> {
  const files = createModelLoader();
  const models = new Map<string, GLTF>();
  const loading = new Map<string, Promise<void>>();
  let disposed = false;

  const avatars = createAvatarLoader((name) => modelFile(`avatars/${name}`), files);
  const accessories = createAccessoryKit();
  const effects = createEffectsKit(createPetFollower);
  const pets = createPetKit();
  const dispose = () => {
    disposed = true;
    for (const kit of [avatars, accessories, effects, pets]) kit.dispose();
    for (const { scene } of models.values()) disposeModel(scene);
    models.clear();
  };

  async function load(file: string) {
    // The entry goes away after success and failure alike. After a failure the file is in neither
    // map, so the next prepare asks for it again.
    const model = await files.loadAsync(modelFile(file)).finally(() => loading.delete(file));
    // A model that arrives after dispose would miss the loop that frees the map, so it is freed on
    // arrival.
    if (disposed) disposeModel(model.scene);
    else models.set(file, model);
  }
  // Null means that everything is there and the caller needn't wait. Otherwise the promise covers
  // just the missing files: of three wanted files with one loaded, two are waited for. It rejects
  // if one of them fails.
  function prepare(wanted: readonly string[]): Promise<void> | null {
    const missing = [...new Set(wanted)].filter((file) => !models.has(file));
    if (!missing.length) return null;
    // A file that is on its way already is not fetched twice; both callers wait for the same
    // promise.
    for (const file of missing) if (!loading.has(file)) loading.set(file, load(file));
    return Promise.all(missing.map((file) => loading.get(file))).then(() => {});
  }

  if (loads === 'all') {
    try {
      await prepare(PRELOADED);
    } catch (error) {
      // The caller gets no kit when preloading fails, so nobody else could free what has loaded by
      // then.
      dispose();
      throw error;
    }
  }

  function buildClassic(appearance: Appearance, tablet: boolean): CharacterArt {
    return buildClassicCharacter(models, appearance, dressCharacter(accessories, appearance, tablet), tablet);
  }

  function buildStudio(appearance: Appearance, tablet: boolean): CharacterArt {
    const [male, female] = STUDIO_BASES.map((file) => models.get(file));
    if (!male || !female) throw new Error('Missing character model.');
    const dress = dressCharacter(accessories, appearance, tablet);
    return buildStudioCharacter(male, female, appearance, dress, tablet);
  }

  function build(appearance: Appearance, tablet: boolean): CharacterArt {
    if (appearance.family === 'studio') return buildStudio(appearance, tablet);
    const look = readyMadeLook(appearance);
    if (!look) return buildClassic(appearance, tablet);
    return avatars.create(
      look,
      async () => {
        const classic = normaliseAppearance({ ...appearance, family: 'classic' });
        await prepare(classicFiles(classic));
        return buildClassic(classic, tablet);
      },
      dressCharacter(accessories, appearance, tablet),
      moveStylesOf(appearance, tablet),
    );
  }

  return {
    create(given, options = {}) {
      const tablet = options.tablet === true;
      // The order matters: the reading values come last and override what the person holds and how
      // they stand and sit. Without a tablet, false is spread, which adds nothing.
      const appearance = { ...normaliseAppearance(given), ...(tablet && READING) };
      const figure = build(appearance, tablet);
      const pet = pets.build(appearance.pet, appearance.petColor);
      return effects.wrap(figure, appearance, pet, options.petStageRadius);
    },
    prepare(given) {
      const appearance = normaliseAppearance(given);
      if (appearance.family === 'studio') return prepare(STUDIO_BASES);
      return readyMadeLook(appearance) ? null : prepare(classicFiles(appearance));
    },
    pet: (kind, colour) => pets.build(kind, colour),
    dispose,
  };
}
