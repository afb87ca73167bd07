import type { MessageRecord } from '@/core/wire/messages';

/** What the free-games bot posts, by the category of its cards. */
export const FREE_GAME_KINDS = [
  { key: 'game', emoji: '🎮', label: 'Games' },
  { key: 'loot', emoji: '🎁', label: 'DLC & Loot' },
  { key: 'earlyaccess', emoji: '🚀', label: 'Early Access' },
] as const;

export type DealFilter = 'all' | (typeof FREE_GAME_KINDS)[number]['key'];

type Categorised = Pick<MessageRecord, 'embed'>;

/** By category. */
export type DealCounts = ReadonlyMap<string, number>;
const NONE: DealCounts = new Map();

/** Adds posts to what was counted before. */
export function countDeals(messages: readonly Categorised[], before = NONE): DealCounts {
  let counts: Map<string, number> | undefined;
  for (const { embed } of messages) {
    if (!embed?.category) continue;
    counts ??= new Map(before);
    counts.set(embed.category, (counts.get(embed.category) ?? 0) + 1);
  }
  return counts ?? before;
}

/** The kinds that a channel has posts of, each with their number. */
export function dealTabs(counts: DealCounts) {
  return FREE_GAME_KINDS.flatMap((kind) => {
    const count = counts.get(kind.key);
    return count ? [{ ...kind, count }] : [];
  });
}

/** People's own messages show under every kind. */
export function passesFilter({ embed }: Categorised, filter: DealFilter): boolean {
  return filter === 'all' || !embed?.category || embed.category === filter;
}
