/*
 * Shows one channel's background with buttons to upload, replace or reset it. A chosen file passes
 * a check and the crop dialog before it is uploaded, and the resulting URL goes to change; a reset
 * gives change null instead. Once the request has succeeded, change patches the channel in the
 * shared layout, from which the list takes the channel for this row, so the new picture appears
 * without a reload.
 */
import { Hash, Volume2 } from 'lucide-react';
import { memo, useState } from 'react';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { backgroundFileError, CROP_PRESETS } from '@/core/crop/cropPresets';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { serverLayout } from '@/core/servers/serverLists';
import { lastChoice } from '@/core/state/lastChoice';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { Channel } from '@/core/wire/servers';
import styles from './BackgroundRow.module.css';

/** The server's reason when it refuses; other failures have nothing to tell. */
const refusalOr = (text: string) => (error: unknown) =>
  error instanceof ApiError && error.status >= 400 && error.status < 500 ? failureText(error, text) : text;

/**
 * Only filters what the file dialog offers. People can get round such a filter, so
 * backgroundFileError looks at the file again once it is chosen.
 */
const PICTURES = 'image/png,image/jpeg,image/webp,image/bmp';

export const BackgroundRow = memo(function BackgroundRow({ channel }: { channel: Channel }) {
  const { id, serverId, name, type, backgroundUrl } = channel;
  // The file waiting to be cropped. The dialog is open exactly while this is set.
  const [cropping, setCropping] = useState<File | null>(null);
  const { busy, error, setError, run, retry } = useAction();
  const chooser = useFileChooser(PICTURES, (file) => {
    const fault = backgroundFileError(file);
    // Set in either case, so a good file clears the message that a bad one left behind.
    setError(fault);
    if (!fault) setCropping(file);
  });
  const Icon = type === 'Voice' ? Volume2 : Hash;
  // Upload and reset hand the same key to lastChoice, as both decide about the same background,
  // while the id keeps the channels apart.
  const place = `background of ${id}`;
  const notChanged = `The background of ${name} was not changed`;

  // Takes null for going back to the default. The layout is touched only after the request has
  // succeeded, so a failure leaves the row as it was.
  async function change(url: string | null) {
    const changed = await api.setChannelBackground(serverId, id, url);
    // Fields in the answer replace those of this channel and the rest stay. Other channels keep
    // their objects, so their memoised rows need not render again.
    serverLayout.edit(serverId, (layout) => ({
      ...layout,
      channels: layout.channels.map((one) => (one.id === id ? { ...one, ...changed } : one)),
    }));
  }

  // Closes the dialog first, so that progress and errors are seen in the row. Of the failures, a
  // 413 from the API is worded by failureText, while a 500 or a lost connection gives the fixed
  // text.
  function upload(picture: File) {
    setCropping(null);
    void run(
      () => lastChoice(place, api.upload(picture), ({ url }) => change(url)),
      refusalOr('Upload failed. Please try again.'),
      notChanged,
    );
  }

  return (
    <li className={styles.row}>
      <span className={styles.preview}>
        {backgroundUrl ? <img src={mediaUrl(backgroundUrl)} alt="" loading="lazy" /> : 'No image'}
      </span>
      <span className="grow two">
        <b className="cut">
          <Icon className="s" aria-hidden />
          {name}
        </b>
        <small>{backgroundUrl ? 'Custom background' : 'Default background'}</small>
      </span>
      <span className={styles.buttons}>
        {chooser.input}
        {backgroundUrl && (
          <Button
            size="s"
            variant="quiet"
            aria-label={`Reset the background of ${name}`}
            disabled={busy}
            onClick={() =>
              void run(
                () => lastChoice(place, null, change),
                refusalOr('Could not reset the background.'),
                notChanged,
              )
            }
          >
            Reset
          </Button>
        )}
        <Button size="s" disabled={busy} onClick={chooser.open}>
          {busy ? 'Working…' : backgroundUrl ? 'Replace' : 'Upload image'}
        </Button>
      </span>
      {error && (
        <ErrorNote className={styles.error} onRetry={retry}>
          {error}
        </ErrorNote>
      )}
      {cropping && (
        <ImageCropDialog
          {...CROP_PRESETS.channelBackground}
          file={cropping}
          onCancel={() => setCropping(null)}
          onConfirm={upload}
        />
      )}
    </li>
  );
});
