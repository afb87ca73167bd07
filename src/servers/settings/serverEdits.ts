import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { CROP_PRESETS } from '@/core/crop/cropPresets';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useServersStore } from '@/core/servers/serversStore';
import { lastChoice } from '@/core/state/lastChoice';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { Server } from '@/core/wire/servers';

export const SERVER_IMAGES = {
  icon: { field: 'iconUrl', crop: CROP_PRESETS.serverIcon },
  banner: { field: 'bannerUrl', crop: CROP_PRESETS.serverBanner },
} as const;

export type ServerImage = keyof typeof SERVER_IMAGES;

const DEFAULT_COLOR = '#6d5cff';

interface ServerEdits {
  /** Neither is there until it is changed. */
  name?: string;
  iconColor?: string;
  /** As it was when the person began to change it, or was told that others have. */
  nameBefore?: string;
  saving: boolean;
  saveError: string | null;
  cropping: { kind: ServerImage; file: File } | null;
  uploading: Readonly<Record<ServerImage, boolean>>;
  imageError: string | null;
  /** Saves the picture that was refused. */
  retryImage: (() => void) | undefined;

  edit(fields: Pick<ServerEdits, 'name' | 'iconColor' | 'nameBefore'>): void;
  /** Tells whether the server now has all of it. */
  save(server: Server): Promise<boolean>;
  /** Asks which part of the picture to use, except for animations, which cropping would still. */
  chooseImage(server: Server, kind: ServerImage, file: File): void;
  cancelCrop(): void;
  uploadImage(server: Server, kind: ServerImage, file: File): void;
  removeImage(server: Server, kind: ServerImage): void;
  /** For as long as there is a page that says why a picture was not changed. */
  show(): () => void;
}

/** A server's name and colour as they stand in the fields. */
export const editedLook = ({ name, iconColor }: Pick<ServerEdits, 'name' | 'iconColor'>, server: Server) => ({
  name: name ?? server.name,
  iconColor: iconColor ?? (server.iconColor || DEFAULT_COLOR),
});

/** The server's look as it is being edited. */
export const useServerEdits = windowStore<ServerEdits>((set, get) => {
  let isShown = false;

  /** Pictures take effect at once. */
  async function changeImage(
    server: Server,
    kind: ServerImage,
    newUrl: () => Promise<string>,
    failure: string,
  ) {
    const setUploading = (on: boolean) =>
      set(({ uploading }) => ({ uploading: { ...uploading, [kind]: on } }));
    setUploading(true);
    set({ imageError: null });
    try {
      await lastChoice(`${kind} of ${server.id}`, newUrl(), (url) =>
        useServersStore.getState().update(server.id, { [SERVER_IMAGES[kind].field]: url }),
      );
    } catch (error) {
      const text = failureText(error, failure);
      set({ imageError: text, retryImage: () => void changeImage(server, kind, newUrl, failure) });
      if (!isShown) showOnPage({ title: `The ${kind} of ${server.name} was not changed`, body: text });
    } finally {
      setUploading(false);
    }
  }

  return {
    saving: false,
    saveError: null,
    cropping: null,
    uploading: { icon: false, banner: false },
    imageError: null,
    retryImage: undefined,

    edit: (fields) => set(fields),

    async save(server) {
      if (get().saving) return false;
      // A server without a colour keeps its own look until somebody chooses one.
      const { iconColor } = get();
      const { name } = editedLook(get(), server);
      set({ saving: true, saveError: null });
      try {
        // Only what was edited is sent: somebody else may have changed the rest.
        const edited = get().name?.trim() || undefined;
        const before = get().nameBefore ?? server.name;
        set({ nameBefore: server.name });
        if (edited) refuseOvertaken({ name: edited }, { name: before }, { name: server.name });
        await useServersStore.getState().update(server.id, { name: edited, iconColor });
        set({ nameBefore: edited });
        // More may have been typed or chosen meanwhile.
        const now = get();
        if (now.iconColor !== iconColor || editedLook(now, server).name !== name) return false;
        // Whoever stays in the window for something else would undo what others change next.
        set({ name: undefined, iconColor: undefined });
        return !now.cropping;
      } catch (error) {
        set({ saveError: failureText(error, 'Could not save the server.') });
        return false;
      } finally {
        set({ saving: false });
      }
    },

    chooseImage(server, kind, file) {
      if (file.type === 'image/gif') get().uploadImage(server, kind, file);
      else set({ cropping: { kind, file } });
    },
    cancelCrop: () => set({ cropping: null }),
    uploadImage(server, kind, file) {
      set({ cropping: null });
      const upload = async () => (await api.upload(file)).url;
      void changeImage(server, kind, upload, `Could not change the ${kind}.`);
    },
    removeImage: (server, kind) =>
      void changeImage(server, kind, async () => '', `Could not remove the ${kind}.`),
    show() {
      isShown = true;
      return () => {
        isShown = false;
      };
    },
  };
});

export function useHasUnsavedLook(server: Server): boolean {
  return useServerEdits((edits) => {
    const { name, iconColor } = editedLook(edits, server);
    return name !== server.name || iconColor !== editedLook({}, server).iconColor;
  });
}
