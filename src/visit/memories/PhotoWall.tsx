/*
 * Shows the room's photos as a wall of polaroids and opens one of them enlarged. It compares the
 * photos with the pins in the Den's layout, to tell each polaroid whether it hangs on a board. Who
 * may edit or remove a photo is decided here too, from its author and the right to moderate.
 */
import { useState } from 'react';
import { ImageLightbox } from '@/chat/lazyPieces';
import { hasOwnPhotoBoard } from '@/core/den/denParts';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { settleMoved } from '@/core/ui/settleMoved';
import type { DenLayout } from '@/core/wire/den';
import type { RoomPhoto } from '@/core/wire/rooms';
import styles from './MemoriesPanel.module.css';
import { nameOfPhoto, Polaroid } from './Polaroid';
import type { MemoryActions } from './useMemories';

interface PhotoWallProps {
  /** Undefined until they are loaded. */
  photos: RoomPhoto[] | undefined;
  den: DenLayout | undefined;
  roomId: string;
  userId: string | undefined;
  canModerate: boolean;
  actions: MemoryActions;
}

/** Tells which photos hang nowhere: their board was full, or is gone. */
function findFallen(den: DenLayout | undefined): (photo: RoomPhoto) => boolean {
  // Without a layout, or with a board of the Den's own, no photo counts as fallen.
  if (!den || hasOwnPhotoBoard(den)) return () => false;
  // Items without pins add nothing. With photos a and b and a single pin for a, only b is fallen.
  const pinned = new Set(den.items.flatMap(({ pins }) => pins ?? []).map(({ imageUrl }) => imageUrl));
  return ({ imageUrl }) => !pinned.has(imageUrl);
}

export function PhotoWall({ photos, den, userId, canModerate, ...shared }: PhotoWallProps) {
  // Keeps the id and not the photo, so that the enlarged view follows the present list: it shows a
  // changed caption, and goes when the photo does.
  const [enlargedId, setEnlargedId] = useState<string | null>(null);
  const enlarged = photos?.find(({ id }) => id === enlargedId);
  const isFallen = findFallen(den);
  return (
    <section>
      <h3>
        Photos on your boards <span>{photos?.length}</span>
      </h3>
      <p className={styles.hint}>New photos go to the first photo board with room, then the next one.</p>
      {photos?.length === 0 && (
        <p className={styles.empty}>
          <b aria-hidden>🖼️</b> No photos yet. Frame a cosy moment and pin it to the wall.
        </p>
      )}
      <div ref={settleMoved} className={styles.wall}>
        {photos?.map((photo) => (
          <Polaroid
            key={photo.id}
            photo={photo}
            isOwn={photo.authorId === userId}
            canRemove={canModerate || photo.authorId === userId}
            isFallen={isFallen(photo)}
            onEnlarge={setEnlargedId}
            {...shared}
          />
        ))}
      </div>
      {enlarged?.imageUrl && (
        <ImageLightbox
          url={mediaUrl(enlarged.imageUrl)}
          name={nameOfPhoto(enlarged)}
          onClose={() => setEnlargedId(null)}
        />
      )}
    </section>
  );
}
