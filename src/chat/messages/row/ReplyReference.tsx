/*
 * Draws a button that shows whom and what a message answers, or that the original was deleted, and
 * calls `onJump` when clicked.
 */
import { CornerUpRight } from 'lucide-react';
import { plainWords } from '@/core/messages/marks';
import type { MessageRecord } from '@/core/wire/messages';
import styles from './ReplyReference.module.css';

interface ReplyReferenceProps {
  message: MessageRecord;
  /** Null when the answered message was deleted. */
  words: string | null;
  onJump: () => void;
}

/** What a message answers. */
export function ReplyReference({ message, words, onJump }: ReplyReferenceProps) {
  // Only null counts as deleted; an empty string still shows the author.
  return (
    <button
      type="button"
      className={styles.reference}
      title="Jump to replied message"
      onClick={(event) => {
        // Keeps the click from also reaching React handlers on the elements around the button.
        event.stopPropagation();
        onJump();
      }}
    >
      <CornerUpRight className="s" aria-hidden />
      {words !== null ? (
        <>
          <b>{message.replyToAuthor}</b>
          <span className="cut">{plainWords(words)}</span>
        </>
      ) : (
        <i>Original message was deleted</i>
      )}
    </button>
  );
}
