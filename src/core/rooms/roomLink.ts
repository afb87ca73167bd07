import { PUBLIC_WEB_URL } from '@/core/config';

/** The invitation in a link to somebody's room, or null for any other address. */
export function parseRoomLink(link: string): string | null {
  if (!URL.canParse(link)) return null;
  const url = new URL(link);
  const isOurs = URL.canParse(PUBLIC_WEB_URL) && url.origin === new URL(PUBLIC_WEB_URL).origin;
  return isOurs && url.pathname === '/' ? url.searchParams.get('room') || null : null;
}
