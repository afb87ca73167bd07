/** Where the catalogue's titles can be seen: invented services, which differ from country to country. */
import {
  PROVIDER_GROUPS,
  type WatchProvider,
  type WatchProviders,
  type WatchRegion,
} from '@/core/wire/watch';
import type { CatalogueTitle } from './catalogue';

/**
 * The place in this list goes into the sums of providersOf, so reordering or inserting a country
 * changes which services carry which titles.
 */
export const REGIONS: WatchRegion[] = [
  { code: 'AT', name: 'Austria' },
  { code: 'FR', name: 'France' },
  { code: 'DE', name: 'Germany' },
  { code: 'IN', name: 'India' },
  { code: 'JP', name: 'Japan' },
  { code: 'KR', name: 'South Korea' },
  { code: 'GB', name: 'United Kingdom' },
  { code: 'US', name: 'United States' },
];

/**
 * A service's id is its position plus one, shared by providersOf and providerLogo. Reordering
 * changes both ids and logo addresses.
 */
const SERVICES: [name: string, colour: string, groups: (typeof PROVIDER_GROUPS)[number][]][] = [
  ['Lanternplay', '#ff8552', ['subscription']],
  ['Reelhouse', '#5b4bd6', ['subscription', 'rent', 'buy']],
  ['Town Library', '#2f8a6a', ['free']],
  ['Popcorn Corner', '#d93a5e', ['ads']],
  ['Matinee', '#2b5bb5', ['rent', 'buy']],
  ['Projector Club', '#b8862c', ['subscription', 'ads']],
];

export const providerLogo = (id: number): string | undefined => {
  // Ids start at 1, so 0 looks up index -1 and, like a number past the end, finds nothing.
  const service = SERVICES[id - 1];
  if (!service) return undefined;
  const [name, colour] = service;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48" width="96" height="96"><rect width="48" height="48" rx="10" fill="${colour}"/><path d="M0 48L48 0v48z" fill="#fff" opacity=".12"/><text x="24" y="33" text-anchor="middle" font-family="Georgia, serif" font-weight="700" font-size="26" fill="#fff">${name[0]}</text></svg>`;
};

export function providersOf(title: CatalogueTitle, region: string, origin: string): WatchProviders {
  const place = REGIONS.findIndex(({ code }) => code === region);
  // For title 4 in Germany (place 2) the first service gives 12 + 0 + 4 = 16, remainder 0, so it
  // is offered; the third gives 26, remainder 2, so it is not. The next country adds 2, which
  // swaps offered and not offered.
  const offered = (service: number) => (title.id * 3 + service * 5 + place * 2) % 4 < 2;
  const inGroup = (group: (typeof PROVIDER_GROUPS)[number]): WatchProvider[] =>
    SERVICES.flatMap(([name, , groups], index) =>
      // Some titles can't be seen everywhere.
      (title.id + place) % 7 && groups.includes(group) && offered(index)
        ? [{ id: index + 1, name, logo: `${origin}/api/stand-in/providers/${index + 1}.svg` }]
        : [],
    );
  // A group without services still gets its key, with an empty list. Object.fromEntries forgets
  // the key names, hence the cast below.
  const groups = Object.fromEntries(PROVIDER_GROUPS.map((group) => [group, inGroup(group)]));
  return { region, link: '', ...(groups as Record<(typeof PROVIDER_GROUPS)[number], WatchProvider[]>) };
}
