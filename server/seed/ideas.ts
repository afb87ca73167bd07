/** What the people of the demo world wish for. */
import type { SuggestionStatus } from '@/core/wire/suggestions';
import { newId } from '../state';
import type { Picture } from './art';
import type { Place } from './pastimes';

/**
 * Pictures and people are names here too, while status is already the number that is stored.
 */
interface Idea {
  status: SuggestionStatus;
  title: string;
  body?: string;
  by: string;
  /**
   * The author's own vote is included. It is an upper limit, for there can't be more voters than
   * people.
   */
  votes: number;
  daysAgo: number;
  note?: string;
  images?: Picture[];
}

const IDEAS: Idea[] = [
  {
    status: 0,
    title: 'Dark mode for rooms',
    body: 'The campfire is lovely, but at two in the morning the ceiling lamp is not.',
    by: 'ben',
    votes: 8,
    daysAgo: 3,
    images: ['camp', 'night'],
  },
  { status: 0, title: 'Let two people pick the music together', by: 'dan', votes: 5, daysAgo: 2 },
  {
    status: 0,
    title: 'A quiet hour for a whole server',
    body: 'No pings between dinner and dishes.',
    by: 'ada',
    votes: 4,
    daysAgo: 6,
  },
  { status: 0, title: 'A dice tray that remembers house rules', by: 'theo', votes: 2, daysAgo: 5 },
  {
    status: 1,
    title: 'Export an event to my own calendar',
    by: 'lena',
    votes: 9,
    daysAgo: 17,
    note: 'After the spring release.',
  },
  { status: 1, title: 'Captions for voice channels', by: 'june', votes: 7, daysAgo: 33 },
  {
    status: 2,
    title: 'Board games with more than four players',
    body: 'We are six most Sundays, so two of us always watch. Five or six seats would fix it, and for card games eight would be lovely.\n\nSpectators could still hold the snacks.',
    by: 'theo',
    votes: 10,
    daysAgo: 45,
    note: 'Six seats work. Next come the bigger table and fair turns for late arrivals.',
    images: ['board', 'ramen', 'shore'],
  },
  { status: 2, title: 'Shared shopping lists', by: 'mika', votes: 6, daysAgo: 26 },
  {
    status: 3,
    title: 'Polls that everyone can add to',
    by: 'ada',
    votes: 11,
    daysAgo: 100,
    note: 'There since last month.',
  },
  { status: 3, title: 'Remember where I stopped reading', by: 'kit', votes: 8, daysAgo: 70 },
  {
    status: 4,
    title: 'Read receipts that cannot be switched off',
    by: 'sam',
    votes: 1,
    daysAgo: 40,
    note: 'People should decide this for themselves.',
  },
  { status: 4, title: 'Auto-play every video at once', by: 'kit', votes: 1, daysAgo: 52 },
];

const DAY_MS = 24 * 60 * 60_000;

/**
 * Needs all the people in the world first, because the voters are drawn from them.
 */
export function addIdeas({ world, who, draw }: Place): void {
  // Bots don't vote. A Map keeps the order of insertion, so the same people added in the same
  // order give the same voters.
  const everyone = [...world.users.values()].filter(({ isBot }) => !isBot).map(({ id }) => id);
  // What is left in idea after this is only the status and the title. The index shifts the voters
  // from one idea to the next.
  for (const [index, { by, votes, daysAgo, note, images = [], body = '', ...idea }] of IDEAS.entries()) {
    const authorId = who(by).id;
    // The owner signs in first and still has most of the voting to do.
    const owner = who('ada').id;
    // Starts the list at the idea's own index and then appends everybody again, so that nobody is
    // missing and the first voters differ. With the owner O and A, B, C, index 2 gives B, C, A, B,
    // C. If A is the author, the Set below makes that A, B, C, O, and three votes keep A, B and C.
    // An index beyond the last person just gives the plain order.
    const others = [...everyone.slice(index), ...everyone].filter((id) => id !== owner);
    const createdAt = new Date(Date.now() - daysAgo * DAY_MS).toISOString();
    // The Set keeps the first place of each id, so the author always votes, and the owner comes
    // last unless the idea is her own.
    world.suggestions.add({
      id: newId(),
      ...idea,
      body,
      images: images.map((picture) => draw(picture).url),
      statusNote: note ?? null,
      authorId,
      voterIds: [...new Set([authorId, ...others, owner])].slice(0, votes),
      createdAt,
      updatedAt: createdAt,
    });
  }
}
