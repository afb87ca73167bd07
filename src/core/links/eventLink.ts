import { API_BASE_URL } from '@/core/config';

const PREFIX = `${API_BASE_URL}/events/`;

/** The address that people share to invite others to an event. */
export const eventLink = (eventId: string): string => PREFIX + encodeURIComponent(eventId);

/** The event that such an address leads to, or null for any other. */
export function parseEventLink(link: string): string | null {
  const eventId = link.startsWith(PREFIX) ? link.slice(PREFIX.length) : '';
  return /^[\w-]+$/.test(eventId) ? eventId : null;
}
