/** What the members of a server plan together. */

import type { EventPerson, EventPlan, ServerEvent } from '@/core/wire/events';
import { Permission } from '@/core/wire/permissions';
import { may, memberIds, serverFor } from '../access';
import type { Area } from '../area';
import { nextStart } from '../eventRepeats';
import { badRequest, forbidden, notFound } from '../refusal';
import { type EventRecord, newId, now, type UserRecord } from '../state';
import type { VoiceChannels } from '../voice/voiceChannels';

const MAX_EVENTS = 100;
const CLOCK_MS = 15_000;
const SOON_MS = 15 * 60_000;
/** Nobody remembers to end an event. */
const MAX_LIVE_MS = 6 * 3_600_000;
/** People may come late, or go out for a while. */
const EMPTY_MS = 3_600_000;

export function eventRoutes({ app, handle, every, world, hub }: Area, voice: VoiceChannels): void {
  /** When somebody was last seen in the channel of a live event, by the event's id. */
  const lastSeen = new Map<string, number>();

  const eventsOf = (serverId: string): EventRecord[] =>
    [...world.events.values()]
      .filter((event) => event.serverId === serverId && event.status !== 'Ended')
      .sort((a, b) => a.startTime.localeCompare(b.startTime));

  const changed = ({ serverId }: EventRecord) =>
    hub.toUsers(memberIds(world, serverId), 'EventsChanged', { serverId });

  const placeOf = (event: EventRecord): string | null =>
    event.locationType === 'External' ? event.externalLocation : channelNameOf(event);

  /** An event outlives its channel, and then keeps the name. */
  const channelNameOf = ({ channelId, channelName }: EventRecord): string | null =>
    (channelId && world.channels.get(channelId)?.name) || (channelName ?? null);

  function alert(event: EventRecord, kind: 'created' | 'startingSoon' | 'started', except?: string): void {
    const { serverId, name } = event;
    const told = memberIds(world, serverId).filter((id) => id !== except);
    hub.toUsers(told, 'EventAlert', { serverId, kind, name, locationName: placeOf(event) });
  }

  function personOf(id: string): EventPerson {
    const { displayName = 'Former member', avatarUrl = null, accentColor = null } = world.users.get(id) ?? {};
    return { id, displayName, avatarUrl, accentColor };
  }

  function view(event: EventRecord, user: UserRecord): ServerEvent {
    const {
      serverId: _,
      creatorId,
      interestedIds,
      announced: __,
      monthDay: ___,
      liveSince: ____,
      ...shared
    } = event;
    return {
      ...shared,
      channelName: channelNameOf(event),
      interestedCount: interestedIds.length,
      isInterested: interestedIds.includes(user.id),
      interested: interestedIds.map(personOf),
      creator: personOf(creatorId),
    };
  }

  function eventFor(user: UserRecord, eventId: string): EventRecord {
    const event = world.events.get(eventId);
    if (!event) throw notFound('That event');
    serverFor(world, user, event.serverId);
    return event;
  }

  /** An event belongs to who made it and to those who manage the server's events. */
  function managed(user: UserRecord, eventId: string): EventRecord {
    const event = eventFor(user, eventId);
    if (event.creatorId !== user.id && !may(world, user.id, event.serverId, Permission.ManageEvents)) {
      throw forbidden();
    }
    return event;
  }

  /** Of the two places that a plan has room for, only the one that it means is kept. */
  function placed(serverId: string, plan: EventPlan): EventPlan {
    if (plan.locationType === 'External') return { ...plan, channelId: null };
    const channel = plan.channelId && world.channels.get(plan.channelId);
    if (!channel || channel.serverId !== serverId || channel.type !== 'Voice')
      throw notFound('That voice channel');
    return { ...plan, externalLocation: null };
  }

  /** Whoever starts it by hand need not be told. */
  function start(event: EventRecord, byId?: string): void {
    event.status = 'Active';
    event.liveSince = Date.now();
    alert(event, 'started', byId);
    changed(event);
  }

  /** Returns the event as it ended. A repeating one stays the same, with its link and those who are interested. */
  function end(event: EventRecord): EventRecord {
    event.status = 'Ended';
    event.liveSince = undefined;
    lastSeen.delete(event.id);
    const ended = { ...event };
    planNext(event);
    changed(event);
    return ended;
  }

  function planNext(event: EventRecord): void {
    const start = new Date(event.startTime);
    const monthDay = event.monthDay ?? start.getDate();
    // Whatever was started before its time, its date is still to come.
    const isAhead = event.frequency !== 'DoesNotRepeat' && start.getTime() > Date.now();
    const next = isAhead ? start : nextStart(start, event.frequency, monthDay);
    if (next)
      Object.assign(event, {
        status: 'Scheduled',
        startTime: next.toISOString(),
        monthDay,
        announced: false,
      });
  }

  const hasNoRoom = ({ locationType, channelId }: EventRecord) => locationType === 'Voice' && !channelId;

  function isOver(event: EventRecord): boolean {
    const { id, channelId, startTime, liveSince = Date.parse(startTime) } = event;
    if (hasNoRoom(event) || Date.now() - liveSince > MAX_LIVE_MS) return true;
    if (!channelId) return false;
    const seenAt = lastSeen.get(id);
    // After a restart, nobody has had the time to come back.
    if (seenAt === undefined || voice.devicesIn(channelId).length > 0) lastSeen.set(id, Date.now());
    else return Date.now() - seenAt > EMPTY_MS;
    return false;
  }

  /** Events start and end by themselves, and their members hear of a start a little before. */
  every(CLOCK_MS, () => {
    for (const event of world.events.values()) {
      if (event.status === 'Active' && isOver(event)) end(event);
      if (event.status !== 'Scheduled') continue;
      const waitMs = Date.parse(event.startTime) - Date.now();
      if (waitMs > SOON_MS) continue;
      // Its time went by while the server was down, or while it had no channel.
      if (waitMs < -MAX_LIVE_MS) end(event);
      else if (hasNoRoom(event)) continue;
      else if (waitMs <= 0) start(event);
      else if (event.announced) continue;
      else alert(event, 'startingSoon');
      event.announced = true;
    }
  });

  handle('serverEvents', ({ user, params }) =>
    eventsOf(serverFor(world, user, params.serverId).id).map((event) => view(event, user)),
  );

  handle('getEvent', ({ user, params }) => view(eventFor(user, params.eventId), user));

  handle('createEvent', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, Permission.CreateEvents);
    if (eventsOf(serverId).length >= MAX_EVENTS) throw badRequest('This server has enough events.');
    const event: EventRecord = {
      ...placed(serverId, body),
      id: newId(),
      serverId,
      status: 'Scheduled',
      creatorId: user.id,
      interestedIds: [user.id],
      createdAt: now(),
      announced: false,
      channelName: null,
    };
    world.events.set(event.id, event);
    alert(event, 'created', user.id);
    changed(event);
    return view(event, user);
  });

  handle('updateEvent', ({ user, params, body }) => {
    const event = managed(user, params.eventId);
    const plan = placed(event.serverId, body);
    if (plan.startTime !== event.startTime) {
      event.announced = false;
      event.monthDay = undefined;
      // It began by itself while somebody was putting it off. One that was started early is live on purpose.
      const wasDue = Date.parse(event.startTime) <= Date.now();
      if (event.status === 'Active' && wasDue && Date.parse(plan.startTime) > Date.now()) {
        event.status = 'Scheduled';
        event.liveSince = undefined;
        lastSeen.delete(event.id);
      }
    }
    Object.assign(event, plan, { channelName: null });
    changed(event);
    return view(event, user);
  });

  handle('deleteEvent', ({ user, params }) => {
    const event = managed(user, params.eventId);
    world.events.delete(event.id);
    changed(event);
  });

  handle('setEventInterest', ({ user, params, body }) => {
    const event = eventFor(user, params.eventId);
    const others = event.interestedIds.filter((id) => id !== user.id);
    event.interestedIds = body.interested ? [...others, user.id] : others;
    changed(event);
    return view(event, user);
  });

  handle('startEvent', ({ user, params }) => {
    const event = managed(user, params.eventId);
    if (event.status !== 'Scheduled') throw badRequest('This event has started already.');
    if (hasNoRoom(event))
      throw badRequest('Its voice channel was deleted. Edit the event and choose another.');
    start(event, user.id);
    return view(event, user);
  });

  handle('endEvent', ({ user, params }) => {
    const event = managed(user, params.eventId);
    if (event.status !== 'Active') throw badRequest('This event is not live.');
    return view(end(event), user);
  });

  // The address that people share; the page takes what it is to open from its query.
  app.get<{ Params: { eventId: string } }>('/events/:eventId', ({ params }, reply) =>
    reply.redirect(`/?event=${encodeURIComponent(params.eventId)}`),
  );
}
