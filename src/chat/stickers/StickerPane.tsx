/*
 * Shows the stickers of a server to pick from, lets the user create new ones and offers deletion
 * of their own. The list, the upload state and the refusals come from useStickers, while the pane
 * itself holds just the file being cropped. A chosen GIF goes straight to add; another image first
 * passes through the crop dialog, and its result goes to add instead.
 */
import { useState } from 'react';
import { CROP_PRESETS } from '@/core/crop/cropPresets';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Sticker } from '@/core/wire/servers';
import panes from '../pickers/panes.module.css';
import styles from './StickerPane.module.css';
import { useStickers } from './useStickers';

interface StickerPaneProps {
  serverId: string;
  /**
   * Compared with the creator of each sticker: a tile has a delete button just where the two are
   * equal.
   */
  currentUserId: string;
  onPick: (sticker: Sticker) => void;
}

export function StickerPane({ serverId, currentUserId, onPick }: StickerPaneProps) {
  const { stickers, uploading, refusal, add, remove } = useStickers(serverId);
  // The image waiting to be cropped. Null keeps the dialog unmounted, so both cancelling and
  // confirming set it back.
  const [cropped, setCropped] = useState<File | null>(null);
  // Zero also while the list is loading or has failed, which is why the markup checks the state as
  // well before it says that there are no stickers.
  const count = stickers.state === 'ready' ? stickers.value.length : 0;

  const chooser = useFileChooser('image/*', (file) => {
    // Cropping would still an animation.
    if (file.type === 'image/gif') void add(file);
    else setCropped(file);
  });

  // A refusal is shown above the grid and leaves it usable, whereas a failed load has no list to
  // show and offers a retry.
  return (
    <div className={styles.pane}>
      <header className="row">
        <span className="grow">
          {stickers.state === 'ready' && `${count} sticker${count === 1 ? '' : 's'}`}
        </span>
        <Button size="s" disabled={uploading} onClick={chooser.open}>
          {uploading ? 'Uploading…' : '+ Create'}
        </Button>
        {chooser.input}
      </header>
      {refusal && <ErrorNote>{refusal}</ErrorNote>}
      {stickers.state === 'failed' && <ErrorNote onRetry={stickers.reload}>{stickers.error}</ErrorNote>}
      {stickers.state === 'ready' && count === 0 && (
        <p className={panes.note}>No stickers yet. Create one from any image.</p>
      )}
      {stickers.state === 'ready' && count > 0 && (
        <div className={panes.scroll}>
          <div ref={settleMoved} className={styles.grid}>
            {stickers.value.map((sticker) => (
              <span key={sticker.id} className={styles.tile}>
                <button type="button" title={sticker.name} onClick={() => onPick(sticker)}>
                  <img src={mediaUrl(sticker.url)} alt={sticker.name} loading="lazy" decoding="async" />
                </button>
                {sticker.createdById === currentUserId && (
                  <button
                    type="button"
                    className={styles.delete}
                    title="Delete"
                    aria-label={`Delete ${sticker.name}`}
                    onClick={() => remove(sticker.id)}
                  >
                    ✕
                  </button>
                )}
              </span>
            ))}
          </div>
        </div>
      )}
      {cropped && (
        <ImageCropDialog
          {...CROP_PRESETS.sticker}
          file={cropped}
          onCancel={() => setCropped(null)}
          onConfirm={(square) => {
            // The dialog closes before the upload starts. From then on the disabled "Uploading…"
            // button shows the progress.
            setCropped(null);
            void add(square);
          }}
        />
      )}
    </div>
  );
}
