import type { WatchKind } from '@/core/wire/watch';
import { ownUrl } from './ownUrl';

export type WatchTarget = { type: 'title'; kind: WatchKind; id: number } | { type: 'list'; token: string };

const TITLE = /^title\/(movie|tv)\/([1-9]\d{0,9})$/;
const LIST = /^list\/([\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12})$/i;
const MAX_TITLE_ID = 2 ** 31 - 1;

/** The title or shared collection that a link of this web app points at, else null. */
export function parseWatchLink(link: string): WatchTarget | null {
  const watch = ownUrl(link)?.searchParams.get('watch') ?? '';

  const title = TITLE.exec(watch);
  if (title) {
    const id = Number(title[2]);
    return id <= MAX_TITLE_ID ? { type: 'title', kind: title[1] as WatchKind, id } : null;
  }
  const token = LIST.exec(watch)?.[1];
  return token ? { type: 'list', token } : null;
}
