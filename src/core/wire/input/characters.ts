import * as v from 'valibot';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '../characters';

/** Nothing of a look is refused: what no figure can wear gives way to what everybody starts with. */
const appearance = v.pipe(
  v.custom<Appearance>(() => true),
  v.transform((given) => normaliseAppearance(given)),
);

export const charactersBodies = { saveCharacter: appearance };
