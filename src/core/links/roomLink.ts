import { ownUrl } from './ownUrl';

/** The invitation in a link to somebody's room, or null for any other address. */
export const parseRoomLink = (link: string): string | null => ownUrl(link)?.searchParams.get('room') || null;
