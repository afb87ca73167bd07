import { SendHorizontal } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { UnsureDelivery } from '@/core/messages/UnsureDelivery';
import { directDelivery } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import { IconButton } from '@/core/ui/IconButton';
import { MAX_MESSAGE_LENGTH } from '@/core/wire/messages';

interface ProfileQuickMessageProps {
  userId: string;
  name: string;
  onSent: () => void;
}

/** A line to a person without leaving where one is. */
export function ProfileQuickMessage({ userId, name, onSent }: ProfileQuickMessageProps) {
  const [text, setText] = useState('');
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string>();

  function done() {
    setText('');
    onSent();
  }

  async function send(event: FormEvent) {
    event.preventDefault();
    const content = text.trim();
    if (!content || busy) return;
    setBusy(true);
    setError(undefined);
    try {
      const conversationId = await useSocialStore.getState().openDm(userId);
      if (conversationId) {
        await directDelivery(conversationId)(content, null, null);
        done();
      } else {
        setError('Could not open the conversation.');
      }
    } catch (reason) {
      console.warn('[profile] Could not send a message', reason);
      setError('Could not send the message. Please try again.');
      // Else trying again would send it twice.
      if (reason instanceof UnsureDelivery) void reason.arrived.then((arrived) => arrived && done());
    }
    setBusy(false);
  }

  return (
    <form className="profile-quick-msg" onSubmit={send}>
      <span className="input">
        <input
          value={text}
          maxLength={MAX_MESSAGE_LENGTH}
          placeholder={`Message @${name}`}
          aria-label={`Message ${name}`}
          readOnly={busy}
          autoComplete="off"
          onChange={(event) => setText(event.target.value)}
        />
        <IconButton
          type="submit"
          label={`Send message to ${name}`}
          icon={<SendHorizontal />}
          disabled={busy || !text.trim()}
        />
      </span>
      {error && (
        <small className="friend-request-error" role="alert">
          {error}
        </small>
      )}
    </form>
  );
}
