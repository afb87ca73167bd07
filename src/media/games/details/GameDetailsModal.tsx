import { GameDetailsSheet } from './GameDetailsSheet';

interface GameDetailsModalProps {
  game: string;
  appId: number | null;
  image: string | null;
  onClose: () => void;
}

/** Shows the game that any view has asked for, each in a sheet of its own. */
export function GameDetailsModal({ game, appId, image, onClose }: GameDetailsModalProps) {
  return (
    <GameDetailsSheet
      key={`${appId} ${game}`}
      game={game}
      openedId={appId}
      openedImage={image}
      onClose={onClose}
    />
  );
}
