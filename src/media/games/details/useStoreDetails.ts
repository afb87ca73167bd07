import { useCallback } from 'react';
import { resolveGameArt, steamAppIdFor } from '@/core/activity/gameArt';
import { type Loaded, useLoaded } from '@/core/ui/hooks/useLoaded';
import type { GameStoreDetails } from '@/core/wire/media';
import { gameStore } from '../gameStore';
import { getSteamRegion } from '../storeRegion';

/** What the store tells of a game; null if it does not have it. */
export function useStoreDetails(game: string, openedId: number | null) {
  const details: Loaded<GameStoreDetails | null> = useLoaded(
    useCallback(async () => {
      await resolveGameArt(game);
      const appId = openedId ?? steamAppIdFor(game);
      return appId ? gameStore.details(appId, getSteamRegion()) : null;
    }, [game, openedId]),
  );
  // Two products can share a name: the one that was pressed counts.
  return { details, appId: openedId ?? steamAppIdFor(game) };
}
