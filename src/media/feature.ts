import { lazyPanel, lazyReading } from '@/core/ui/lazyPanel';
import { useBotsStore } from './botsStore';

// What the shell places of films, games and apps.

/** Shows what the game details store holds. */
export const GameDetailsModal = lazyReading(() =>
  import('./games/details/GameDetailsModal').then((module) => module.GameDetailsModal),
);

// Pages of Home.
export const GamesPanel = lazyPanel(() => import('./games/GamesPanel').then((module) => module.GamesPanel));
export const BotsPanel = lazyPanel(() => import('./bots/BotsPanel').then((module) => module.BotsPanel));

/** Shows what the watch target store holds. */
export const WatchDialog = lazyReading(() => import('./watch/views').then((module) => module.WatchDialog));

/** Home's section for films and series. */
export const WatchPanel = lazyPanel(() => import('./watch/views').then((module) => module.WatchPanel));

export function startMedia(): void {
  void useBotsStore.getState().load();
}
