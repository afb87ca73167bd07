import type { MessageRecord } from '@/core/wire/messages';

const WORD = '@[A-Za-z0-9_]+';

/**
 * Finds mentions, as its first group. Names of roles may hold spaces and signs, so those that a text may call are
 * needed to find them.
 */
export function mentionPattern(roleNames: readonly string[] = [], flags = 'iu'): RegExp {
  const longestFirst = [...roleNames].sort((a, b) => b.length - a.length);
  const names = longestFirst.map((name) => name.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&'));
  return new RegExp(
    names.length ? `(@(?:${names.join('|')})(?![\\p{L}\\p{N}_])|${WORD})` : `(${WORD})`,
    flags,
  );
}

/** The names that a text mentions, lower-cased. */
export const mentionedNames = (text: string, roleNames?: readonly string[]): Set<string> =>
  new Set(
    (text.match(mentionPattern(roleNames, 'giu')) ?? []).map((mention) => mention.slice(1).toLowerCase()),
  );

/** What decides, beside its words, whom a message calls. */
type Calls = Pick<MessageRecord, 'plainEveryone' | 'roleMentions'>;

/** The names, lower-cased, of the roles through which a message calls a person. Everyone has the first. */
export const ownRoleNames = ({ plainEveryone, roleMentions = [] }: Calls, userId: string) => [
  ...(plainEveryone ? [] : ['everyone']),
  ...roleMentions.filter(({ userIds }) => userIds.includes(userId)).map(({ name }) => name.toLowerCase()),
];

/** Whether a message calls a person by one of their lower-cased names, by a role or with everyone else. */
export function isMentioned(
  message: Pick<MessageRecord, 'content'> & Calls,
  userId: string,
  names: readonly string[],
): boolean {
  if (!message.content.includes('@')) return false;
  // What calls a role of several words calls nobody who is named like its first.
  const mentioned = mentionedNames(
    message.content,
    message.roleMentions?.map(({ name }) => name),
  );
  return [...ownRoleNames(message, userId), ...names].some((name) => mentioned.has(name));
}
