/*
 * Draws nothing for the message it is given.
 */
import type { ChatMessage } from '@/core/wire/records';

export function RemindMeDialog(_props: { message: ChatMessage; onClose: () => void }) {
  return null;
}
