import { useCallback, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { addOnce } from '@/core/messages/addOnce';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useLoaded } from '@/core/ui/hooks/useLoaded';

const MAX_NAME_LENGTH = 64;

function stickerName(fileName: string): string {
  return fileName.replace(/\.[^.]*$/, '').slice(0, MAX_NAME_LENGTH) || 'sticker';
}

/** A server's stickers, with the ways to change them. */
export function useStickers(serverId: string) {
  const stickers = useLoaded(useCallback(() => api.listStickers(serverId), [serverId]));
  const [uploading, setUploading] = useState(false);
  /** Why the last change was refused. */
  const [refusal, setRefusal] = useState('');
  const isOpen = useIsOpen();

  async function change(act: () => Promise<unknown>, fallback: string) {
    setRefusal('');
    try {
      await act();
    } catch (error) {
      const text = failureText(error, fallback);
      setRefusal(text);
      if (!isOpen()) showOnPage({ title: 'The stickers were not changed', body: text });
    }
    stickers.reload();
  }

  return {
    stickers,
    uploading,
    refusal,
    async add(file: File) {
      setUploading(true);
      await change(async () => {
        const { url, type } = await api.upload(file);
        await addOnce(() => api.createSticker(serverId, stickerName(file.name), url, type || 'image/png'), {
          known: [],
          load: () => api.listStickers(serverId),
          isThis: (one) => one.url === url,
        });
      }, 'Could not add the sticker.');
      setUploading(false);
    },
    remove: (id: string) => change(() => api.deleteSticker(id), 'Could not delete the sticker.'),
  };
}
