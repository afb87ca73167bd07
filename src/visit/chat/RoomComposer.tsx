/*
 * Holds the field in which people write to the room, with its emoji picker and the button that
 * opens the history. The draft is kept by room, next to a record of the message on its way, so
 * both outlast the component. A send writes the record, waits for the session and then cuts the
 * sent text from the draft; if the answer never reached this component, an effect does so once the
 * message turns up in the visit store.
 */
import { ArrowUp, MessageSquare, SmilePlus } from 'lucide-react';
import { type FormEvent, type RefObject, useEffect, useState } from 'react';
import { ReactionPicker } from '@/chat/lazyPieces';
import { failureText } from '@/core/api/failureText';
import { useLastWords } from '@/core/notifications/useLastWords';
import { useKeptText } from '@/core/state/useKeptText';
import { IconButton } from '@/core/ui/IconButton';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { isPosted } from '@/rooms/session/roomChat';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';
import styles from './RoomChatPanel.module.css';
import { roomGone } from './roomGone';

/** As the server counts: in UTF-16 units. */
const MAX_LENGTH = 500;

interface RoomComposerProps {
  session: VisitSession;
  field: RefObject<HTMLInputElement | null>;
  /** The history is shown. */
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  onError: (text: string) => void;
}

export function RoomComposer({ session, field, isOpen, onOpenChange, onError }: RoomComposerProps) {
  const [draft, setDraft] = useKeptText(`room ${session.channelId}`);
  /** What is on its way, and the newest message before it. */
  const [sent, setSent] = useKeptText(`sent to room ${session.channelId}`);
  // Not kept, unlike the record: a composer mounted anew starts with false and may look for the
  // message.
  const [isSending, setSending] = useState(false);
  // Read once on mounting, because the voice store may have dropped the server by the time the
  // words are checked for being lost.
  const [serverId] = useState(() => useVoiceStore.getState().serverId);
  useLastWords({
    title: 'The room you were writing in is gone',
    words: draft.trim(),
    isLost: () => !!serverId && roomGone(serverId, session.channelId),
  });
  const [picker, setPicker] = useState<DOMRect | null>(null);
  const messages = useVisitStore((state) => state.messages);
  const count = messages.length;

  /** What was typed meanwhile is for the next message. */
  const takeOut = (text: string) => {
    // With Hello sent and Hello again in the field, again is left. If the beginning was changed
    // meanwhile, the draft stays whole.
    setDraft((now) => (now.startsWith(text) ? now.slice(text.length).trimStart() : now));
    setSent('');
  };

  // Whoever left or reloaded before the answer came learns on the way back in that it has arrived.
  useEffect(() => {
    // During a send, send itself clears the draft. The effect runs after each render, and ends its
    // own work by emptying the record.
    if (!sent || isSending) return;
    const { text, lastId } = JSON.parse(sent);
    if (isPosted(text, lastId, session.userId, messages)) takeOut(text);
  });

  async function send(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    // A blank draft has no send button, but Enter can still submit the form.
    if (!draft.trim() || isSending) return;
    // React clears currentTarget once the handler has returned, so it is taken before the await.
    const form = event.currentTarget;
    // Letters typed on in the middle of this message would be sent with it once more.
    field.current?.setSelectionRange(draft.length, draft.length);
    setSending(true);
    onError('');
    // Before the history is there, something older may say the same.
    const isKnown = count > 0 || session.chat.chatHistoryComplete;
    // An id of 0 stands for a complete but empty history.
    if (isKnown) setSent(JSON.stringify({ text: draft, lastId: messages.at(-1)?.id ?? 0 }));
    try {
      await session.chat.sendChat(draft);
      // This is the draft as it was on submitting; takeOut works on what the field holds now.
      takeOut(draft);
      // Whoever walks on meanwhile would write their steps here.
      const { activeElement } = document;
      if (activeElement !== document.body && !form.contains(activeElement)) return;
      onOpenChange(true);
      field.current?.focus();
    } catch (error) {
      // Draft and record both stay, so a message that did arrive can still be taken out later.
      onError(failureText(error, 'Could not send this message.'));
    } finally {
      setSending(false);
    }
  }

  function insert(emoji: string) {
    // maxLength doesn't bind values set by code. An emoji of 2 units still fits at 498, but at 499
    // the draft stays as it is.
    setDraft((now) => (now.length + emoji.length > MAX_LENGTH ? now : now + emoji));
    setPicker(null);
    field.current?.focus();
  }

  return (
    <form className={styles.say} onSubmit={send}>
      <input
        ref={field}
        value={draft}
        maxLength={MAX_LENGTH}
        aria-label="Say something to the room"
        placeholder="Say something"
        autoComplete="off"
        onChange={(event) => setDraft(event.target.value)}
        onKeyDown={sendNoHalf}
      />
      <IconButton
        icon={<SmilePlus />}
        label="Insert emoji"
        aria-expanded={picker !== null}
        onClick={(event) => setPicker(picker ? null : event.currentTarget.getBoundingClientRect())}
      />
      {draft.trim() && (
        <button
          type="submit"
          className={`ib ${styles.send}`}
          title="Send message"
          aria-label="Send room message"
          disabled={isSending}
        >
          <ArrowUp />
        </button>
      )}
      <IconButton
        icon={<MessageSquare />}
        label="Room chat"
        className={isOpen ? 'on' : undefined}
        aria-expanded={isOpen}
        onClick={() => onOpenChange(!isOpen)}
      >
        {!isOpen && count > 0 && <span className={styles.count}>{count}</span>}
      </IconButton>
      {picker && <ReactionPicker anchor={picker} onPick={insert} onClose={() => setPicker(null)} />}
    </form>
  );
}
