import type { ScheduleTarget } from '@/core/wire/records';

export interface SendLaterButtonProps {
  target: ScheduleTarget;
  /** What is written so far. */
  text: string;
  disabled: boolean;
  className?: string;
  onScheduled: () => void;
}

export function SendLaterButton(_props: SendLaterButtonProps) {
  return null;
}
