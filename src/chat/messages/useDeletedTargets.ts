import { useEffect } from 'react';
import { useStore } from 'zustand';
import { findMessage } from '@/core/messages/messageLists';
import type { MessageRecord } from '@/core/wire/messages';
import type { Draft } from '../composer/draft';
import type { useMessageEdits } from './useMessageEdits';

interface DeletedTargetsOptions {
  messages: MessageRecord[];
  /** The oldest message is loaded. */
  complete: boolean;
  edits: ReturnType<typeof useMessageEdits>;
  draft: Draft;
  say: (text: string) => void;
}

/** What is older than all that is loaded may still be there. */
export const isDeleted = (id: number, messages: MessageRecord[], complete: boolean): boolean =>
  (complete || id > (messages[0]?.id ?? Number.POSITIVE_INFINITY)) && !findMessage(messages, id);

/** Someone may delete the message that the person answers or edits. Their words then go on without it. */
export function useDeletedTargets({ messages, complete, edits, draft, say }: DeletedTargetsOptions): void {
  // Also one that comes back with words on their way, which the server refuses for its sake.
  const replyTo = useStore(draft, (state) => state.replyTo);
  const voice = useStore(draft, (state) => state.unsentVoice);
  useEffect(() => {
    const isGone = (answered?: MessageRecord | null) =>
      !!answered && isDeleted(answered.id, messages, complete);
    if (isGone(replyTo)) draft.reply(null);
    if (voice && isGone(voice.replyTo)) draft.keepVoice({ ...voice, replyTo: null });
    if (isGone(replyTo) || isGone(voice?.replyTo)) say('The message you were answering was deleted.');
    for (const [id, { text, original }] of Object.entries(edits.edits)) {
      const message = findMessage(messages, Number(id));
      if (message && edits.hasArrived(message)) edits.cancel(message.id);
      if (!isDeleted(Number(id), messages, complete)) continue;
      const wasOpen = edits.cancel(Number(id));
      if (text === original) continue;
      if (wasOpen) draft.write([text, draft.getState().text].filter(Boolean).join('\n'));
      say('The message you were editing was deleted. Your text is below.');
    }
  });
}
