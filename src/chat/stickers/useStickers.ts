/*
 * Feeds a sticker picker with one server's stickers and the two ways to change them. Adding
 * uploads a file and then creates a sticker from its URL, while removing takes an id. Both write
 * to the same refusal text, and both end in a reload of the list, the one through an effect and
 * the other by a direct call.
 */
import { useCallback, useEffect } from 'react';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { addOnce } from '@/core/messages/addOnce';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useAction } from '@/core/ui/hooks/useAction';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useLoaded } from '@/core/ui/hooks/useLoaded';

const MAX_NAME_LENGTH = 64;

/**
 * Drops the last extension and cuts the rest to the limit: "cat.happy.png" becomes "cat.happy",
 * while ".png" leaves nothing and so becomes "sticker".
 */
function stickerName(fileName: string): string {
  return fileName.replace(/\.[^.]*$/, '').slice(0, MAX_NAME_LENGTH) || 'sticker';
}

/** A server's stickers, with the ways to change them. */
export function useStickers(serverId: string) {
  const stickers = useLoaded(useCallback(() => api.listStickers(serverId), [serverId]));
  const { reload } = stickers;
  const isOpen = useIsOpen();
  // It goes on when the picker is closed.
  const { busy: uploading, error: refusal, setError, run } = useAction(`new sticker ${serverId}`);
  // Here reload is the effect's cleanup, so it runs when uploading ends, whether or not the
  // sticker was added.
  useEffect(() => (uploading ? reload : undefined), [uploading, reload]);

  return {
    stickers,
    uploading,
    /** Why the last change was refused. */
    refusal,
    add: (file: File) =>
      run(
        async () => {
          const { url, type } = await api.upload(file);
          await addOnce(() => api.createSticker(serverId, stickerName(file.name), url, type || 'image/png'), {
            known: [],
            load: () => api.listStickers(serverId),
            // The URL tells the new sticker apart, as two files can give the same name.
            isThis: (one) => one.url === url,
          });
        },
        'Could not add the sticker.',
        'Your sticker was not added',
      ),
    async remove(id: string) {
      setError(null);
      // Failures are handled here and not passed on, so the reload below runs in either case.
      await api.deleteSticker(id).catch((error) => {
        // It was pressed twice.
        if (error instanceof ApiError && error.status === 404) return;
        const body = failureText(error, 'Could not delete the sticker.');
        setError(body);
        if (!isOpen()) showOnPage({ title: 'Your sticker was not deleted', body });
      });
      reload();
    },
  };
}
