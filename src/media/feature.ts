import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { windowToCome } from '@/core/ui/toCome';
import { useBotsStore } from './botsStore';

// What the shell places of films, games and apps.

/** Asked for only while the game details store holds a game. */
export const GameDetailsModal = windowToCome<object>('Game details', () =>
  useGameDetailsStore.getState().close(),
);

/** Asked for only while the watch target store holds a target. */
export const WatchDialog = lazyPanel(() => import('./watch/views').then((module) => module.WatchDialog));

/** Home's section for films and series. */
export const WatchPanel = lazyPanel(() => import('./watch/views').then((module) => module.WatchPanel));

export function startMedia(): void {
  void useBotsStore.getState().load();
}
