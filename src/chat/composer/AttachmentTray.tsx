/*
 * Lists the files waiting in a draft, each with a thumbnail, its size and the tools that fit its
 * state. Changes go to `draft` by file id, and the tray shows whatever `files` then holds. Its own
 * state covers just the file being edited and the one being previewed. A file on its way shows its
 * progress and offers a single button, the one that stops it.
 */
import { Eye, EyeOff, Pencil, X, ZoomIn } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import { AttachmentEditor, ImageLightbox } from '../lazyPieces';
import styles from './AttachmentTray.module.css';
import type { Draft } from './draft';
import { formatBytes } from './formatBytes';
import type { PendingAttachment } from './pendingAttachment';

/**
 * `files` has to be the list of this same `draft`, because the ids found in it are what the draft
 * is asked to change or remove.
 */
interface AttachmentTrayProps {
  draft: Draft;
  files: readonly PendingAttachment[];
  /** The last one is being taken out, and with it what has the focus. */
  onLastRemoved: () => void;
}

/** The files that wait to be sent. */
export function AttachmentTray({ draft, files, onLastRemoved }: AttachmentTrayProps) {
  // Kept as an id and looked up at each render, so the editor gets the current entry, with its new
  // address after a rotation. When the file leaves the list the lookup finds nothing, and the
  // editor goes as well.
  const [editedId, setEditedId] = useState<string>();
  // Kept as the entry itself, unlike the edited one: the preview stays with the address and name
  // it was opened with until it is closed.
  const [previewed, setPreviewed] = useState<PendingAttachment>();
  const edited = files.find(({ id }) => id === editedId);

  return (
    <ul ref={settleMoved} className={styles.tray} aria-label="Files to send">
      {files.map((file) => (
        <li key={file.id}>
          <div className={styles.thumb} data-spoiler={file.spoiler}>
            <Thumbnail file={file} />
            {file.spoiler && <span className="tag">SPOILER</span>}
            {file.sending && (
              <progress
                max={100}
                value={Math.round(file.progress * 100)}
                aria-label={`Uploading ${file.name}`}
              />
            )}
            <div className={styles.tools}>
              {file.kind === 'image' && !file.sending && (
                <>
                  <IconButton size="s" label="Preview" icon={<ZoomIn />} onClick={() => setPreviewed(file)} />
                  <IconButton
                    size="s"
                    label={file.spoiler ? 'Show normally' : 'Mark as spoiler'}
                    icon={file.spoiler ? <Eye /> : <EyeOff />}
                    onClick={() => draft.changeFile(file.id, { spoiler: !file.spoiler })}
                  />
                </>
              )}
              {!file.sending && (
                <IconButton size="s" label="Modify" icon={<Pencil />} onClick={() => setEditedId(file.id)} />
              )}
              <IconButton
                size="s"
                label={file.sending ? 'Stop uploading' : 'Remove'}
                icon={<X />}
                // Its message is being posted: it would be out of sight here, and go out all the same.
                disabled={file.sending && !!file.uploaded}
                onClick={() => {
                  // Comes before the removal, while the pressed button still exists and the focus
                  // can be handed on. The list still includes this file, so a length of 1 means
                  // that none will remain.
                  if (files.length === 1) onLastRemoved();
                  draft.removeFile(file.id);
                }}
              />
            </div>
          </div>
          <span className="cut" title={file.name}>
            {file.name}
          </span>
          <small className="num">{formatBytes(file.file.size)}</small>
        </li>
      ))}
      {previewed && (
        <ImageLightbox url={previewed.url} name={previewed.name} onClose={() => setPreviewed(undefined)} />
      )}
      {edited && (
        <AttachmentEditor
          item={{ ...edited, type: edited.file.type }}
          onSave={(changes) => draft.changeFile(edited.id, changes)}
          onReplace={(file, url) => draft.replaceFile(edited.id, file, url)}
          onClose={() => setEditedId(undefined)}
        />
      )}
    </ul>
  );
}

/**
 * The file's name stands as text under each thumbnail, so the picture has an empty `alt` and the
 * sign for other files is hidden from screen readers.
 */
function Thumbnail({ file }: { file: PendingAttachment }) {
  // Else the browser would let the picture be dragged out of the tray by itself.
  if (file.kind === 'image') return <img src={file.url} alt="" draggable={false} />;
  if (file.kind === 'video') return <video src={file.url} muted />;
  return <span aria-hidden>📄</span>;
}
