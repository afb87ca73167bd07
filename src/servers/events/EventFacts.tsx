/*
 * Turns single facts of an event into an icon with a few words, for cards, the detail window and
 * the hover card. The parts ask only for the fields they read, so an unfinished event or a bare
 * count is enough.
 */
import { CalendarDays, MapPin, Users, Volume2 } from 'lucide-react';
import type { ComponentProps } from 'react';
import { cx } from '@/core/ui/cx';
import { useMinute } from '@/core/ui/hooks/useMinute';
import type { ServerEvent } from '@/core/wire/events';
import styles from './EventFacts.module.css';
import { eventWhenLabel, repeatLabel } from './eventTimes';

export function EventWhen({ event }: { event: Pick<ServerEvent, 'status' | 'startTime' | 'frequency'> }) {
  // Called without using a result: eventWhenLabel reads the clock itself, so a label such as
  // "Starting in 5m" goes stale unless the component renders again.
  useMinute();
  const isLive = event.status === 'Active';
  const repeats = repeatLabel(event);
  return (
    <span className={cx(styles.when, isLive && styles.live)}>
      {isLive ? <i className={styles.pulse} /> : <CalendarDays className="s" aria-hidden />}
      {eventWhenLabel(event)}
      {repeats && <span className={styles.repeats}> · {repeats}</span>}
    </span>
  );
}

/** An icon with a few words. */
export const EventFact = ({ className, ...props }: ComponentProps<'span'>) => (
  <span {...props} className={cx(styles.fact, className)} />
);

export type EventLocation = Pick<ServerEvent, 'locationType' | 'channelName' | 'externalLocation'>;

export function EventPlace({ event }: { event: EventLocation }) {
  const isVoice = event.locationType === 'Voice';
  const Icon = isVoice ? Volume2 : MapPin;
  // The location type alone picks the field, so an outside place left on a voice event is ignored.
  // A missing value becomes an empty string for both the title and the text.
  const place = (isVoice ? event.channelName : event.externalLocation) ?? '';
  return (
    <EventFact title={place}>
      <Icon className="s" aria-hidden />
      <span className="cut">{place}</span>
    </EventFact>
  );
}

export function EventInterest({ event }: { event: Pick<ServerEvent, 'interestedCount'> }) {
  return (
    <EventFact className="num" title={`${event.interestedCount} interested`}>
      <Users className="s" aria-hidden />
      {event.interestedCount}
    </EventFact>
  );
}
