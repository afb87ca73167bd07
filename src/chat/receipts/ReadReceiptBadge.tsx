import type { ReadReceipt } from '@/core/wire/records';

export interface ReadReceiptBadgeProps {
  readers: readonly ReadReceipt[] | undefined;
  people: ReadonlyMap<string, { avatarUrl: string | null; accentColor: string | null }>;
}

/** Whether and by whom a message was seen. */
export function ReadReceiptBadge(_props: ReadReceiptBadgeProps) {
  return null;
}
