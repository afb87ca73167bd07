import { PUBLIC_WEB_URL } from '@/core/config';

/** The address of this program's page, with what it is to show in its query; null for any other address. */
export function ownUrl(link: string): URL | null {
  if (!URL.canParse(link) || !URL.canParse(PUBLIC_WEB_URL)) return null;
  const url = new URL(link);
  return url.origin === new URL(PUBLIC_WEB_URL).origin && url.pathname === '/' ? url : null;
}
