import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/records';

const NONE: ScheduledMessage[] = [];

/** What the person has scheduled for a place. */
export function useScheduledMessages(_target: ScheduleTarget): {
  items: ScheduledMessage[];
  refresh: () => void;
} {
  return { items: NONE, refresh: () => undefined };
}
