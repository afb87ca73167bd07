/** What the demo people have played and watched lately, and what they put on each other's profiles. */
import type { NoteColor, OwnExtras } from '@/core/wire/social';
import { dayOf } from '../activity/playHistory';
import { newId, type UserRecord, type World } from '../state';
import { posterPath, titleNamed } from '../watch/catalogue/catalogue';
import type { Picture } from './art';

const HOUR_MS = 60 * 60_000;

/**
 * hoursAgo tells when the game was last played, hours for how long in all.
 */
const PLAYED: { who: string; game: string; hoursAgo: number; hours: number }[] = [
  { who: 'theo', game: 'Harbour Lights', hoursAgo: 26, hours: 2.1 },
  { who: 'theo', game: 'Tiny Orchard', hoursAgo: 75, hours: 5.4 },
  { who: 'ada', game: 'Harbour Lights', hoursAgo: 49, hours: 1.5 },
  { who: 'ada', game: 'Corner Kart', hoursAgo: 170, hours: 3.6 },
  { who: 'ben', game: 'Corner Kart', hoursAgo: 27, hours: 0.8 },
  { who: 'cleo', game: 'Tiny Orchard', hoursAgo: 3, hours: 18.1 },
  { who: 'lena', game: 'Night Ferry', hoursAgo: 52, hours: 2.4 },
  { who: 'cleo', game: 'Harbour Lights', hoursAgo: 190, hours: 11.7 },
  { who: 'ben', game: 'Harbour Lights', hoursAgo: 215, hours: 1.3 },
  { who: 'ada', game: 'Starfall Couriers', hoursAgo: 180, hours: 3.4 },
  { who: 'cleo', game: 'Starfall Couriers', hoursAgo: 230, hours: 6.2 },
];

interface Watched {
  who: string;
  title: string;
  hoursAgo: number;
  /**
   * Left out for a title without episodes, and then counted as 0.
   */
  episodes?: number;
}

/**
 * Each title must be spelled as in the catalogue, or it is passed over.
 */
const WATCHED: Watched[] = [
  { who: 'cleo', title: 'The Lighthouse Tenants', hoursAgo: 5, episodes: 5 },
  { who: 'theo', title: 'Nine Ways Down', hoursAgo: 30 },
  { who: 'lena', title: 'Slow Trains of the North', hoursAgo: 98, episodes: 2 },
];

/**
 * Only the fields that differ from what a new user has. The keys are user names.
 */
const EXTRAS: Record<string, Partial<OwnExtras>> = {
  ada: { mood: 'cozy', nowType: 'reading', nowText: 'Night Ferries' },
  theo: { mood: 'excited', nowType: 'playing', nowText: 'chess by post', bannerPreset: 'dusk' },
  cleo: { mood: 'loved' },
  lena: { mood: '🌿', nowType: 'listening', nowText: 'rain on the greenhouse', bannerPreset: 'forest' },
};

const NOTES: { on: string; by: string; color: NoteColor; text: string }[] = [
  { on: 'ada', by: 'theo', color: 'yellow', text: 'Thank you for the soup. The pot is clean, I swear.' },
  { on: 'ada', by: 'ben', color: 'mint', text: 'Ferdinand the fern has a new leaf!' },
  { on: 'ada', by: 'cleo', color: 'pink', text: 'see you at the lake ♥' },
  { on: 'theo', by: 'ada', color: 'sky', text: 'You still owe me one rematch.' },
  { on: 'theo', by: 'ben', color: 'peach', text: 'Best navigator of the northern shore' },
];

/**
 * What the seeding steps share. The function who gives a record and not undefined, so callers pass
 * only names of people who exist, and draw turns the name of a picture into something with an
 * address.
 */
export interface Place {
  world: World;
  who: (name: string) => UserRecord;
  draw: (picture: Picture) => { url: string };
}

/**
 * The people have to be in the world before this runs, as every list here refers to them by user
 * name.
 */
export function addPastimes({ world, who }: Place): void {
  const ago = (hours: number) => Date.now() - hours * HOUR_MS;
  for (const { who: name, game, hoursAgo, hours } of PLAYED) {
    const userId = who(name).id;
    const [day, lastPlayedAt] = [dayOf(ago(hoursAgo)), new Date(ago(hoursAgo)).toISOString()];
    // The id is made of person, day and game, so two rows for the same game on the same day would
    // share one id. The whole time is booked on the day of the last play: 18.1 hours become
    // 65,160,000 ms on a single day.
    world.playedGames.add({
      id: `${userId}:${day}:${game}`,
      userId,
      game,
      day,
      ms: hours * HOUR_MS,
      lastPlayedAt,
    });
  }
  for (const { who: name, title, hoursAgo, episodes = 0 } of WATCHED) {
    const known = titleNamed(title);
    // An unknown title is skipped without an error, so a change in the catalogue costs an entry
    // and not the start.
    if (!known) continue;
    // A count of 5 becomes episodes 1 to 5 of season 1, and 0 becomes an empty list.
    world.watchedTitles.add({
      id: newId(),
      userId: who(name).id,
      title,
      kind: known.kind,
      tmdbId: known.id,
      poster: posterPath(known),
      episodes: Array.from({ length: episodes }, (_, index) => ({ season: 1, episode: index + 1 })),
      at: new Date(ago(hoursAgo)).toISOString(),
    });
  }
  // Changes the extras of the user record in place. Fields that aren't named keep their values.
  for (const [name, extras] of Object.entries(EXTRAS)) Object.assign(who(name).extras, extras);
  // The two names become ids, and only the color and the text are passed on as they are.
  for (const { on, by, ...note } of NOTES) {
    world.profileNotes.add({ id: newId(), ownerId: who(on).id, authorId: who(by).id, ...note });
  }
}
