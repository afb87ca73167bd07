import { SendHorizontal } from 'lucide-react';
import { type FormEvent, useEffect, useRef } from 'react';
import { hasArrived, sendingNow, settledDelivery } from '@/core/messages/assuredDelivery';
import { directDelivery, directHistory } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import { useKeptText } from '@/core/state/useKeptText';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { writesDuring } from '@/core/ui/writesDuring';
import { MAX_MESSAGE_LENGTH, type MessageRecord } from '@/core/wire/messages';
import { ProfileError } from './ProfileError';
import styles from './ProfileQuickMessage.module.css';

const NO_CONVERSATION = new Error('Could not open the conversation.');

interface ProfileQuickMessageProps {
  userId: string;
  name: string;
  onSent: () => void;
}

/** A line to a person without leaving where one is. */
export function ProfileQuickMessage({ userId, name, onSent }: ProfileQuickMessageProps) {
  const place = `profile message ${userId}`;
  const [text, setText] = useKeptText(place);
  /** What is on its way, and where. */
  const [sent, setSent] = useKeptText(`sent as ${place}`);
  const { busy, error, run } = useAction(place);
  const field = useRef<HTMLInputElement>(null);

  /** What was typed meanwhile stays. */
  const takeOut = (content: string) =>
    setText((now) => {
      const rest = now.trimStart();
      return rest.startsWith(content) ? rest.slice(content.length).trimStart() : now;
    });

  // Whoever reloaded before the answer came would otherwise find the words here, and send them twice.
  useEffect(() => {
    if (!sent || busy) return;
    const { conversationId, content, sending } = JSON.parse(sent);
    void run(async () => {
      const isThis = (message: MessageRecord) => message.content === content;
      if (await hasArrived(directHistory(conversationId), sending, isThis)) takeOut(content);
      setSent('');
    }, '');
  });

  async function deliver(content: string) {
    const conversationId = await useSocialStore.getState().openDm(userId);
    if (!conversationId) throw NO_CONVERSATION;
    const sending = sendingNow(directHistory(conversationId));
    setSent(JSON.stringify({ conversationId, content, sending }));
    try {
      await directDelivery(conversationId, settledDelivery)(content, null, null);
      takeOut(content);
    } finally {
      setSent('');
    }
  }

  function send(event: FormEvent) {
    event.preventDefault();
    const content = text.trim();
    if (!content) return;
    // Letters typed on in the middle of this message would be sent with it once more.
    field.current?.setSelectionRange(text.length, text.length);
    void run(
      async (isOpen) => {
        // On a slow line, people go on to a sticky note: the conversation would get the rest of it.
        const isWriting = await writesDuring(deliver(content));
        if (isOpen() && !isWriting) onSent();
      },
      (reason) => {
        if (reason === NO_CONVERSATION) return NO_CONVERSATION.message;
        console.warn('[profile] Could not send a message', reason);
        return 'Could not send the message. Please try again.';
      },
      `Your message to ${name} was not sent`,
    );
  }

  return (
    <form className={styles.form} onSubmit={send}>
      <span className="input">
        <input
          ref={field}
          value={text}
          maxLength={MAX_MESSAGE_LENGTH}
          placeholder={`Message @${name}`}
          aria-label={`Message ${name}`}
          autoComplete="off"
          onChange={(event) => setText(event.target.value)}
          onKeyDown={sendNoHalf}
        />
        <IconButton
          type="submit"
          label={`Send message to ${name}`}
          icon={<SendHorizontal />}
          disabled={busy || !text.trim()}
        />
      </span>
      <ProfileError text={error} />
    </form>
  );
}
