import type { CharacterArtKit } from '../figure/characterArt';
import { createCharacterArt } from '../figure/createCharacterArt';

/** What people read is about the figure: one missing file doesn't mean that the server is gone. */
export async function loadFigures(): Promise<CharacterArtKit> {
  try {
    return await createCharacterArt();
  } catch (error) {
    throw new Error('The figure could not be loaded.', { cause: error });
  }
}
