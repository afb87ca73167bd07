import { create } from 'zustand';
import type { WatchTarget } from '@/core/links/watchLink';
import type { WatchKind } from '@/core/wire/watch';

interface WatchTargetState {
  target: WatchTarget | null;
  open(target: WatchTarget): void;
  close(): void;
}

/** What the Watch dialog shows; it is closed while this is empty. */
export const useWatchTargetStore = create<WatchTargetState>()((set) => ({
  target: null,
  open: (target) => set({ target }),
  close: () => set({ target: null }),
}));

/** Shows a title's details; false when the catalogue does not know it. */
export function openWatchTitle({ kind, tmdbId }: { kind: WatchKind; tmdbId: number | null }): boolean {
  if (!tmdbId) return false;
  useWatchTargetStore.getState().open({ type: 'title', kind, id: tmdbId });
  return true;
}
