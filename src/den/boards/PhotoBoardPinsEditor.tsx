/*
 * Lets the owner add, caption, crop, reorder and remove the photos of one board item. It keeps no
 * copy of the pins: each edit builds a new list from `item.pins` and hands it to `onChange`, and
 * the rows change once the parent passes the item back. Chosen files take another way, through
 * `onUpload`, and show up when they arrive as pins. The state held here is which row has its crop
 * editor open and whether a picture failed in it.
 */
import { ArrowLeft, ArrowRight, Crop, Upload, X } from 'lucide-react';
import { type ChangeEvent, useState } from 'react';
import { DEFAULT_COVER_CROP } from '@/core/den/croppedImage';
import { MAX_CAPTION, MAX_PINS } from '@/core/den/validateDen';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { IconButton } from '@/core/ui/IconButton';
import type { DenItem, PhotoPin } from '@/core/wire/den';
import styles from './boards.module.css';
import { DenImageCropEditor } from './DenImageCropEditor';
import { moveEntry } from './moveEntry';
import { PinnedPhotoThumb } from './PinnedPhotoThumb';
import { photoKey } from './photoKey';
import { useReordering } from './useReordering';

const PICTURES = '.jpg,.jpeg,.png,.webp,image/jpeg,image/png,image/webp';

interface PhotoBoardPinsEditorProps {
  item: DenItem;
  uploading: boolean;
  onUpload: (files: File[]) => void;
  onChange: (pins: PhotoPin[]) => void;
}

/** Fills and orders a photo board while its owner furnishes. */
export function PhotoBoardPinsEditor({ item, uploading, onUpload, onChange }: PhotoBoardPinsEditorProps) {
  // An item without pins is treated as an empty board, so the code below can count and map without
  // checks.
  const pins = item.pins ?? [];
  // This is an index, not a key, so whatever changes the order must also update or clear it. Null
  // means closed; 0 is the first photo, which is why it is compared with `===` and not tested for
  // truth.
  const [cropped, setCropped] = useState<number | null>(null);
  // Set by the crop editor. The thumbnails keep track of their own failed pictures and do not
  // touch this.
  const [broken, setBroken] = useState(false);
  // A board that already holds more than the limit counts as full too.
  const isFull = pins.length >= MAX_PINS;

  // Merges the change into a copy of one pin, so a new caption keeps the crop and a new crop keeps
  // the caption. The other pins stay the same objects.
  const edit = (index: number, change: Partial<PhotoPin>) =>
    onChange(pins.map((pin, n) => (n === index ? { ...pin, ...change } : pin)));
  // Called with neighbours, for which moving one entry is the same as swapping two: `swap(1, 0)`
  // turns A, B, C into B, A, C. If the crop editor was open at 1 it goes to 0, and if it was open
  // at 0 it goes to 1.
  function swap(index: number, other: number) {
    onChange(moveEntry(pins, index, other));
    // An open crop editor stays with its photo.
    if (cropped === index) setCropped(other);
    else if (cropped === other) setCropped(index);
  }
  const keys = pins.map((_, index) => photoKey(pins, index));
  const dragging = useReordering(keys, (from, to) => {
    // A drag can cross several places and shift all photos between them: moving 0 to 3 puts the
    // former 1, 2 and 3 one place earlier. The stored index would then belong to another photo, so
    // the crop editor closes.
    setCropped(null);
    onChange(moveEntry(pins, from, to));
  });
  function choose({ target }: ChangeEvent<HTMLInputElement>) {
    // The files are copied into an array first, because clearing the input also empties its live
    // file list.
    const files = [...(target.files ?? [])];
    // Without this, choosing the same file again would cause no change event.
    target.value = '';
    // A selection can come back empty, and then there is nothing to upload.
    if (files.length) onUpload(files);
  }

  return (
    <section className={styles.pins}>
      <h3>Pinned photos</h3>
      <p className={styles.hint}>
        {pins.length} / {MAX_PINS} photos. Drag a photo to reorder, or use the arrows. Only this board shows
        them. Photos pinned from Memories go to the first board with room, then the next.
      </p>
      <label className={cx('btn', styles.add)} aria-disabled={uploading || isFull}>
        <Upload aria-hidden />
        {uploading ? 'Uploading…' : isFull ? 'Board is full' : 'Add photos'}
        <input
          type="file"
          className="sr"
          multiple
          accept={PICTURES}
          disabled={uploading || isFull}
          onChange={choose}
        />
      </label>
      {broken && <ErrorNote>A photo could not load. Remove it and upload it again.</ErrorNote>}
      {pins.length === 0 && (
        <p className={styles.hint}>No photos yet. Add photos to pin them to this board.</p>
      )}
      <ul>
        {pins.map((pin, index) => {
          // Counts from 1 for the labels people hear; the callbacks keep using `index`, which
          // counts from 0.
          const n = index + 1;
          // The whole row accepts a drop, but dragging starts at the thumbnail alone. This leaves
          // the mouse free to select text in the caption and to work in the crop editor.
          const { handle, place } = dragging(index);
          return (
            <li key={keys[index]} {...place}>
              <div className={styles.row}>
                <span className={styles.handle} {...handle}>
                  <PinnedPhotoThumb pin={pin} size={64} />
                </span>
                <span className="input">
                  <input
                    aria-label={`Caption for photo ${n}`}
                    placeholder="Caption (optional)"
                    maxLength={MAX_CAPTION}
                    autoComplete="off"
                    value={pin.caption ?? ''}
                    onChange={({ target }) => edit(index, { caption: target.value || null })}
                  />
                </span>
                <span className={styles.tools}>
                  <IconButton
                    size="s"
                    icon={<ArrowLeft />}
                    label={`Move photo ${n} earlier`}
                    disabled={index === 0}
                    onClick={() => swap(index, index - 1)}
                  />
                  <IconButton
                    size="s"
                    icon={<ArrowRight />}
                    label={`Move photo ${n} later`}
                    disabled={index === pins.length - 1}
                    onClick={() => swap(index, index + 1)}
                  />
                  <IconButton
                    size="s"
                    icon={<Crop />}
                    label="Crop"
                    pressed={cropped === index}
                    onClick={() => setCropped(cropped === index ? null : index)}
                  />
                  <IconButton
                    size="s"
                    icon={<X />}
                    label={`Remove photo ${n}`}
                    // The same picture may hang on the board twice.
                    data-once
                    onClick={() => {
                      // The next photo moves up into this index, and an open crop editor would
                      // jump to it.
                      setCropped(null);
                      // Removes by place, not by URL, so a second copy of the same picture stays
                      // on the board.
                      onChange(pins.filter((_, other) => other !== index));
                    }}
                  />
                </span>
              </div>
              {cropped === index && (
                <DenImageCropEditor
                  url={pin.imageUrl}
                  crop={pin.imageCrop}
                  onChange={(imageCrop) => edit(index, { imageCrop })}
                  onError={() => setBroken(true)}
                  width={228}
                  height={228}
                  defaultCrop={DEFAULT_COVER_CROP}
                  label={`Photo ${n} crop preview`}
                />
              )}
            </li>
          );
        })}
      </ul>
      <footer className={styles.hint}>
        JPEG, PNG or WebP, up to 100 MB each. Save the room to keep changes.
      </footer>
    </section>
  );
}
