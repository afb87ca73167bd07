import { create } from 'zustand';
import { PUBLIC_WEB_URL } from '@/core/config';
import type { WatchKind } from '@/core/wire/watch';

export type WatchTarget = { type: 'title'; kind: WatchKind; id: number } | { type: 'list'; token: string };

const TITLE = /^title\/(movie|tv)\/([1-9]\d{0,9})$/;
const LIST = /^list\/([\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12})$/i;
const MAX_TITLE_ID = 2 ** 31 - 1;

function originOf(address: string): string | null {
  return URL.canParse(address) ? new URL(address).origin : null;
}

/** The title or shared collection that a link of this web app points at, else null. */
export function parseWatchLink(link: string): WatchTarget | null {
  if (!URL.canParse(link)) return null;
  const url = new URL(link);
  if (url.origin !== originOf(PUBLIC_WEB_URL) || url.pathname !== '/') return null;
  const watch = url.searchParams.get('watch') ?? '';

  const title = TITLE.exec(watch);
  if (title) {
    const id = Number(title[2]);
    return id <= MAX_TITLE_ID ? { type: 'title', kind: title[1] as WatchKind, id } : null;
  }
  const token = LIST.exec(watch)?.[1];
  return token ? { type: 'list', token } : null;
}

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
