/*
 * Wraps the event endpoints in `call`. Listing and creating go by the server's id, the other
 * members by the event's id alone, so whoever holds an event needs no server id.
 */
import type { BodyOf } from '@/core/wire/endpoints';
import { call } from './request';

/** Events of a server. */
export const eventsApi = {
  serverEvents: (serverId: string) => call('serverEvents', { serverId }),
  createEvent: (serverId: string, event: BodyOf<'createEvent'>) =>
    call('createEvent', { serverId }, { body: event }),
  getEvent: (eventId: string) => call('getEvent', { eventId }),
  updateEvent: (eventId: string, patch: BodyOf<'updateEvent'>) =>
    call('updateEvent', { eventId }, { body: patch }),
  deleteEvent: (eventId: string) => call('deleteEvent', { eventId }),
  // Sends the wanted state and not a toggle.
  setEventInterest: (eventId: string, interested: boolean) =>
    call('setEventInterest', { eventId }, { body: { interested } }),
  startEvent: (eventId: string) => call('startEvent', { eventId }),
  endEvent: (eventId: string) => call('endEvent', { eventId }),
};
