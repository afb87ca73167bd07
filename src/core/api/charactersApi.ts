/*
 * Reads and saves through `call`; the appearance is itself the whole body, without a wrapper.
 */
import type { Appearance } from '@/core/wire/characters';
import { call } from './request';

/** The signed-in person’s character. */
export const charactersApi = {
  character: () => call('character', {}),
  saveCharacter: (appearance: Appearance) => call('saveCharacter', {}, { body: appearance }),
};
