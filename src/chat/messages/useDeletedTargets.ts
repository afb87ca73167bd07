import { useEffect } from 'react';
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

/** Someone may delete the message that the person answers or edits. Their words then go on without it. */
export function useDeletedTargets({ messages, complete, edits, draft, say }: DeletedTargetsOptions): void {
  useEffect(() => {
    const first = messages[0]?.id ?? Number.POSITIVE_INFINITY;
    // What is older than all that is loaded may still be there.
    const isDeleted = (id: number) => (complete || id > first) && !findMessage(messages, id);

    const { replyTo } = draft.getState();
    if (replyTo && isDeleted(replyTo.id)) {
      draft.reply(null);
      say('The message you were answering was deleted.');
    }
    for (const [id, { text, original }] of Object.entries(edits.edits)) {
      if (!isDeleted(Number(id))) continue;
      edits.cancel(Number(id));
      if (text === original) continue;
      draft.write([text, draft.getState().text].filter(Boolean).join('\n'));
      say('The message you were editing was deleted. Your text is below.');
    }
  });
}
