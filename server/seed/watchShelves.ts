/** The films and series that the demo people have collected, and how far they have come. */
import type { WatchStatus } from '@/core/wire/watch';
import type { UserRecord, World } from '../state';
import { type CatalogueTitle, titleNamed } from '../watch/catalogue/catalogue';
import { addEntry, createList, markWatched, setShared } from '../watch/watchLists';

/**
 * Fills the world with watch lists from a compact table. For each shelf the owner is looked up,
 * the list created and its sharing set; then each title is added with addEntry, and the new entry
 * is overwritten with its status, progress and a back-dated time. The owners have to exist before
 * addWatchShelves runs.
 */
const HOUR_MS = 60 * 60_000;

/**
 * A title alone is enough: it then counts as planned, with no progress, and its time follows from
 * its place on the shelf.
 */
type Kept = [
  title: string,
  status?: WatchStatus,
  more?: {
    hoursAgo?: number;
    rating?: number;
    notes?: string;
    /**
     * Each pair means that the season was seen from its first episode up to the last one given.
     * The pairs go in order of watching, since the final one becomes the current position.
     */
    marks?: [season: number, last: number][];
    genres?: string[];
  },
];

interface Shelf {
  owner: string;
  name: string;
  description: string;
  shared?: boolean;
  titles: Kept[];
}

const SHELVES: Shelf[] = [
  {
    owner: 'ada',
    name: 'Rainy Sundays',
    description: 'Slow films, big windows, soup.',
    titles: [
      ['The Long Ferry'],
      ['Night Bakery', 'finished', { rating: 9 }],
      ['Low Tide', 'finished', { rating: 7 }],
      [
        'Eleven Doors',
        'watching',
        {
          hoursAgo: 3,
          rating: 8,
          marks: [
            [1, 12],
            [2, 3],
          ],
          notes: 'Watch E4 with Cleo, she has a theory about the lift.',
        },
      ],
      ['Grandma’s holiday tapes', 'planned', { genres: [] }],
      ['Half a Lemon'],
      [
        'Slow Trains of the North',
        'paused',
        {
          marks: [
            [1, 6],
            [2, 2],
          ],
        },
      ],
      ['Broth', 'finished', { rating: 8 }],
      ['Postcards from the Mezzanine'],
      ['The Lighthouse Tenants', 'finished', { rating: 10 }],
    ],
  },
  {
    owner: 'ada',
    name: 'Film club, season three',
    description: 'What we watch on Fridays. No phones, some crying.',
    shared: true,
    titles: [
      ['Signal to Noise', 'finished', { rating: 8 }],
      ['The Whale Choir', 'watching', { hoursAgo: 28 }],
      ['Moss', 'dropped', { rating: 4 }],
      ['A Parliament of Rooks', 'finished', { rating: 7 }],
      ['Nine Ways Down', 'finished', { rating: 6 }],
      ['The Slowest Heist'],
      ['Orbit 9'],
    ],
  },
  {
    owner: 'ada',
    name: 'Anime to finish',
    description: '',
    titles: [
      ['Kites over Minato'],
      ['Paper Foxes', 'finished', { rating: 9 }],
      ['Neon Laundry', 'watching', { hoursAgo: 20, marks: [[1, 7]] }],
      ['Lanterns for Mr Ito'],
      ['The Paper Exorcist'],
    ],
  },
  {
    owner: 'ben',
    name: 'For the trail hut',
    description: 'Downloaded before the hike, promised.',
    titles: [['Loop 7'], ['Ninety Metres of Rope', 'finished', { rating: 8 }], ['The Cartographers']],
  },
];

export function addWatchShelves(world: World, who: (name: string) => UserRecord): void {
  for (const { owner, name, description, shared = false, titles } of SHELVES) {
    const user = who(owner);
    const shelf = createList(world, user, name, description);
    setShared(shelf, shared);
    // Takes hoursAgo, marks and genres out by name, so that more holds just the rating and notes,
    // which can be copied onto the entry as they are.
    titles.forEach(([title, status = 'planned', { hoursAgo, marks, genres, ...more } = {}], index) => {
      const known: CatalogueTitle | undefined = titleNamed(title);
      // A title that the catalogue doesn't know goes in as a film without an id.
      addEntry(shelf, { kind: known?.kind ?? 'movie', tmdbId: known?.id ?? null, title, genres });
      // Relies on addEntry putting the new entry at the end of the list.
      const entry = shelf.entries.at(-1);
      if (!entry) return;
      // With [1, 12] and [2, 3] the person stands at season 2, episode 3. Without marks both
      // numbers are 0.
      const [season = 0, episode = 0] = marks?.at(-1) ?? [];
      Object.assign(entry, { status, season, episode, ...more });
      if (marks) {
        // Spells the marks out as single episodes: [1, 12] and [2, 3] give fifteen, twelve of
        // season 1 and three of season 2.
        entry.watchedEpisodes = marks.flatMap(([number, last]) =>
          Array.from({ length: last }, (_, at) => ({ season: number, episode: at + 1 })),
        );
      }
      // Without hoursAgo, the first title is 40 hours old and each later one 31 hours older, so
      // the third gets 102.
      entry.updatedAt = new Date(Date.now() - (hoursAgo ?? 40 + index * 31) * HOUR_MS).toISOString();
      // Comes after the line above because it passes on the back-dated time.
      if (status === 'finished') markWatched(world, user, entry, entry.updatedAt);
    });
  }
}
