import type { ScheduledMessage } from '@/core/wire/records';

export interface ScheduledMessagesBarProps {
  items: ScheduledMessage[];
  onChanged: () => void;
}

export function ScheduledMessagesBar(_props: ScheduledMessagesBarProps) {
  return null;
}
