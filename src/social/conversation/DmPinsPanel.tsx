/*
 * Shows a conversation's pinned messages in a popover, or a word that they are loading, have
 * failed to load or don't exist. The list itself is read from the social store, while useLoaded
 * runs the request that fills it and tells how that went. A list already in the store therefore
 * stays in view during a later load, even one that fails; the error shows only when there is no
 * list at all. A jump from a card hands the message's id to the caller and closes the panel.
 */
import { X } from 'lucide-react';
import { type RefObject, useCallback, useEffect } from 'react';
import { OutsideMedia } from '@/chat/media/OutsideMedia';
import { absoluteUrl } from '@/chat/messages/absoluteUrl';
import { linkText } from '@/chat/messages/messageText';
import { JumpButton } from '@/chat/tools/JumpButton';
import { onLiveChange } from '@/core/hub/onLiveChange';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { Popover } from '@/core/ui/Popover';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import styles from './DmPinsPanel.module.css';

interface DmPinsPanelProps {
  anchor: RefObject<HTMLElement | null>;
  conversationId: string;
  other: PersonSummary;
  onClose: () => void;
  onJump: (messageId: number) => void;
}

/** The pinned messages of a conversation, each with the way to where it was written. */
export function DmPinsPanel({ anchor, conversationId, other, onClose, onJump }: DmPinsPanelProps) {
  // On a phone, it lies over the newest messages.
  useHidesPage(PHONE_LAYOUT);
  // Undefined means not loaded yet, an empty array means loaded with nothing pinned. The rendering
  // below relies on that difference.
  const pins = useSocialStore(({ dmPinned }) => dmPinned[conversationId]);
  const loaded = useLoaded(
    useCallback(async () => {
      // The callback keeps its identity until the conversation changes, because reload and the
      // effect below are built on it.
      await useSocialStore.getState().loadDmPins(conversationId);
      // A request that ends without leaving a list in the store counts as failed, so that the
      // panel offers a retry instead of loading forever. An empty list is truthy and passes.
      if (!useSocialStore.getState().dmPinned[conversationId]) {
        throw new Error('The pinned messages could not be loaded.');
      }
    }, [conversationId]),
  );
  const { reload } = loaded;
  // What onLiveChange returns becomes the effect's cleanup, so the subscription ends when the
  // panel closes or reload changes.
  useEffect(() => onLiveChange([], reload), [reload]);

  return (
    <Popover
      anchor={anchor}
      label="Pinned Messages"
      mark="pins-overlay"
      align="end"
      className={cx('phone-sheet', styles.panel)}
      onClose={onClose}
    >
      <header className={styles.head}>
        <span className="two grow">
          <b>📌 Pinned Messages</b>
          <small className="cut">@{other.displayName}</small>
        </span>
        <IconButton label="Close" icon={<X />} onClick={onClose} />
      </header>
      <div ref={settleMoved} className={styles.list}>
        {pins?.map((message) => (
          <PinCard
            key={message.id}
            message={message}
            other={other}
            onJump={() => {
              // The id goes out before the panel closes, as the caller may unmount this card in
              // answer to onClose.
              onJump(message.id);
              onClose();
            }}
          />
        ))}
        {pins?.length === 0 && (
          <p className={styles.word}>
            No pinned messages yet. Choose “Pin message” in the ⋯ menu of a message to add one.
          </p>
        )}
        {!pins &&
          (loaded.state === 'failed' ? (
            <ErrorNote onRetry={loaded.reload}>{loaded.error}</ErrorNote>
          ) : (
            <p className={styles.word}>Loading…</p>
          ))}
      </div>
    </Popover>
  );
}

interface PinCardProps {
  message: DirectMessage;
  other: PersonSummary;
  onJump: () => void;
}

/**
 * Draws one pin: its author, its text or poll question, its attachment, and the buttons to jump to
 * it or unpin it.
 */
function PinCard({ message, other, onJump }: PinCardProps) {
  const { id, createdAt, attachmentUrl, attachmentName, attachmentType, attachmentSpoiler } = message;
  // Two people write here, so whatever the other one didn't write is shown as "You", without a
  // picture address or accent colour for the avatar.
  const author = message.authorId === other.id ? other : undefined;
  const name = author?.displayName ?? 'You';
  // A poll without content of its own is represented by its question. With neither, the text block
  // is left out.
  const text = message.content || message.poll?.question;
  const url = attachmentUrl && absoluteUrl(attachmentUrl);
  // An image marked as a spoiler isn't shown here: like other files, it appears by its name alone.
  const isPicture = attachmentType?.startsWith('image/') && !attachmentSpoiler;
  return (
    <article className={styles.card}>
      <header>
        <Avatar name={name} url={author?.avatarUrl} color={author?.accentColor} size={24} />
        <b className="cut">{name}</b>
        <time dateTime={createdAt}>{formatDayTime(createdAt)}</time>
      </header>
      {text && <div className={styles.text}>{linkText(text)}</div>}
      {url &&
        (isPicture ? (
          <OutsideMedia url={url} what="picture">
            <img src={url} alt={attachmentName ?? ''} loading="lazy" />
          </OutsideMedia>
        ) : (
          <div className={styles.text}>📎 {attachmentName || 'Attachment'}</div>
        ))}
      <footer>
        <JumpButton onClick={onJump} />
        <Button size="s" variant="quiet" onClick={() => void useSocialStore.getState().pinDm(id, false)}>
          Unpin
        </Button>
      </footer>
    </article>
  );
}
