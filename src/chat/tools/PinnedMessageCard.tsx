/*
 * Draws one message as a compact card, with a footer that the caller fills through `actions`. It
 * holds no state and reads no store, so what the buttons do is up to the list that passes them in.
 * The author's name, picture and colour are taken from the member in `usersById` where there is
 * one; name and colour otherwise come from the message itself.
 */
import type { ReactNode } from 'react';
import { ownRoleNames } from '@/core/messages/mentions';
import { Avatar } from '@/core/ui/Avatar';
import { formatDayTime } from '@/core/ui/formatDayTime';
import type { ChatMessage } from '@/core/wire/messages';
import { type People, peopleByName } from '../messages/chatPerson';
import { linkifyText } from '../messages/messageText';
import styles from './PinnedMessageCard.module.css';

interface PinnedMessageCardProps {
  message: ChatMessage;
  /**
   * Passed by lists that mix several channels; without it the header shows no channel.
   */
  channelName?: string;
  usersById: People;
  actions: ReactNode;
}

/** A message in short, as the lists beside the chat show it. */
export function PinnedMessageCard({ message, channelName, usersById, actions }: PinnedMessageCardProps) {
  const member = usersById.get(message.authorId);
  const name = member?.displayName ?? message.authorDisplayName;
  // `||` lets empty content fall through as well: a poll without content shows its question, an
  // embed without either shows its title. If nothing is left, the text block is not drawn.
  const text = message.content || message.poll?.question || message.embed?.title;
  return (
    <article className={styles.card} data-mid={message.id}>
      <Avatar
        name={name}
        url={member?.avatarUrl}
        color={member?.accentColor || message.authorAccentColor}
        size={32}
      />
      <div className="grow">
        <header>
          <b className="cut">{name}</b>
          {channelName && <span className="cut">#{channelName}</span>}
          <time dateTime={message.createdAt}>{formatDayTime(message.createdAt)}</time>
        </header>
        {text && (
          <div className={styles.text}>
            {linkifyText(text, ownRoleNames(message, ''), peopleByName(usersById), message.roleMentions)}
          </div>
        )}
        {message.attachmentUrl && <p>📎 {message.attachmentName || 'Attachment'}</p>}
        <footer>{actions}</footer>
      </div>
    </article>
  );
}
