import { CornerUpRight } from 'lucide-react';
import type { MessageRecord } from '@/core/wire/messages';

/** What a message answers. */
export function ReplyReference({ message, onJump }: { message: MessageRecord; onJump: () => void }) {
  return (
    <button
      type="button"
      className="reply-ref"
      title="Jump to replied message"
      onClick={(event) => {
        event.stopPropagation();
        onJump();
      }}
    >
      <CornerUpRight className="s" aria-hidden />
      {message.replyToAuthor ? (
        <>
          <b>{message.replyToAuthor}</b>
          <span className="cut">{message.replyToContent}</span>
        </>
      ) : (
        <i>Original message was deleted</i>
      )}
    </button>
  );
}
