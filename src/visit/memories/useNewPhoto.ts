import { useState } from 'react';
import { boardPicture, PictureProblem } from './boardPicture';

/** A picture that is to be pinned, from the room or from the device. */
export function useNewPhoto(snapshot: () => Promise<Blob | null>, onError: (text: string) => void) {
  const [shot, setShot] = useState<Blob | null>(null);
  const [caption, setCaption] = useState('');

  function show(picture: Blob | null) {
    setShot(picture);
    setCaption('');
  }
  async function take() {
    onError('');
    const picture = await snapshot().catch(() => null);
    if (picture) show(picture);
    else onError('Could not take a photo here.');
  }
  async function choose(file: File) {
    onError('');
    try {
      show(await boardPicture(file));
    } catch (error) {
      onError(error instanceof PictureProblem ? error.message : 'Could not read that image.');
    }
  }
  return { shot, caption, setCaption, take, choose, drop: () => show(null) };
}

export type NewPhoto = ReturnType<typeof useNewPhoto>;
