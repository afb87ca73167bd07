/*
 * Shows the form for a server's icon, banner, name and colour to those who can manage it, and a
 * note to others. Changes to name and colour are kept in the edits store as differences from the
 * server until the form is submitted. Pictures take a path of their own: choosing a file opens the
 * crop dialog, and confirming it hands the result to uploadImage without waiting for the submit
 * button. ImageButtons reads the same store, which is how a file chosen there reaches the dialog
 * that the page renders.
 */
import { type CSSProperties, useEffect } from 'react';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { COLOR_SWATCHES, ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { Server } from '@/core/wire/servers';
import styles from './OverviewPage.module.css';
import { editedLook, SERVER_IMAGES, type ServerImage, useServerEdits } from './serverEdits';
import type { ServerPageProps } from './serverPages';

const SERVER_COLORS = [...COLOR_SWATCHES, '#5865f2'];
/**
 * The input counts UTF-16 code units, so most emoji use up two or more of the 64.
 */
const MAX_NAME_LENGTH = 64;

export function OverviewPage({ viewer, server, onClose }: ServerPageProps) {
  // The previews follow the server's own URLs and not the edits, so a new picture appears once the
  // server object carries it.
  const banner = usePicture(server.bannerUrl);
  const icon = usePicture(server.iconUrl);
  const edits = useServerEdits((state) => state);
  // Anything show returns serves as the effect's cleanup when the page is left. The hooks here
  // have to stay above the early return below, because React needs them in the same order in every
  // render, also when the viewer's rights change.
  useEffect(() => edits.show(), [edits.show]);
  const leave = useLeaveDialog();
  const { run } = useAction();
  if (!viewer.canManage) {
    return (
      <p className="note">
        Only the owner or admins can change these settings. You can see everyone in the Members panel on the
        right.
      </p>
    );
  }
  const { saving, cropping } = edits;
  // For a server called Home, typing Homes stores that name together with Home as nameBefore.
  // Further typing keeps this nameBefore even if the server is renamed meanwhile. Typing Home
  // again stores undefined, and the next change then takes a fresh nameBefore from the server.
  const { name, iconColor } = editedLook(edits, server);
  /** What is back at what it was is left to whoever changes it next. */
  const unlessSame = (value: string, now: string | null) => (value === now ? undefined : value);

  // Takes no error from useAction, since the form shows saveError from the store instead.
  const save = () =>
    run(async (isOpen) => {
      // Whoever went on to another page meanwhile stays there. A role that was edited before is still to be saved.
      if ((await edits.save(server)) && isOpen()) leave(onClose);
    }, '');

  return (
    <form
      style={{ '--c': iconColor } as CSSProperties}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page again.
        event.preventDefault();
        void save();
      }}
    >
      {edits.imageError && <ErrorNote onRetry={edits.retryImage}>{edits.imageError}</ErrorNote>}
      <div className={styles.images}>
        <SettingsCard title="Server icon" hint="Upload and crop.">
          <div className={styles.image}>
            <span className={`${styles.preview} ${styles.icon}`}>
              {icon ? <img {...icon} alt="" /> : [...server.name].slice(0, 2).join('').toUpperCase()}
            </span>
            <ImageButtons kind="icon" server={server} />
          </div>
        </SettingsCard>
        <SettingsCard title="Banner" hint="Shown at the top of the channel list.">
          <div className={styles.image}>
            <span className={`${styles.preview} ${styles.banner}`}>
              {banner && <img {...banner} alt="" />}
            </span>
            <ImageButtons kind="banner" server={server} />
          </div>
        </SettingsCard>
      </div>
      <SettingsCard
        title={<label htmlFor="server-name">Server name</label>}
        hint="What everyone sees in the rail and at the top of the channel list."
      >
        <span className="input">
          <input
            id="server-name"
            maxLength={MAX_NAME_LENGTH}
            autoComplete="off"
            value={name}
            onChange={(event) =>
              edits.edit({
                name: unlessSame(event.target.value, server.name),
                nameBefore: edits.name === undefined ? server.name : edits.nameBefore,
              })
            }
          />
        </span>
      </SettingsCard>
      <SettingsCard title="Server color" hint="Tints this server's backdrop and highlights.">
        <ColorSwatches
          label="Server color"
          customLabel="Custom server color"
          colors={SERVER_COLORS}
          value={iconColor}
          onChange={(color) => edits.edit({ iconColor: unlessSame(color, server.iconColor) })}
        />
      </SettingsCard>
      <div className={styles.save}>
        {edits.saveError && <ErrorNote className="grow">{edits.saveError}</ErrorNote>}
        <Button type="submit" variant="primary" disabled={saving}>
          {saving ? 'Saving…' : 'Save changes'}
        </Button>
      </div>
      {cropping && (
        <ImageCropDialog
          {...SERVER_IMAGES[cropping.kind].crop}
          file={cropping.file}
          onCancel={edits.cancelCrop}
          onConfirm={(cropped) => edits.uploadImage(server, cropping.kind, cropped)}
        />
      )}
    </form>
  );
}

/**
 * The buttons for one of the two pictures. The kind picks the wording, the upload flag and,
 * through SERVER_IMAGES, the server's field that decides whether there is anything to remove.
 */
function ImageButtons({ kind, server }: { kind: ServerImage; server: Server }) {
  const edits = useServerEdits((state) => state);
  const chooser = useFileChooser('image/*', (file) => edits.chooseImage(server, kind, file));
  // Kept for each kind, so an icon that is uploading leaves the banner's buttons usable.
  const busy = edits.uploading[kind];
  return (
    <div className="wrap">
      {chooser.input}
      <Button size="s" disabled={busy} onClick={chooser.open}>
        {busy ? 'Uploading…' : `Change ${kind}`}
      </Button>
      {server[SERVER_IMAGES[kind].field] && (
        <Button
          size="s"
          variant="quiet"
          aria-label={`Remove ${kind}`}
          disabled={busy}
          onClick={() => edits.removeImage(server, kind)}
        >
          Remove
        </Button>
      )}
    </div>
  );
}
