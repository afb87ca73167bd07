/*
 * Takes what one writes, attaches, pastes or picks as an emoji and sends it to the conversation.
 * The text lives in the draft store under the conversation's id, so it can be put back there after
 * a failed send. Text and files both go through post, which ends the reply and tells the parent
 * once the store has accepted the message. Errors from either way show in the same note above the
 * field.
 */
import { Paperclip, SendHorizontal, SmilePlus, X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { ReactionPicker } from '@/chat/lazyPieces';
import { isComposingText } from '@/chat/messages/isComposingText';
import { useAutoGrowTextarea } from '@/chat/text/useAutoGrowTextarea';
import { useTextFormatting } from '@/chat/text/useTextFormatting';
import { failureText } from '@/core/api/failureText';
import { uploadFile } from '@/core/api/upload';
import { useSocialStore } from '@/core/social/socialStore';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import type { Attachment, DirectMessage, PersonSummary } from '@/core/wire/records';
import './DmComposer.css';
import { draftOf, setDraft, useDraft } from './drafts';

const MAX_TEXT_LENGTH = 4000;
/** The other side shows someone typing for a little longer than this. */
const TYPING_SPACING_MS = 2500;

interface DmComposerProps {
  conversationId: string;
  other: PersonSummary;
  replyTo: DirectMessage | null;
  replyName: string;
  onCancelReply: () => void;
  onSent: () => void;
  /** Starts to edit the person's newest message; false when there is none. */
  onEditLast: () => boolean;
}

/** Where one writes to the other person. */
export function DmComposer(props: DmComposerProps) {
  const { conversationId, other, replyTo, onCancelReply } = props;
  const [text, setText] = useDraft(conversationId);
  const [error, setError] = useState<string>();
  const [uploading, setUploading] = useState(false);
  const [emojiAnchor, setEmojiAnchor] = useState<DOMRect>();
  const input = useRef<HTMLTextAreaElement>(null);
  const files = useRef<HTMLInputElement>(null);
  const formatting = useTextFormatting(input, text, setText);
  const announceTyping = useTypingAnnouncer(conversationId);
  const isPhone = useMediaQuery();
  useAutoGrowTextarea(input, text);

  // Runs at first and again when the reply or the kind of screen changes, so choosing a message to
  // reply to brings one straight to the field, even on a phone.
  useEffect(() => {
    // On phones the keyboard would cover what one came to read.
    if (replyTo || !isPhone) input.current?.focus({ preventScroll: true });
  }, [replyTo, isPhone]);

  // Failures are left to the callers. As sendDm is awaited first, a message that fails neither
  // ends the reply nor reports itself as sent, and the next attempt still answers the same
  // message.
  async function post(content: string, attachment: Attachment | null) {
    setError(undefined);
    await useSocialStore.getState().sendDm(conversationId, content, attachment, replyTo?.id ?? null);
    onCancelReply();
    props.onSent();
  }

  async function send() {
    // Only the trimmed text is sent, and text of nothing but spaces or line breaks is not sent at
    // all, even by Enter, which does not go through the disabled button.
    const content = text.trim();
    if (!content) return;
    // Emptied before the wait, so that one can write the next message while this one is on its
    // way.
    setText('');
    try {
      await post(content, null);
    } catch (reason) {
      // The draft is read afresh below, since text is still what it was when sending began. If
      // 'Hi' fails and 'there' has been begun since, the field holds 'Hi' and, on the next line,
      // 'there'. The id is the one it was sent with, so the words return to their own
      // conversation.
      setError(failureText(reason, 'The message was not sent.'));
      // What has been begun meanwhile stays, below what comes back.
      setDraft(conversationId, [content, draftOf(conversationId)].filter(Boolean).join('\n'));
    }
  }

  // Each file becomes a message without text; what stands in the field stays there. All files of
  // one choice answer the same message, because replyTo keeps its value for this call even after
  // the first post has ended the reply.
  async function sendFiles(chosen: File[]) {
    setUploading(true);
    try {
      // One after another, so they arrive in the order chosen. The first failure ends the loop: if
      // the second of three fails, the first has been sent and the third is not tried.
      for (const file of chosen) await post('', await uploadFile(file));
    } catch (reason) {
      setError(failureText(reason, 'The file was not sent.'));
    }
    // Reached after a failure too, as the catch above does not throw again; otherwise the attach
    // button would stay disabled.
    setUploading(false);
  }

  function onKeyDown(event: KeyboardEvent) {
    // Must come first: the Enter that accepts a word from an input method would otherwise send the
    // message, and a key already used for formatting would act twice.
    if (isComposingText(event) || formatting.onFormatKeyDown(event)) return;
    if (event.key === 'Escape' && replyTo) {
      // Keeps this Escape from handlers further out, so that it ends the reply and nothing else.
      event.stopPropagation();
      onCancelReply();
    } else if (event.key === 'ArrowUp' && !text) {
      // The arrow loses its usual effect only when editing has really begun.
      if (props.onEditLast()) event.preventDefault();
    } else if (event.key === 'Enter' && !event.shiftKey) {
      // Without this the field would also take a line break. With Shift held, this branch is
      // skipped and the break goes in.
      event.preventDefault();
      void send();
    }
  }

  return (
    <div className="dm-composer">
      {formatting.toolbar}
      {error && <ErrorNote>{error}</ErrorNote>}
      {replyTo && (
        <p className="dm-replying">
          <span className="cut">
            Replying to <b>{props.replyName}</b> {replyTo.content}
          </span>
          <IconButton size="s" label="Cancel reply" icon={<X className="s" />} onClick={onCancelReply} />
        </p>
      )}
      <div className="dm-composer-line">
        <IconButton
          label="Attach files"
          icon={<Paperclip />}
          disabled={uploading}
          onClick={() => files.current?.click()}
        />
        <input
          ref={files}
          type="file"
          multiple
          hidden
          onChange={({ target }) => {
            // The files are copied into an array before the value is cleared, since clearing it
            // empties the input's own list.
            void sendFiles([...(target.files ?? [])]);
            // Choosing the same file again is a change, too.
            target.value = '';
          }}
        />
        <textarea
          ref={input}
          rows={1}
          value={text}
          maxLength={MAX_TEXT_LENGTH}
          placeholder={uploading ? 'Sending file…' : `Message @${other.displayName}`}
          aria-label={`Message ${other.displayName}`}
          onChange={(event) => {
            setText(event.target.value);
            announceTyping();
          }}
          onKeyDown={onKeyDown}
          onSelect={formatting.onSelect}
          onBlur={formatting.onBlur}
          onPaste={(event) => {
            const pasted = [...event.clipboardData.files];
            // Pasted text brings no files and is left to the browser.
            if (pasted.length === 0) return;
            event.preventDefault();
            void sendFiles(pasted);
          }}
        />
        <IconButton
          label="Emoji"
          icon={<SmilePlus />}
          onClick={({ currentTarget }) =>
            setEmojiAnchor(emojiAnchor ? undefined : currentTarget.getBoundingClientRect())
          }
        />
        <IconButton
          className="dm-send"
          label="Send message"
          icon={<SendHorizontal />}
          disabled={!text.trim()}
          onClick={() => void send()}
        />
      </div>
      {emojiAnchor && (
        <ReactionPicker
          anchor={emojiAnchor}
          onClose={() => setEmojiAnchor(undefined)}
          onPick={(emoji) => {
            formatting.wrap(emoji, '');
            setEmojiAnchor(undefined);
          }}
        />
      )}
    </div>
  );
}

/**
 * Lets the first keystroke through and then at most one in each spacing. With keystrokes at 0,
 * 1000 and 2600 ms, the first and the last are announced. The time is kept in a ref, so it
 * outlasts renders without causing any.
 */
function useTypingAnnouncer(conversationId: string): () => void {
  const lastAt = useRef(0);
  return () => {
    if (Date.now() - lastAt.current < TYPING_SPACING_MS) return;
    // Noted before the call and without waiting for it, so keystrokes during a slow request do not
    // start another.
    lastAt.current = Date.now();
    void useSocialStore.getState().notifyDmTyping(conversationId);
  };
}
