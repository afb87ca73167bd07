/*
 * Holds the unsaved name and colour of a server and sends them through the servers store on save,
 * while icon and banner changes go out at once. A picked picture is either uploaded directly or
 * waits in `cropping` until the crop is confirmed or cancelled. Uploading and removing share one
 * routine, with a busy flag per picture but a single error text.
 */
import { useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { CROP_PRESETS } from '@/core/crop/cropPresets';
import { useServersStore } from '@/core/servers/serversStore';
import type { Server } from '@/core/wire/servers';

export const SERVER_IMAGES = {
  icon: { field: 'iconUrl', crop: CROP_PRESETS.serverIcon },
  banner: { field: 'bannerUrl', crop: CROP_PRESETS.serverBanner },
} as const;

export type ServerImage = keyof typeof SERVER_IMAGES;
export type ServerEdits = ReturnType<typeof useServerEdits>;

const DEFAULT_COLOR = '#6d5cff';

/** The server's look as it is being edited. It belongs to the window, and so outlives looks at other pages. */
export function useServerEdits(server: Server, onSaved: () => void) {
  // Taken from `server` on the first render only, so a later change to it leaves the drafts alone.
  const [name, setName] = useState(server.name);
  const [color, setColor] = useState(server.iconColor || DEFAULT_COLOR);
  const [saving, setSaving] = useState(false);
  const [saveError, setSaveError] = useState<string | null>(null);
  const [cropping, setCropping] = useState<{ kind: ServerImage; file: File } | null>(null);
  const [uploading, setUploading] = useState<Readonly<Record<ServerImage, boolean>>>({
    icon: false,
    banner: false,
  });
  const [imageError, setImageError] = useState<string | null>(null);

  const update = (changes: Partial<Server>) => useServersStore.getState().update(server.id, changes);

  async function save() {
    setSaving(true);
    setSaveError(null);
    try {
      // A name of spaces alone trims to nothing, and the current name is sent instead.
      await update({ name: name.trim() || server.name, iconColor: color });
      onSaved();
    } catch (error) {
      setSaveError(failureText(error, 'Could not save the server.'));
    } finally {
      setSaving(false);
    }
  }

  /** Pictures take effect at once. */
  async function changeImage(kind: ServerImage, newUrl: () => Promise<string>, failure: string) {
    // Builds on the latest state: icon and banner may be under way together, and neither may reset
    // the other's flag.
    setUploading((state) => ({ ...state, [kind]: true }));
    setImageError(null);
    try {
      // `newUrl` runs inside the `try`, so a failed upload ends in the same error text as a failed
      // update.
      await update({ [SERVER_IMAGES[kind].field]: await newUrl() });
    } catch (error) {
      setImageError(failureText(error, failure));
    } finally {
      setUploading((state) => ({ ...state, [kind]: false }));
    }
  }

  function uploadImage(kind: ServerImage, file: File) {
    setCropping(null);
    void changeImage(kind, async () => (await api.upload(file)).url, `Could not change the ${kind}.`);
  }

  return {
    name,
    setName,
    color,
    setColor,
    saving,
    saveError,
    save,
    cropping,
    uploading,
    imageError,
    /** Asks which part of the picture to use, except for animations, which cropping would still. */
    chooseImage(kind: ServerImage, file: File) {
      if (file.type === 'image/gif') uploadImage(kind, file);
      else setCropping({ kind, file });
    },
    cancelCrop: () => setCropping(null),
    uploadImage,
    removeImage: (kind: ServerImage) =>
      void changeImage(kind, async () => '', `Could not remove the ${kind}.`),
  };
}
