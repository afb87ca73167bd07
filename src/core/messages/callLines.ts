/** The lines that calls leave in a conversation. Their author is whoever called. */
import type { DirectMessage } from '@/core/wire/social';

type Line = Pick<DirectMessage, 'systemType'> & Partial<Pick<DirectMessage, 'callDurationSeconds'>>;

/** How the call ended that a message tells of; null for all other messages. */
export function callOutcome({
  systemType,
  callDurationSeconds,
}: Line): 'answered' | 'declined' | 'missed' | null {
  if (!systemType?.startsWith('call')) return null;
  if (systemType === 'call-declined') return 'declined';
  return systemType === 'call' && typeof callDurationSeconds === 'number' ? 'answered' : 'missed';
}

/** Whether a message is news to a person who has not read it. Nobody needs to hear of a call they took or declined. */
export function isNewsTo(
  userId: string | undefined,
  message: Line & Pick<DirectMessage, 'authorId'>,
): boolean {
  const outcome = callOutcome(message);
  return message.authorId !== userId && outcome !== 'answered' && outcome !== 'declined';
}
