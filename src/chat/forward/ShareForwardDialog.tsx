/*
 * Offers conversations and channels, and when sharing friends too, and sends to the chosen ones in
 * turn. With onShare, comment and content go out as one text; without it the comment is a message
 * of its own, followed by a copy of the source. A place leaves the selection once it is served.
 * The first failure ends the run, shows its reason and leaves the rest chosen, so that another
 * press of Send goes on from there; when nothing fails the dialog closes itself.
 */
import { Check, Hash } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useChatStore } from '@/core/chat/chatStore';
import { settledDelivery } from '@/core/messages/assuredDelivery';
import { plainWords } from '@/core/messages/marks';
import { useLastWordsInWindow } from '@/core/notifications/useLastWords';
import { directDelivery } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import { useKeptText } from '@/core/state/useKeptText';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { initials } from '@/core/ui/initials';
import { SearchField } from '@/core/ui/SearchField';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ForwardAttachment } from '@/core/wire/messages';
import { channelDelivery } from '../channelDelivery';
import { isComposingText } from '../messages/isComposingText';
import { matchingDestinations, type ShareDestination, shareDestinations } from './destinations';
import styles from './ShareForwardDialog.module.css';
import { useShareChannels } from './useShareChannels';

const MAX_COMMENT_LENGTH = 2000;
const PREVIEW_LENGTH = 80;

export interface ForwardSource {
  content: string;
  attachment: ForwardAttachment | null;
  /** The name that copies show as their origin. */
  authorName: string;
  /**
   * Decides here how the preview words an attachment, and nothing about what is sent.
   */
  isImage: boolean;
  /** The message that is forwarded; the server names its author. */
  messageId?: number;
}

interface ShareForwardDialogProps {
  source: ForwardSource;
  /** Somebody has taken the message back since the dialog was opened. */
  isDeleted?: boolean;
  onClose: () => void;
  /** Posts a text to one destination, in place of forwarding a message. */
  onShare?: (kind: 'dm' | 'channel', id: string, text: string) => Promise<void>;
}

/**
 * An attachment hides the text in the preview. Text is measured after plainWords: 80 characters
 * are shown whole, of 81 the first 80 with an ellipsis.
 */
function previewOf({ attachment, isImage, ...source }: ForwardSource): string {
  const content = plainWords(source.content);
  if (attachment) return isImage ? '1 image' : attachment.name || '1 attachment';
  if (content.length <= PREVIEW_LENGTH) return content || 'Message';
  return `${content.slice(0, PREVIEW_LENGTH)}…`;
}

