import { PUBLIC_WEB_URL } from '@/core/config';
import { ownUrl } from './ownUrl';

/** The address that people share to invite others to their room. */
export const roomLink = (token: string): string => `${PUBLIC_WEB_URL}/?room=${encodeURIComponent(token)}`;

/** The invitation in a link to somebody's room, or null for any other address. */
export const parseRoomLink = (link: string): string | null => ownUrl(link)?.searchParams.get('room') || null;
