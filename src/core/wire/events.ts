/*
 * Describes a server's events as they travel: the plan, the answers of the endpoints and the
 * messages of the hub. The plan's type is inferred from the schema that checks input, so a field
 * changed there changes here too. That schema is imported as a type only and adds nothing at run
 * time.
 */
import type { InferOutput } from 'valibot';
import { get, send } from './endpoint';
import type { eventPlan } from './input/events';
import type { PersonSummary } from './people';
import type { IsoTime } from './values';

export type EventPerson = Pick<PersonSummary, 'id' | 'displayName' | 'avatarUrl' | 'accentColor'>;

/** What the planner of an event decides. */
export type EventPlan = InferOutput<typeof eventPlan>;
export type EventLocationType = EventPlan['locationType'];
export type EventFrequency = EventPlan['frequency'];

/**
 * Extends the plan as checked, not as sent: `startTime` is ISO text in UTC, and optional fields
 * that were left out are null.
 */
export interface ServerEvent extends EventPlan {
  id: string;
  channelName: string | null;
  status: 'Scheduled' | 'Active' | 'Ended';
  interestedCount: number;
  isInterested: boolean;
  interested: EventPerson[];
  creator: EventPerson;
  createdAt: IsoTime;
}

/**
 * `EventsChanged` carries only the server's id, so a receiver that wants the events themselves has
 * to ask for them.
 */
export interface EventsEvents {
  EventsChanged(change: { serverId: string }): void;
  EventAlert(alert: {
    serverId: string;
    kind: 'created' | 'startingSoon' | 'started';
    name: string;
    locationName: string | null;
  }): void;
}

export const eventsEndpoints = {
  serverEvents: get<ServerEvent[]>()('/api/servers/{serverId}/events'),
  createEvent: send<ServerEvent>()('POST', '/api/servers/{serverId}/events'),
  getEvent: get<ServerEvent>()('/api/events/{eventId}'),
  updateEvent: send<ServerEvent>()('PATCH', '/api/events/{eventId}'),
  deleteEvent: send()('DELETE', '/api/events/{eventId}'),
  setEventInterest: send<ServerEvent>()('POST', '/api/events/{eventId}/interest'),
  startEvent: send<ServerEvent>()('POST', '/api/events/{eventId}/start'),
  endEvent: send<ServerEvent>()('POST', '/api/events/{eventId}/end'),
} as const;
