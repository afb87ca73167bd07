import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import type { RoomMemories } from '@/core/wire/rooms';
import type { MemoriesProps } from '../panels';

export interface MemoryActions {
  isBusy: boolean;
  /** Changes something on the server and shows the result. Gives whether it worked. `elsewhere` as in `useAction`. */
  run: (act: () => Promise<unknown>, elsewhere?: string) => Promise<boolean>;
}

/** The photos and notes of a room, kept as they are on the server. */
export function useMemories({
  roomId,
  version,
  onLoaded,
}: Pick<MemoriesProps, 'roomId' | 'version' | 'onLoaded'>) {
  const [memories, setMemories] = useState<RoomMemories | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const isOpen = useIsOpen();
  const loads = useRef(0);
  const whenLoaded = useRef(onLoaded);
  whenLoaded.current = onLoaded;

  const load = useCallback(async () => {
    const turn = ++loads.current;
    try {
      const { notes } = await api.memories(roomId);
      const { canModerate, photos } = await api.denPhotos(roomId);
      if (turn !== loads.current) return;
      const loaded = { canModerate, notes, photos };
      setMemories(loaded);
      whenLoaded.current?.(loaded);
    } catch (failure) {
      if (turn === loads.current) setError(failureText(failure, 'Could not load memories.'));
    }
  }, [roomId]);

  // Another version has to be loaded.
  useEffect(() => {
    void load();
    return () => {
      loads.current++;
    };
  }, [load, version]);

  async function run(act: () => Promise<unknown>, elsewhere?: string): Promise<boolean> {
    setBusy(true);
    setError('');
    try {
      await act();
      await load();
      return true;
    } catch (failure) {
      const text = failureText(failure, 'Something went wrong.');
      setError(text);
      if (elsewhere && !isOpen()) showOnPage({ title: elsewhere, body: text });
      return false;
    } finally {
      setBusy(false);
    }
  }
  return { memories, error, setError, isBusy, run };
}
