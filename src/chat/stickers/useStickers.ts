import { useCallback, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import type { Sticker } from '@/core/wire/records';

const MAX_NAME_LENGTH = 64;

type Stickers =
  | { status: 'loading' }
  | { status: 'ready'; list: Sticker[] }
  | { status: 'failed'; error: string; retry: () => void };

const LOADING: Stickers = { status: 'loading' };

export function stickerName(fileName: string): string {
  return fileName.replace(/\.[^.]*$/, '').slice(0, MAX_NAME_LENGTH) || 'sticker';
}

/** A server's stickers, with the ways to change them. */
export function useStickers(serverId: string) {
  const [loaded, setLoaded] = useState<{ serverId: string; stickers: Stickers }>();
  const [uploading, setUploading] = useState(false);
  /** Why the last change was refused. */
  const [refusal, setRefusal] = useState('');

  const load = useCallback(async () => {
    let stickers: Stickers;
    try {
      stickers = { status: 'ready', list: await api.listStickers(serverId) };
    } catch (error) {
      stickers = { status: 'failed', error: failureText(error, 'Could not load the stickers.'), retry: load };
    }
    setLoaded(stickers && { serverId, stickers });
  }, [serverId]);
  useEffect(() => void load(), [load]);

  async function change(act: () => Promise<unknown>, fallback: string) {
    setRefusal('');
    try {
      await act();
    } catch (error) {
      setRefusal(failureText(error, fallback));
    }
    await load();
  }

  return {
    stickers: loaded?.serverId === serverId ? loaded.stickers : LOADING,
    uploading,
    refusal,
    async add(file: File) {
      setUploading(true);
      await change(async () => {
        const { url, type } = await api.upload(file);
        await api.createSticker(serverId, stickerName(file.name), url, type || 'image/png');
      }, 'Could not add the sticker.');
      setUploading(false);
    },
    remove: (id: string) => change(() => api.deleteSticker(id), 'Could not delete the sticker.'),
  };
}
