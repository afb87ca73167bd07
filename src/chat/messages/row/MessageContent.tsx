/*
 * Shows the words of a message and replies on a double click. The addresses that have a card below
 * are taken out first, and what remains decides the look: emoji alone are drawn large, other text
 * gets its links and, where people can be mentioned, its mentions.
 */
import { useState } from 'react';
import { breakJoinedEmoji } from '@/chat/text/breakJoinedEmoji';
import { emojiOnlyInfo } from '@/chat/text/emojiOnly';
import { replaceEmoticons } from '@/chat/text/emoticons';
import { withoutCardAddresses } from '@/core/links/cardLinks';
import { ownRoleNames } from '@/core/messages/mentions';
import { cx } from '@/core/ui/cx';
import type { MessageRecord } from '@/core/wire/messages';
import { type People, peopleByName } from '../chatPerson';
import { linkifyText, linkText } from '../messageText';
import styles from './MessageContent.module.css';

/** Emoji that are older stand still when they are scrolled into view. */
const POPS_IN_WITHIN_MS = 5000;

interface MessageContentProps {
  message: MessageRecord;
  people: People;
  /** Null where nobody is mentioned. */
  selfNames: readonly string[] | null;
  currentUserId: string;
  /** Those that have something to show below the text. */
  shownUrls: readonly string[];
  onReply: () => void;
}

export function MessageContent(props: MessageContentProps) {
  const { message, people, selfNames, shownUrls, onReply } = props;
  const { editedAt, roleMentions } = message;
  // Judged once, on mounting, so that a later render does not take the class away. A message 3
  // seconds old pops in, one 6 seconds old does not, and an unreadable date gives NaN, which
  // counts as old.
  const [isFresh] = useState(() => Date.now() - Date.parse(message.createdAt) < POPS_IN_WITHIN_MS);
  const content = breakJoinedEmoji(withoutCardAddresses(message.content, shownUrls));
  // Words that were only a card's address leave nothing to draw, but an edited message still needs
  // its mark.
  if (!content && !editedAt) return null;
  const { jumbo, size } = emojiOnlyInfo(content);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a shortcut for the Reply button.
    <div
      className={cx(
        styles.text,
        jumbo && styles.jumbo,
        jumbo && styles[size],
        jumbo && isFresh && styles.fresh,
      )}
      title="Double-click to reply"
      onDoubleClick={onReply}
    >
      {jumbo
        ? replaceEmoticons(content)
        : selfNames
          ? linkifyText(
              content,
              [...selfNames, ...ownRoleNames(message, props.currentUserId)],
              peopleByName(people),
              roleMentions,
            )
          : linkText(content)}
      {editedAt && <span className={styles.edited}> (edited)</span>}
    </div>
  );
}
