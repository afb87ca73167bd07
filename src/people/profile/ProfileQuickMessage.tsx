import { SendHorizontal } from 'lucide-react';
import type { FormEvent } from 'react';
import { settledDelivery } from '@/core/messages/assuredDelivery';
import { directDelivery } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import { useKeptText } from '@/core/state/useKeptText';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { MAX_MESSAGE_LENGTH } from '@/core/wire/messages';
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
  const { busy, error, run } = useAction(place);

  function send(event: FormEvent) {
    event.preventDefault();
    const content = text.trim();
    if (!content) return;
    void run(
      async (isOpen) => {
        const conversationId = await useSocialStore.getState().openDm(userId);
        if (!conversationId) throw NO_CONVERSATION;
        await directDelivery(conversationId, settledDelivery)(content, null, null);
        setText('');
        if (isOpen()) onSent();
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
          value={text}
          maxLength={MAX_MESSAGE_LENGTH}
          placeholder={`Message @${name}`}
          aria-label={`Message ${name}`}
          readOnly={busy}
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
