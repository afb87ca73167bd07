import type { ReactNode } from 'react';
import { mentionPattern } from '@/core/messages/mentions';
import { cx } from '@/core/ui/cx';
import type { RoleMention } from '@/core/wire/messages';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { MessageLink } from '../embeds/MessageLink';
import { replaceEmoticons } from '../text/emoticons';
import { ADDRESS, trimUrlTrailing } from '../text/links';
import { renderRichText } from '../text/richText';
import type { PeopleByName } from './chatPerson';
import styles from './messageText.module.css';

/**
 * The text of a message with its links, marks, mentions and emoticons drawn. Quotes become block elements,
 * so it has to stand in one.
 *
 * @param selfNames the reader's own names and those of their roles, lower-cased
 * @param roles those that the text calls
 */
export function linkifyText(
  text: string,
  selfNames: readonly string[],
  people: PeopleByName,
  roles?: readonly RoleMention[],
): ReactNode[] {
  const pattern = mentionPattern(roles?.map(({ name }) => name));
  return linkText(text, (plain, key) => renderMentions(plain, pattern, selfNames, people, key));
}

/** The same for texts that mention nobody. */
export function linkText(
  text: string,
  leaf: (plain: string, key: string) => ReactNode[] = (plain) => [replaceEmoticons(plain)],
): ReactNode[] {
  return renderRichText(text, (plain, key) =>
    // Splitting at a group keeps what it matched, so that every second run is an address.
    plain.split(ADDRESS).flatMap((run, index): ReactNode[] => {
      if (!run) return [];
      if (index % 2 === 0) return leaf(run, `${key}t${index}`);
      const { url, trailing } = trimUrlTrailing(run);
      return [<MessageLink key={`${key}l${index}`} url={url} />, trailing];
    }),
  );
}

/** A run of plain text with its mentions marked and its emoticons shown as emoji. */
function renderMentions(
  text: string,
  pattern: RegExp,
  selfNames: readonly string[],
  people: PeopleByName,
  keyPrefix: string,
): ReactNode[] {
  return text.split(pattern).flatMap((piece, index): ReactNode[] => {
    if (!piece) return [];
    if (index % 2 === 0) return [replaceEmoticons(piece)];
    const name = piece.slice(1).toLowerCase();
    const className = cx(styles.mention, selfNames.includes(name) && styles.self);
    const person = people.get(name);
    const key = `${keyPrefix}-${index}`;
    return person
      ? [
          <ProfileTrigger key={key} person={person} isSelf={selfNames.includes(name)} className={className}>
            @{person.displayName}
          </ProfileTrigger>,
        ]
      : [
          <span key={key} className={className}>
            {piece}
          </span>,
        ];
  });
}
