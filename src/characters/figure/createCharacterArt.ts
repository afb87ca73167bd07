import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import { BASE_MODELS, STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { createModelLoader } from '@/core/three/createModelLoader';
import type { Appearance } from '@/core/wire/characters';
import { createPetFollower } from '../pets/createPetFollower';
import { createPetKit } from '../pets/createPetKit';
import { createAccessoryKit } from './accessories/accessoryKit';
import { buildClassicCharacter } from './buildClassicCharacter';
import { buildStudioCharacter } from './buildStudioCharacter';
import type { CharacterArt, CharacterArtKit } from './characterArt';
import { createAvatarLoader } from './createAvatarLoader';
import { disposeModel } from './disposeModel';
import { dressCharacter } from './dressCharacter';
import { createEffectsKit } from './effects/effectsKit';
import { moveStylesOf } from './figureClock';

const MODELS = './lounge/characters/';
const STUDIO_BASES = ['avatars/studio-male', 'avatars/studio-female'];
const PRELOADED = [
  ...BASE_MODELS.masculine.map(({ file }) => file),
  ...BASE_MODELS.feminine.map(({ file }) => file),
  ...STUDIO_BASES,
];

/** Whoever reads the room's tablet has both hands and eyes on it. */
const READING = {
  heldItem: 1,
  heldColor: '#566b92',
  idleStyle: 0,
  sitStyle: 0,
} satisfies Partial<Appearance>;

/** Loads what all figures of a view share. */
export async function createCharacterArt(): Promise<CharacterArtKit> {
  const files = createModelLoader();
  const loads = await Promise.allSettled(PRELOADED.map((file) => files.loadAsync(`${MODELS}${file}.glb`)));
  const models = new Map<string, GLTF>();
  for (const [index, load] of loads.entries())
    if (load.status === 'fulfilled') models.set(PRELOADED[index] as string, load.value);

  const avatars = createAvatarLoader(`${MODELS}avatars/`, files);
  const accessories = createAccessoryKit();
  const effects = createEffectsKit(createPetFollower);
  const pets = createPetKit();
  const dispose = () => {
    for (const kit of [avatars, accessories, effects, pets]) kit.dispose();
    for (const { scene } of models.values()) disposeModel(scene);
    models.clear();
  };

  const failed = loads.find((load) => load.status === 'rejected');
  if (failed) {
    dispose();
    throw failed.reason;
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
    const { family } = appearance;
    if (family === 'studio') return buildStudio(appearance, tablet);
    const look =
      family === 'cute' || family === 'anime' ? STYLIZED_LOOKS[family][appearance.look] : undefined;
    if (!look) return buildClassic(appearance, tablet);
    return avatars.create(
      look,
      () => buildClassic(normaliseAppearance({ ...appearance, family: 'classic' }), tablet),
      dressCharacter(accessories, appearance, tablet),
      moveStylesOf(appearance, tablet),
    );
  }

  return {
    create(given, options = {}) {
      const tablet = options.tablet === true;
      const appearance = { ...normaliseAppearance(given), ...(tablet && READING) };
      const figure = build(appearance, tablet);
      const pet = pets.build(appearance.pet, appearance.petColor);
      return effects.wrap(figure, appearance, pet, options.petStageRadius);
    },
    pet: (kind, colour) => pets.build(kind, colour),
    dispose,
  };
}
