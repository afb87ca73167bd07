/*
 * Shows a snapshot of the figure and lets the user copy or download it. Both results are kept as
 * flags, which tell the dialog whether the picture is still needed, and the outcome of copying is
 * also announced through the status of the look edits.
 */
import { Check } from 'lucide-react';
import { useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { useLookEdits } from '../look/lookEdits';
import styles from './PhotoDialog.module.css';

const PNG = 'image/png';

interface PhotoDialogProps {
  /** The address of a PNG picture. */
  photo: string;
  onClose: () => void;
}

export function PhotoDialog({ photo, onClose }: PhotoDialogProps) {
  const say = useLookEdits((state) => state.say);
  const [isCopied, setIsCopied] = useState(false);
  // Set by the click on the link, not by a finished download.
  const [isDownloaded, setIsDownloaded] = useState(false);
  const download = useRef<HTMLAnchorElement>(null);

  async function copy() {
    try {
      // Not awaited here: the clipboard item takes the promise, so `write` is called while the
      // click still counts as the user's action, which some browsers insist on. If fetching fails,
      // `write` rejects too.
      const picture = fetch(photo).then((response) => response.blob());
      await navigator.clipboard.write([new ClipboardItem({ [PNG]: picture })]);
      setIsCopied(true);
      say('Photo copied to the clipboard.');
    } catch {
      // Any failure ends here, also a refused permission. The picture then still counts as needed.
      say('Copying images is not supported here; use Download.');
    }
  }

  return (
    <Dialog
      title="Photo"
      mark="settings-overlay"
      // A call that is accepted would take it along.
      needed={() => !isCopied && !isDownloaded}
      onClose={onClose}
      initialFocus={download}
    >
      <img className={styles.photo} src={photo} alt="Snapshot of your character" />
      <DialogActions>
        <Button variant="quiet" onClick={onClose}>
          Close
        </Button>
        <Button onClick={() => void copy()}>{isCopied && <Check className="s" aria-hidden />}Copy</Button>
        <a
          ref={download}
          className="btn primary"
          href={photo}
          download="velmora-character.png"
          onClick={() => setIsDownloaded(true)}
        >
          Download PNG
        </a>
      </DialogActions>
    </Dialog>
  );
}
