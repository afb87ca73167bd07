/*
 * Builds an event's address, with the id encoded as one path segment.
 */
import { API_BASE_URL } from '@/core/config';

export const eventLink = (eventId: string): string => `${API_BASE_URL}/events/${encodeURIComponent(eventId)}`;
