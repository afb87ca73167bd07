import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { GameDetailsSheet } from './GameDetailsSheet';

/** Shows the game that any view has asked for, each in a sheet of its own. */
export function GameDetailsModal() {
  const { game, appId, image } = useGameDetailsStore();
  return (
    game && <GameDetailsSheet key={`${appId} ${game}`} game={game} openedId={appId} openedImage={image} />
  );
}
