/*
 * Shows the pins of a board as tilted figures in a side panel, opens one in a viewer and lets it
 * be moved by dragging or with arrows. Both ways of moving end in `move`, which passes two indices
 * to `onMove` through `useAction`, so `busy` and `error` cover them alike. The panel never
 * reorders the pins itself: a new order appears when the parent passes new `pins`. What is open or
 * dragged is remembered by photo key and turned back into an index on each render.
 */
import { ArrowLeft, ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PhotoPin } from '@/core/wire/den';
import { PhotoViewer } from '@/visit/PhotoViewer';
import { SidePanel } from '@/visit/SidePanel';
import styles from './boards.module.css';
import { PinnedPhotoThumb } from './PinnedPhotoThumb';
import { photoKey } from './photoKey';
import { useReordering } from './useReordering';

const PHOTO_PIXELS = 228;
/**
 * Chosen by place, not by photo: index 4 wraps round to the first tilt again, and a photo that
 * moves takes the tilt of its new place.
 */
const TILTS = [-1.6, 1.2, -0.6, 1.8];

interface PhotoBoardPanelProps {
  pins: readonly PhotoPin[];
  owner: boolean;
  onClose: () => void;
  /** Only the owner's. It is done when the promise is, and `pins` then show it. */
  onMove?: (from: number, to: number) => Promise<void>;
}

/**
 * The index counts from 0 and the name from 1, so a photo without a caption at index 2 is called
 * "Photo 3".
 */
const nameOf = ({ caption }: PhotoPin, index: number): string => caption || `Photo ${index + 1}`;

/** The photos of one board in the room, large enough to look at. */
export function PhotoBoardPanel({ pins, owner, onClose, onMove }: PhotoBoardPanelProps) {
  // Holds a key, since an index would point to another photo once an earlier one is taken away.
  const [openKey, setOpen] = useState('');
  const { busy, error, run } = useAction();

  function move(from: number, to: number) {
    // With three pins, moving index 2 to 3 or index 0 to -1 stops here, before an action starts.
    if (!onMove || from === to || to < 0 || to >= pins.length) return;
    void run(() => onMove(from, to), 'Could not reorder the photos.');
  }
  // Two pins of the same picture get keys ending in 0 and 1, so React and the lookups below can
  // tell them apart.
  const keys = pins.map((_, index) => photoKey(pins, index));
  // Without a callback the hook gives back no drag props, so nothing can be dragged while a move
  // is being saved or when there is a single photo.
  const dragging = useReordering(keys, onMove && !busy && pins.length > 1 ? move : undefined);
  // Gives -1 when no pin has that key, for instance after the open photo was removed. `pins[-1]`
  // is then undefined and the viewer is not rendered.
  const open = keys.indexOf(openKey);
  const opened = pins[open];

  return (
    <SidePanel
      label="Photo board"
      closeLabel="Close photo board"
      onClose={onClose}
      header={
        <>
          <h2>Photo board</h2>
          <p>
            {pins.length} pinned photo{pins.length === 1 ? '' : 's'}
          </p>
        </>
      }
    >
      <div ref={settleMoved} className={styles.cork}>
        {pins.length === 0 ? (
          <p className={styles.empty}>
            <b aria-hidden>📌</b>
            {owner
              ? 'No photos on this board yet. Open Decorate, select the board and add photos.'
              : 'No photos on this board yet.'}
          </p>
        ) : (
          pins.map((pin, index) => (
            <figure
              key={keys[index]}
              className={styles.polaroid}
              style={{ rotate: `${TILTS[index % TILTS.length]}deg` }}
              {...dragging(index).handle}
              {...dragging(index).place}
            >
              <button
                type="button"
                aria-label={`View photo: ${nameOf(pin, index)}`}
                onClick={() => setOpen(keys[index] ?? '')}
              >
                <PinnedPhotoThumb pin={pin} size={PHOTO_PIXELS} />
              </button>
              <figcaption>{pin.caption}</figcaption>
              {onMove && (
                <div className={styles.order}>
                  <IconButton
                    size="s"
                    icon={<ArrowLeft />}
                    label={`Move photo ${index + 1} earlier`}
                    disabled={busy || index === 0}
                    onClick={() => move(index, index - 1)}
                  />
                  <span>{index + 1}</span>
                  <IconButton
                    size="s"
                    icon={<ArrowRight />}
                    label={`Move photo ${index + 1} later`}
                    disabled={busy || index === pins.length - 1}
                    onClick={() => move(index, index + 1)}
                  />
                </div>
              )}
            </figure>
          ))
        )}
      </div>
      {error && <ErrorNote className={styles.foot}>{error}</ErrorNote>}
      {onMove && pins.length > 1 && (
        <p className={`${styles.hint} ${styles.foot}`}>
          Drag photos or use the arrows to change their order on the board.
        </p>
      )}
      {opened && (
        <PhotoViewer
          key={openKey}
          url={mediaUrl(opened.imageUrl)}
          name={nameOf(opened, open)}
          onClose={() => setOpen('')}
        />
      )}
    </SidePanel>
  );
}
