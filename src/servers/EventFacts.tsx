/*
 * Small inline labels for one server event: its time, its place and the number of people
 * interested. They hold no state and draw only from the event passed in, so each can be used
 * alone.
 */
import { CalendarDays, Users, Volume2 } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import type { ServerEvent } from '@/core/wire/events';
import { eventWhenLabel } from './eventTimes';
import './events.css';

export function EventWhen({ event }: { event: ServerEvent }) {
  return (
    <span className={cx('event-when', event.status === 'Active' && 'live')}>
      <CalendarDays className="s" aria-hidden />
      {eventWhenLabel(event)}
    </span>
  );
}

/**
 * Only 'Voice' shows a channel name. Every other location type falls through to externalLocation,
 * so a new type would be shown that way too.
 */
export function EventPlace({ event }: { event: ServerEvent }) {
  if (event.locationType === 'Voice') {
    return (
      <span className="event-fact">
        <Volume2 className="s" aria-hidden />
        <span className="cut">{event.channelName}</span>
      </span>
    );
  }
  return (
    <span className="event-fact">
      <span className="cut">📍 {event.externalLocation}</span>
    </span>
  );
}

export function EventInterest({ event }: { event: ServerEvent }) {
  return (
    <span className="event-fact num" title={`${event.interestedCount} interested`}>
      <Users className="s" aria-hidden />
      {event.interestedCount}
    </span>
  );
}
