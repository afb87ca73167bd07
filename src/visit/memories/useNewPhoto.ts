import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { guardWork } from '@/core/ui/unsavedWork';
import { useVisitStore } from '../visitStore';
import { boardPicture, PictureProblem } from './boardPicture';

interface Unpinned {
  shot: Blob;
  caption: string;
}

/** By room, what could not be pinned. Its panel may be closed by then, and nobody can take the same photo again. */
const unpinned = new Map<string, Unpinned>();
guardWork(() => unpinned.size > 0);
/** By room, its panel if that is open without a photo: whoever has left and come back sees there what failed late. */
const emptyPanels = new Map<string, (photo: Unpinned) => void>();

/** A picture that is to be pinned, from the room or from the device. */
export function useNewPhoto(
  roomId: string,
  snapshot: () => Promise<Blob | null>,
  onError: (text: string) => void,
) {
  const [shot, setShot] = useState<Blob | null>(() => unpinned.get(roomId)?.shot ?? null);
  const [caption, setCaption] = useState(() => unpinned.get(roomId)?.caption ?? '');
  useEffect(() => (shot ? guardWork(() => true) : undefined), [shot]);
  const [isPinning, setPinning] = useState(false);
  useEffect(() => {
    if (shot) return;
    emptyPanels.set(roomId, (photo) => {
      setShot(photo.shot);
      setCaption(photo.caption);
    });
    return () => void emptyPanels.delete(roomId);
  }, [roomId, shot]);
  function keep() {
    if (!shot) return;
    unpinned.set(roomId, { shot, caption });
    emptyPanels.get(roomId)?.({ shot, caption });
  }
  // On its way to the wall, it would be pinned twice by whoever comes back. Should that fail, it is kept then.
  const keepUnsent = () => isPinning || keep();
  const latest = useRef(keepUnsent);
  latest.current = keepUnsent;
  useLayoutEffect(
    () => () => {
      const { isOpen, makeWay } = useVisitStore.getState().memories;
      // Whoever closes the panel drops the photo. Whoever leaves the room, or has to, finds it there again.
      if (isOpen || makeWay) latest.current();
    },
    [],
  );

  function show(picture: Blob | null) {
    unpinned.delete(roomId);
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
  return {
    shot,
    caption,
    setCaption,
    take,
    choose,
    drop: () => show(null),
    keep,
    isPinning,
    setPinning(isOnItsWay: boolean) {
      if (isOnItsWay) unpinned.delete(roomId);
      setPinning(isOnItsWay);
    },
  };
}

export type NewPhoto = ReturnType<typeof useNewPhoto>;
