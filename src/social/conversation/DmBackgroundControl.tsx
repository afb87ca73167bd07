/*
 * Lets either person change or remove the picture behind a conversation. A chosen file is checked
 * first, then cropped in a dialog, and only the cropped file is uploaded and its address saved.
 * Upload and removal both run through the same action, which supplies the busy state, the error
 * text and the retry shown below the button.
 */
import { Image, ImageUp, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { backgroundFileError, CROP_PRESETS } from '@/core/crop/cropPresets';
import { useSocialStore } from '@/core/social/socialStore';
import { lastChoice } from '@/core/state/lastChoice';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { useAction } from '@/core/ui/hooks/useAction';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { IconButton } from '@/core/ui/IconButton';
import { lazyPanel } from '@/core/ui/lazyPanel';
import styles from './DmBackgroundControl.module.css';

const ImageCropDialog = lazyPanel(() =>
  import('@/core/crop/ImageCropDialog').then((module) => module.ImageCropDialog),
);

const UPLOAD_FAILED = 'Upload failed. Please try again.';
const NOT_CHANGED = 'The chat background was not changed';

/** Gives a conversation its picture, which both people see. */
export function DmBackgroundControl({ conversationId }: { conversationId: string }) {
  // The selector gives a plain boolean, so other changes to the conversations do not render this
  // again. An empty address counts as no background.
  const hasBackground = useSocialStore(({ conversations }) =>
    conversations.some(({ id, backgroundUrl }) => id === conversationId && backgroundUrl),
  );
  const [chosen, setChosen] = useState<File | null>(null);
  const { busy, error, setError, run, retry } = useAction();
  const chooser = useFileChooser('image/png,image/jpeg,image/webp,image/bmp', (file) => {
    const refusal = backgroundFileError(file);
    // Set in both cases: a file that passes also clears the message left by an earlier one.
    setError(refusal);
    if (!refusal) setChosen(file);
  });

  // Upload and removal hand lastChoice this same key, and each conversation has its own, so
  // choices for different conversations are kept apart.
  const place = `background of ${conversationId}`;
  async function save(url: string | null) {
    const refusal = await useSocialStore.getState().setDmBackground(conversationId, url);
    // The store gives a refusal back as a value. Thrown, it becomes a failure like that of an
    // upload, and its text goes along with it.
    if (refusal) throw new Error(refusal);
  }
  function upload(file: File) {
    // Whatever went wrong with the upload gets this one text, while a refusal from save keeps its
    // own.
    const uploading = api.upload(file).catch(() => {
      throw new Error(UPLOAD_FAILED);
    });
    // The upload has already begun here; lastChoice gets its promise, and save gets the address
    // once there is one.
    return lastChoice(place, uploading, ({ url }) => save(url));
  }

  return (
    <div className={styles.control}>
      {chooser.input}
      <MenuButton
        mark="dm-bg-backdrop"
        trigger={<IconButton label="Chat background" icon={<Image />} disabled={busy} />}
      >
        <MenuItem icon={<ImageUp />} onSelect={chooser.open}>
          {hasBackground ? 'Change background' : 'Upload background'}
        </MenuItem>
        {hasBackground && (
          <MenuItem
            danger
            icon={<Trash2 />}
            onSelect={() => void run(() => lastChoice(place, null, save), UPLOAD_FAILED, NOT_CHANGED)}
          >
            Remove background
          </MenuItem>
        )}
      </MenuButton>
      {busy && (
        <p className={styles.note} role="status">
          Changing the background…
        </p>
      )}
      {error && (
        <div role="alert" className={styles.note}>
          <button type="button" title="Dismiss" onClick={() => setError(null)}>
            {error}
          </button>
          {retry && (
            <Button size="s" onClick={retry}>
              Retry
            </Button>
          )}
        </div>
      )}
      {chosen && (
        <ImageCropDialog
          {...CROP_PRESETS.dmBackground}
          file={chosen}
          onCancel={() => setChosen(null)}
          onConfirm={(cropped) => {
            // The dialog closes before the upload starts. The action keeps the cropped file
            // itself, so it no longer needs the chosen one.
            setChosen(null);
            void run(() => upload(cropped), UPLOAD_FAILED, NOT_CHANGED);
          }}
        />
      )}
    </div>
  );
}
