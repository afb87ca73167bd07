// @vitest-environment node
import { expect, it } from 'vitest';
import { attentionFor } from './messageAttention';

/**
 * Has to be an id that isFreeGamesBot accepts, since the rows of this author expect other results
 * than those of a person.
 */
const FREE_GAMES_BOT = 'd7b1f3a2-0d10-4a00-8000-5e0000000f00';
/**
 * The display name has a space and differs from the user name, so that rows can match either one,
 * or just half of the longer.
 */
const reader = { id: 'ada', userName: 'ada', displayName: 'Ada Byron' };

const elsewhere = { isOpen: false, isMuted: false };
const muted = { isOpen: false, isMuted: true };
const open = { isOpen: true, isMuted: false };

// The last column lists the flags that are raised, separated by spaces; an empty text means that
// the message asks for nothing.
it.each([
  ['a message elsewhere', 'ben', 'hi', elsewhere, 'counts notifies'],
  ['a message in a muted channel', 'ben', 'hi', muted, ''],
  ['a mention in a muted channel', 'ben', 'hi @ADA!', muted, 'isMention counts notifies'],
  ['everyone', 'ben', '@everyone look', elsewhere, 'isMention counts notifies'],
  ['everyone, by somebody who may not', 'dan', '@everyone look', muted, ''],
  ['a longer name', 'ben', '@adam', elsewhere, 'counts notifies'],
  ['a display name with a space', 'ben', '@Ada Byron', elsewhere, 'isMention counts notifies'],
  ['half a display name', 'ben', '@Byron', elsewhere, 'counts notifies'],
  ['a role of the reader', 'ben', '@Night choir', muted, 'isMention counts notifies'],
  ['somebody else’s role that begins with the name', 'ben', '@Ada fans', elsewhere, 'counts notifies'],
  ['a message on screen', 'ben', 'hi', open, ''],
  ['a mention on screen', 'ben', '@ada', open, 'isMention sounds'],
  ['a free-games post, even muted', FREE_GAMES_BOT, '@Steam a game', muted, 'counts'],
  ['a free-games post on screen', FREE_GAMES_BOT, '@epic @everyone', open, 'isMention'],
  ['another post of the bot', FREE_GAMES_BOT, '@steamy', muted, ''],
])('%s', (_name, authorId, content, channel, expected) => {
  const roleMentions = [
    { name: 'Night choir', userIds: ['ada'] },
    { name: 'Ada fans', userIds: ['ben'] },
  ].filter(({ name }) => content === `@${name}`);
  const plainEveryone = authorId === 'dan';
  const attention = attentionFor({ authorId, content, plainEveryone, roleMentions }, reader, channel);
  // Entries keep the order in which attentionFor builds its result, so the expected names must
  // follow it, too.
  const raised = Object.entries(attention).filter(([, isRaised]) => isRaised);
  expect(raised.map(([name]) => name).join(' ')).toBe(expected);
});
