/** The episodes of the catalogue's series. */
import type { WatchEpisode } from '@/core/wire/watch';
import type { scenes } from '../posters/scenes';
import type { CatalogueTitle } from './catalogue';

/**
 * Makes up the episodes of one season each time they are asked for. Those found in WRITTEN are
 * used as they stand; the others take name, scene, length and overview from fixed lists by a
 * number worked out from title, season and position, so they come out the same every time. Air
 * dates follow weekly from firstAirDate. In the last season of a running series they are counted
 * from now, so they move with the clock.
 */
const DAY_MS = 24 * 60 * 60_000;

type Scene = keyof typeof scenes;
/**
 * A null scene and a runtime of 0 both reach the client as null.
 */
type Written = [name: string, scene: Scene | null, runtime: number, overview: string];

/** Those that were written for one season each, by the series and the season's number. */
const WRITTEN = new Map<string, Written[]>([
  [
    'Eleven Doors 2',
    [
      [
        'The Porter',
        'cinema',
        52,
        'A guest asks for the film that is showing behind his door. Nobody has seen it yet.',
      ],
      [
        'Room Service',
        'noodles',
        49,
        'Someone orders soup from a kitchen that closed in 1974. It arrives hot.',
      ],
      [
        'A Key for Nobody',
        'winterInn',
        55,
        'The spare key fits every lock but one, and that one has started to knock.',
      ],
      ['Low Season', 'harbour', 51, 'With the hotel empty, the doors begin to open for each other.'],
      [
        'The Guest Who Stayed',
        'valley',
        58,
        'Room eleven is vacated after forty years. The view has been left behind.',
      ],
      ['Checking Out', null, 0, ''],
    ],
  ],
]);

/**
 * The lists of names, scenes and overviews have 23, 5 and 6 entries. These lengths share no
 * factor, so the same three entries meet again only after 690 steps.
 */
const NAMES = [
  'Pilot Light',
  'The Wrong Coat',
  'Three Spoons',
  'What the Rain Left',
  'A Chair by the Door',
  'Half Past Eleven',
  'Nobody Told Margit',
  'The Long Table',
  'Salt',
  'Another Word for Home',
  'The Borrowed Ladder',
  'Small Change',
  'Left at the Chapel',
  'Every Second Tuesday',
  'The Dog Knows',
  'Paper Walls',
  'A Reasonable Offer',
  'Blue Hour',
  'The Other Suitcase',
  'Low Voices',
  'One for the Road',
  'Where the Map Ends',
  'Lost Property',
];
const SCENES: Scene[] = ['valley', 'harbour', 'noodles', 'winterInn', 'cinema'];
const OVERVIEWS = [
  'An old promise comes due on the worst possible evening.',
  'Everyone agrees to say nothing, and by breakfast the whole street knows.',
  'A stranger asks for directions and gets far more than that.',
  'Something small goes missing. What turns up in its place is harder to explain.',
  'Two people tell the same story. Only one of them was there.',
  '',
];

const at = <T>(list: readonly T[], index: number): T => list[index % list.length] as T;

/** Of a running season, the last two episodes are always still to come. */
function firstAirDate({ released, seasons, running }: CatalogueTitle, season: number, now: number): number {
  const count = seasons[season - 1] ?? 0;
  // With 10 episodes the first aired 8 * 7 - 3 = 53 days ago and the eighth 4 days ago, while the
  // last two follow in 3 and 10 days.
  if (running && season === seasons.length) return now - (count - 2) * 7 * DAY_MS + 3 * DAY_MS;
  const yearsLater = season - 1;
  // The year on the poster is that of the first season, or of the newest one that has ended.
  return Date.parse(released) - (running ? 365 * DAY_MS : 0) + yearsLater * 330 * DAY_MS;
}

export function episodesOf(
  title: CatalogueTitle,
  season: number,
  origin: string,
  now = Date.now(),
): WatchEpisode[] {
  const count = title.seasons[season - 1] ?? 0;
  const written = WRITTEN.get(`${title.title} ${season}`);
  const firstAt = firstAirDate(title, season, now);
  return Array.from({ length: count }, (_, index) => {
    // Series 5001, season 2, first episode: 25005 + 14 + 0 = 25019. That picks name 18, scene 4
    // and overview 5, counted from 0, and a runtime of 22 + 9 + 5 = 36. The next episode moves one
    // step on in each list.
    const pick = title.id * 5 + season * 7 + index;
    // An entry may be shorter than its season, as episodes past its end fall back to the made-up
    // ones.
    const [name, scene, runtime, overview] = written?.[index] ?? [
      at(NAMES, pick),
      pick % 9 === 4 ? null : at(SCENES, pick),
      22 + (title.id % 4) * 9 + (pick % 6),
      at(OVERVIEWS, pick),
    ];
    // The date is cut from a UTC time, so it doesn't depend on the server's time zone.
    return {
      number: index + 1,
      name,
      airDate: new Date(firstAt + index * 7 * DAY_MS).toISOString().slice(0, 10),
      runtime: runtime || null,
      still: scene && `${origin}/api/stand-in/stills/${scene}.svg`,
      overview,
    };
  });
}
