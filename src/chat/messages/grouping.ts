import { localFormat } from '@/core/ui/localFormat';
import type { MessageRecord } from '@/core/wire/messages';

const GROUP_MS = 300_000;
const DAY_MS = 86_400_000;

const longDate = localFormat({ year: 'numeric', month: 'long', day: 'numeric' });

const midnight = (time: Date) => new Date(time.getFullYear(), time.getMonth(), time.getDate()).getTime();

export function isSameDay(a: string | Date, b: string | Date): boolean {
  return midnight(new Date(a)) === midnight(new Date(b));
}

export function daySeparatorLabel(time: string | Date, now = new Date()): string {
  const day = new Date(time);
  if (Number.isNaN(day.getTime())) return '';
  // Rounded, as a day on which the clocks change has 23 or 25 hours.
  const daysAgo = Math.round((midnight(now) - midnight(day)) / DAY_MS);
  if (daysAgo === 0) return 'Today';
  return daysAgo === 1 ? 'Yesterday' : longDate.format(day);
}

type Grouped = Pick<MessageRecord, 'authorId' | 'createdAt' | 'systemType' | 'replyToId'>;

/** Whether a message continues the one before it, without a name and face of its own. */
export function shouldGroupMessages(
  previous: Grouped | undefined,
  message: Grouped,
  startsDay: boolean,
): boolean {
  if (!previous || startsDay || previous.systemType || message.systemType || message.replyToId) return false;
  if (previous.authorId !== message.authorId) return false;
  const gapMs = Date.parse(message.createdAt) - Date.parse(previous.createdAt);
  return gapMs >= 0 && gapMs <= GROUP_MS;
}
