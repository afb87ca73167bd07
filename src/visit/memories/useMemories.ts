import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import type { RoomMemories } from '@/core/wire/rooms';
import type { MemoriesProps } from '../panels';

export interface MemoryActions {
  isBusy: boolean;
  /** Changes something on the server and shows the result. Gives whether it worked. */
  run: (act: () => Promise<unknown>) => Promise<boolean>;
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

  async function run(act: () => Promise<unknown>): Promise<boolean> {
    setBusy(true);
    setError('');
    try {
      await act();
      await load();
      return true;
    } catch (failure) {
      setError(failureText(failure, 'Something went wrong.'));
      return false;
    } finally {
      setBusy(false);
    }
  }
  return { memories, error, setError, isBusy, run };
}
