import type { RefObject } from 'react';
import type { MessageRecord } from '@/core/wire/messages';
import type { ComposerHandle } from '../composer/Composer';
import type { Draft } from '../composer/draft';
import type { useMessageEdits } from './useMessageEdits';

/** What rows ask for that concerns the person's own words: edits, and replies from the composer below. */
export function writingHandlers(
  edits: ReturnType<typeof useMessageEdits>,
  draft: Draft,
  composer: RefObject<ComposerHandle | null>,
) {
  return {
    onStartEdit: edits.start,
    onCancelEdit({ id }: MessageRecord) {
      edits.cancel(id);
      composer.current?.focus();
    },
    onSaveEdit(message: MessageRecord) {
      // A box that stays open asks for another Enter, which would send what is half written below.
      void edits.save(message, () => composer.current?.focus());
    },
    setEditDraft: ({ id }: MessageRecord, text: string) => edits.write(id, text),
    onReply(message: MessageRecord) {
      draft.reply(message);
      composer.current?.focus();
    },
  };
}
