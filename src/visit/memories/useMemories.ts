import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAction } from '@/core/ui/hooks/useAction';
import type { RoomMemories } from '@/core/wire/rooms';
import type { MemoriesProps } from '../panels';

export interface MemoryActions {
  isBusy: boolean;
  /** Changes something on the server and shows the result. Gives whether it worked. `elsewhere` as in `useAction`. */
  run: (act: () => Promise<unknown>, elsewhere: string) => Promise<boolean>;
}

/** The photos and notes of a room, kept as they are on the server. */
export function useMemories({
  roomId,
  version,
  onLoaded,
}: Pick<MemoriesProps, 'roomId' | 'version' | 'onLoaded'>) {
  const [memories, setMemories] = useState<RoomMemories | null>(null);
  // On a slow line, the panel may be closed and opened again before a note is signed, which is still in its field.
  const action = useAction(`memories ${roomId}`);
  const { setError } = action;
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
  }, [roomId, setError]);

  // Another version has to be loaded.
  useEffect(() => {
    void load();
    return () => {
      loads.current++;
    };
  }, [load, version]);

  const run = (act: () => Promise<unknown>, elsewhere: string) =>
    action.run(
      async () => {
        await act();
        await load();
      },
      'Something went wrong.',
      elsewhere,
    );
  return { memories, error: action.error, setError, isBusy: action.busy, run };
}
