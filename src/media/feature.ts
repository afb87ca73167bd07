import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { windowToCome } from '@/core/ui/toCome';
import { useBotsStore } from './botsStore';
import { useWatchTargetStore } from './watchTarget';

// What the shell places of films, games and apps.

/** Asked for only while the game details store holds a game. */
export const GameDetailsModal = windowToCome<object>('Game details', () =>
  useGameDetailsStore.getState().close(),
);

/** Asked for only while the watch target store holds a target. */
export const WatchDialog = windowToCome<object>('Watch', () => useWatchTargetStore.getState().close());

export function startMedia(): void {
  void useBotsStore.getState().load();
}