/** Sends a message, or something from the Watch area, to several places at once. */
export function ShareForwardDialog(props: ShareForwardDialogProps) {
  const { source, isDeleted, onShare } = props;
  const searchField = useRef<HTMLInputElement>(null);
  const [search, setSearch] = useState('');
  /** In the order of selection, which is the order of sending. */
  const [selected, setSelected] = useState<readonly string[]>([]);
  // Kept by message id, or by content where there is no id, so that the dialog finds its comment
  // again when it is opened anew for the same source.
  const [comment, setComment] = useKeptText(`comment on ${source.messageId ?? source.content}`);
  const [sending, setSending] = useState(false);
  const [error, setError] = useState<string | null>(null);
  /** Comments that arrived although their message did not: a second attempt leaves them out. */
  const arrivedComments = useRef(new Map<string, string>());

  // The run that send() has started last, handed to the hook so that it can tell how the sending
  // ended after the dialog is gone.
  const outcome = useRef<Promise<void>>(undefined);
  const leave = useLastWordsInWindow(props.onClose, {
    title: 'Your message was not sent',
    words: comment.trim(),
    outcome: outcome.current,
  });
  // The comment is emptied before leaving, or one that was sent or discarded would stand in the
  // field the next time.
  function close() {
    setComment('');
    leave();
  }

  const channels = useShareChannels(onShare && setError);
  const conversations = useSocialStore((state) => state.conversations);
  const friends = useSocialStore((state) => state.friends);
  // Friends without a conversation are offered for sharing alone, because share() can open one for
  // them and forward() cannot.
  const rows = useMemo(
    () => shareDestinations(conversations, channels, onShare ? friends : []),
    [conversations, channels, friends, onShare],
  );
  // The search narrows what is listed, not what is chosen: a selected row that it hides is still
  // sent to, since sendToAll looks it up in rows.
  const shown = matchingDestinations(rows, search);

  const toggle = (key: string) =>
    setSelected((keys) => (keys.includes(key) ? keys.filter((one) => one !== key) : [...keys, key]));
  // Works on the latest keys, because sendToAll calls it again and again from one render, whose
  // own list would bring back places already dropped.
  const drop = (key: string) => setSelected((keys) => keys.filter((one) => one !== key));

  // A friend without a conversation gets one first, as the delivery needs its id. Comment "Look"
  // and content "Soup" become one text with an empty line between them, so a failed attempt leaves
  // no half to remember.
  async function share({ kind, id, userId }: ShareDestination, words: string) {
    const placeId = userId ? (await api.openDm(userId)).id : id;
    const delivery = kind === 'dm' ? directDelivery : channelDelivery;
    const text = words ? `${words}\n\n${source.content}` : source.content;
    // The third argument is what does the sending here; the text is in it already, so what the
    // delivery passes to it is ignored.
    await delivery(placeId, settledDelivery, async () => onShare?.(kind, placeId, text))(text, null, null);
  }

  // Two deliveries, one after the other, so that the comment stands above the copy. Either may
  // fail, and the rest is then not tried.
  async function forward({ key, kind, id }: ShareDestination, words: string) {
    const { content, attachment, authorName, messageId } = source;
    const delivery = kind === 'dm' ? directDelivery : channelDelivery;
    const copy = kind === 'dm' ? useSocialStore.getState().forwardDm : useChatStore.getState().forward;
    // Compared by its words, not merely by place: if "Look" arrived and the copy failed, a second
    // attempt skips "Look", but sends the comment again when it has been changed to "Look here".
    if (words && arrivedComments.current.get(key) !== words) {
      await delivery(id, settledDelivery)(words, null, null);
      // Noted only after the delivery has succeeded, so that a comment that failed is tried again.
      arrivedComments.current.set(key, words);
    }
    await delivery(id, settledDelivery, () => copy(id, content, attachment, authorName, messageId))(
      content,
      attachment,
      null,
    );
    // With the copy there too the pair is complete. Were the note kept, choosing this place again
    // while others are still waiting would send the copy without its comment.
    arrivedComments.current.delete(key);
  }

  function send() {
    // Enter in the comment field comes here as well, past the disabled button, so both conditions
    // are tested again.
    if (selected.length === 0 || sending) return;
    if (isDeleted) return setError('The message was deleted.');
    // sendToAll runs up to its first await before this is assigned, but the render that its
    // setSending causes comes after the event, and so finds the new promise.
    outcome.current = sendToAll();
  }

  async function sendToAll() {
    setSending(true);
    setError(null);
    const words = comment.trim();
    try {
      // Goes through the selection as it was when sending began; dropping keys on the way does not
      // disturb the loop. One place at a time keeps the order and lets a failure spare those
      // behind it.
      for (const key of selected) {
        const row = rows.find((one) => one.key === key);
        if (row) await (onShare ? share(row, words) : forward(row, words));
        // Whoever has been served is no longer waiting, so that another attempt goes only to the rest.
        drop(key);
        // The key is dropped before this throws, so the place that is gone does not stop the next
        // attempt too.
        if (!row) {
          throw new Error('A selected destination is no longer available. Choose another destination.');
        }
      }
      close();
    } catch (reason) {
      setError(failureText(reason, 'Could not send. Please try again.'));
    } finally {
      setSending(false);
    }
  }

  return (
    <Dialog
      title={onShare ? 'Share Watch' : 'Forward To'}
      label={onShare ? 'Share Watch' : 'Forward message'}
      note="Select where you want to share this message."
      mark="fwd-overlay"
      className={styles.dialog}
      closeLabel="Close"
      initialFocus={searchField}
      busy={sending}
      unsaved={comment.trim() !== ''}
      // Whom it is for, which a call that is accepted would take along.
      needed={() => selected.length > 0}
      onClose={close}
    >
      <SearchField ref={searchField} label="Search" value={search} onChange={setSearch} />
      <div ref={settleMoved} className={styles.list}>
        {shown.map((row) => (
          <DestinationRow
            key={row.key}
            row={row}
            chosen={selected.includes(row.key)}
            disabled={sending}
            onToggle={() => toggle(row.key)}
          />
        ))}
        {shown.length === 0 && <p className={styles.none}>No destinations found.</p>}
      </div>
      <div className={styles.preview}>
        <small>{onShare ? 'Sharing Watch' : 'Forwarding message'}</small>
        <span className="cut">{previewOf(source)}</span>
      </div>
      {error && <ErrorNote>{error}</ErrorNote>}
      <div className={styles.foot}>
        <span className="input">
          <input
            value={comment}
            placeholder="Add an optional message…"
            aria-label="Add an optional message…"
            maxLength={MAX_COMMENT_LENGTH}
            readOnly={sending}
            onChange={(event) => setComment(event.target.value)}
            onKeyDown={(event) => {
              if (event.key === 'Enter' && !event.shiftKey && !isComposingText(event)) send();
            }}
          />
        </span>
        <Button variant="primary" disabled={selected.length === 0 || sending} onClick={send}>
          {sending ? 'Sending…' : 'Send'}
          {selected.length > 0 && ` (${selected.length})`}
        </Button>
      </div>
    </Dialog>
  );
}

interface DestinationRowProps {
  row: ShareDestination;
  chosen: boolean;
  disabled: boolean;
  onToggle: () => void;
}

/**
 * A toggle that tells its state through aria-pressed. It is disabled during a run, which would not
 * notice a change to the selection it began with.
 */
function DestinationRow({ row, chosen, disabled, onToggle }: DestinationRowProps) {
  const { kind, name, sub, avatarUrl, accent } = row;
  return (
    <button
      type="button"
      className={cx(styles.row, chosen && styles.on)}
      aria-pressed={chosen}
      disabled={disabled}
      onClick={onToggle}
    >
      {kind === 'dm' ? (
        <Avatar name={initials(name)} url={avatarUrl} color={accent} />
      ) : (
        <Hash className={styles.hash} aria-hidden />
      )}
      <span className="two grow">
        <b className="cut">{name}</b>
        <small className="cut">{sub}</small>
      </span>
      {chosen && <Check aria-hidden />}
    </button>
  );
}
