import { CalendarDays, MapPin, Users, Volume2 } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import { useMinute } from '@/core/ui/hooks/useMinute';
import type { ServerEvent } from '@/core/wire/events';
import { eventWhenLabel, repeatLabel } from './eventTimes';
import './events.css';

export function EventWhen({ event }: { event: Pick<ServerEvent, 'status' | 'startTime' | 'frequency'> }) {
  useMinute();
  const isLive = event.status === 'Active';
  const repeats = repeatLabel(event);
  return (
    <span className={cx('event-when', isLive && 'live')}>
      {isLive ? <i className="event-pulse" /> : <CalendarDays className="s" aria-hidden />}
      {eventWhenLabel(event)}
      {repeats && <span className="event-repeats"> · {repeats}</span>}
    </span>
  );
}

export type EventLocation = Pick<ServerEvent, 'locationType' | 'channelName' | 'externalLocation'>;

export function EventPlace({ event }: { event: EventLocation }) {
  const isVoice = event.locationType === 'Voice';
  const Icon = isVoice ? Volume2 : MapPin;
  const place = (isVoice ? event.channelName : event.externalLocation) ?? '';
  return (
    <span className="event-fact" title={place}>
      <Icon className="s" aria-hidden />
      <span className="cut">{place}</span>
    </span>
  );
}

export function EventInterest({ event }: { event: Pick<ServerEvent, 'interestedCount'> }) {
  return (
    <span className="event-fact num" title={`${event.interestedCount} interested`}>
      <Users className="s" aria-hidden />
      {event.interestedCount}
    </span>
  );
}
