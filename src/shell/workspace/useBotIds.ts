import { useMemo } from 'react';
import { useMembers } from '@/core/servers/serverLists';
import { useBotsStore } from '@/media/botsStore';

/** The platform's bots, and the members that are bots. */
export function useBotIds(): ReadonlySet<string> {
  const bots = useBotsStore((state) => state.overview?.bots);
  const members = useMembers();
  return useMemo(
    () => new Set([...(bots ?? []), ...members.filter(({ isBot }) => isBot)].map(({ id }) => id)),
    [bots, members],
  );
}
