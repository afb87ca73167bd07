/*
 * Supplies the current server's events and sums them up in one line. useServerEvents gives the
 * list, focusedEvent picks one from it, and eventsLine turns that choice into text.
 */
import { useServersStore } from '@/core/servers/serversStore';
import { localFormat } from '@/core/ui/localFormat';
import type { ServerEvent } from '@/core/wire/events';
import { useEventsStore } from '@/servers/events/eventsStore';

/**
 * One shared array, since a new [] from the selector would count as a change on every call.
 */
const NONE: ServerEvent[] = [];

/** Events of the current server. */
export function useServerEvents(): ServerEvent[] {
  const currentId = useServersStore((state) => state.currentId);
  // After a switch of server, the events still held for the former one are kept back until the ids
  // match.
  return useEventsStore(({ events, serverId }) => (serverId === currentId ? events : NONE));
}

/** The one to draw attention to: what is live, else what starts first. */
export function focusedEvent(events: ServerEvent[]): ServerEvent | undefined {
  // filter makes a new array, so sorting does not reorder the store's own list.
  return (
    events.find(({ status }) => status === 'Active') ??
    events
      .filter(({ status }) => status === 'Scheduled')
      .sort((a, b) => Date.parse(a.startTime) - Date.parse(b.startTime))[0]
  );
}

const startFormat = localFormat({
  weekday: 'short',
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: '2-digit',
});

/**
 * With three events that are neither active nor scheduled there is none to focus on, and the line
 * reads "3 events · View calendar".
 */
export function eventsLine(events: ServerEvent[]): string {
  const event = focusedEvent(events);
  if (event)
    return event.status === 'Active' ? 'Happening now' : startFormat.format(new Date(event.startTime));
  return events.length ? `${events.length} events · View calendar` : 'Plan something together';
}
