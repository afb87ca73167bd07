/*
 * Draws one photo with its caption, its author and the buttons that the person may use, and lets
 * its owner rewrite the caption in place. `draft` chooses between the two views: null shows the
 * caption, while a string, even an empty one, shows the form. What is typed is also kept outside
 * the component under the photo's id, so that an unfinished caption opens again with the next
 * mount.
 */
import { Pencil, X } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, useState } from 'react';
import { api } from '@/core/api/api';
import { useKeptText } from '@/core/state/useKeptText';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { RoomPhoto } from '@/core/wire/rooms';
import styles from './Polaroid.module.css';
import type { MemoryActions } from './useMemories';

/**
 * An empty caption falls back to the author, as in "Photo by Ada".
 */
export const nameOfPhoto = ({ text, authorName }: RoomPhoto): string => text || `Photo by ${authorName}`;

interface PolaroidProps {
  photo: RoomPhoto;
  roomId: string;
  isOwn: boolean;
  canRemove: boolean;
  /** It hangs on no board. */
  isFallen: boolean;
  actions: MemoryActions;
  onEnlarge: (id: string) => void;
}

export function Polaroid(props: PolaroidProps) {
  const { photo, roomId, isOwn, canRemove, isFallen, actions, onEnlarge } = props;
  const { id, imageUrl, text, authorName } = photo;
  // An empty kept text counts as none, so the form starts closed. One that is not empty opens it
  // at once, but without autofocus.
  const [kept, keep] = useKeptText(`caption of ${id}`);
  /** The caption while it is being written. */
  const [draft, setDraft] = useState(kept || null);
  // Changes the draft and the kept text together; null closes the form and empties what was kept.
  // If only the draft were reset, the old words would return on the next mount.
  const write = (next: string | null) => {
    setDraft(next);
    keep(next ?? '');
  };

  async function save(event: FormEvent) {
    event.preventDefault();
    // An empty draft passes, so a caption can be removed by saving nothing.
    if (draft === null || actions.isBusy) return;
    // `draft` stays what it was on submitting, however long the request takes, and serves as the
    // measure for the two comparisons below.
    const isSaved = await actions.run(
      () => api.updateDenPhoto(roomId, id, draft.trim()),
      'Your caption was not saved',
    );
    // What was typed meanwhile stays.
    if (!isSaved) return;
    // The function form sees the present text. If "Tea" was sent and the field now says "Tea and
    // cake", the form stays open with the longer text.
    setDraft((now) => (now === draft ? null : now));
    // Follows the same rule as the draft, so that the two do not part.
    keep((now) => (now === draft ? '' : now));
  }
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape') return;
    // Keeps the press from handlers further out, so that Escape gives up the caption and nothing
    // around it.
    event.stopPropagation();
    write(null);
  }

  return (
    <figure className={styles.polaroid}>
      <button type="button" aria-label={`View photo: ${nameOfPhoto(photo)}`} onClick={() => onEnlarge(id)}>
        <img src={mediaUrl(imageUrl)} alt="" loading="lazy" decoding="async" />
      </button>
      <figcaption>
        {draft === null ? (
          text || (isOwn && <i>Add a caption</i>)
        ) : (
          <form className={`den-caption-edit ${styles.edit}`} onSubmit={save} onKeyDown={onKeyDown}>
            <input
              // biome-ignore lint/a11y/noAutofocus: the pencil was pressed to write here, unless it was begun before
              autoFocus={!kept}
              maxLength={80}
              aria-label="Caption"
              autoComplete="off"
              value={draft}
              onChange={(event) => write(event.target.value)}
            />
            <span>
              <button type="submit" disabled={actions.isBusy}>
                Save
              </button>
              <button type="button" onClick={() => write(null)}>
                Cancel
              </button>
            </span>
          </form>
        )}
        <small>{authorName}</small>
        {isFallen && canRemove && (
          <button
            type="button"
            className={styles.again}
            aria-label={`Pin again: ${nameOfPhoto(photo)}`}
            disabled={actions.isBusy}
            onClick={() => actions.run(() => api.pinDenPhoto(roomId, id), 'The photo was not pinned')}
          >
            Pin again
          </button>
        )}
      </figcaption>
      <span className={styles.actions}>
        {isOwn && (
          <IconButton
            icon={<Pencil />}
            label={`Edit caption of photo by ${authorName}`}
            disabled={actions.isBusy}
            onClick={() => setDraft(text)}
          />
        )}
        {canRemove && (
          <IconButton
            icon={<X />}
            label="Remove photo"
            disabled={actions.isBusy}
            onClick={() => actions.run(() => api.deleteDenPhoto(roomId, id), 'The photo was not removed')}
          />
        )}
      </span>
    </figure>
  );
}
