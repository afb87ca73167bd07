import type { CSSProperties } from 'react';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { COLOR_SWATCHES, ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerPageProps } from './serverPages';
import { SERVER_IMAGES, type ServerEdits, type ServerImage } from './useServerEdits';

const SERVER_COLORS = [...COLOR_SWATCHES, '#5865f2'];
const MAX_NAME_LENGTH = 64;

export function OverviewPage({ canManage, server, edits }: ServerPageProps) {
  if (!canManage) {
    return (
      <p className="note">
        Only the owner or admins can change these settings. You can see everyone in the Members panel on the
        right.
      </p>
    );
  }
  const { name, color, saving, cropping } = edits;
  return (
    <form
      style={{ '--c': color } as CSSProperties}
      onSubmit={(event) => {
        event.preventDefault();
        if (!saving) void edits.save();
      }}
    >
      {edits.imageError && <ErrorNote>{edits.imageError}</ErrorNote>}
      <div className="server-images">
        <SettingsCard title="Server icon" hint="Upload and crop.">
          <div className="server-image">
            <span className="server-preview icon">
              {server.iconUrl ? (
                <img src={mediaUrl(server.iconUrl)} alt="" />
              ) : (
                [...server.name].slice(0, 2).join('').toUpperCase()
              )}
            </span>
            <ImageButtons kind="icon" url={server.iconUrl} edits={edits} />
          </div>
        </SettingsCard>
        <SettingsCard title="Banner" hint="Shown at the top of the channel list.">
          <div className="server-image">
            <span className="server-preview banner">
              {server.bannerUrl && <img src={mediaUrl(server.bannerUrl)} alt="" />}
            </span>
            <ImageButtons kind="banner" url={server.bannerUrl} edits={edits} />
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
            onChange={(event) => edits.setName(event.target.value)}
          />
        </span>
      </SettingsCard>
      <SettingsCard title="Server color" hint="Tints this server's backdrop and highlights.">
        <ColorSwatches
          label="Server color"
          customLabel="Custom server color"
          colors={SERVER_COLORS}
          value={color}
          onChange={edits.setColor}
        />
      </SettingsCard>
      <div className="server-save">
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
          onConfirm={(cropped) => edits.uploadImage(cropping.kind, cropped)}
        />
      )}
    </form>
  );
}

function ImageButtons({ kind, url, edits }: { kind: ServerImage; url: string | null; edits: ServerEdits }) {
  const chooser = useFileChooser('image/*', (file) => edits.chooseImage(kind, file));
  const busy = edits.uploading[kind];
  return (
    <div className="wrap">
      {chooser.input}
      <Button size="s" disabled={busy} onClick={chooser.open}>
        {busy ? 'Uploading…' : `Change ${kind}`}
      </Button>
      {url && (
        <Button
          size="s"
          variant="quiet"
          aria-label={`Remove ${kind}`}
          disabled={busy}
          onClick={() => edits.removeImage(kind)}
        >
          Remove
        </Button>
      )}
    </div>
  );
}
