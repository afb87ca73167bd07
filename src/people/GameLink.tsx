import type { ReactNode } from 'react';
import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';

interface GameLinkProps {
  game: string;
  className?: string;
  title?: string;
  children: ReactNode;
}

/** Makes whatever shows a game open its details. */
export function GameLink({ game, className, title = `About ${game}`, children }: GameLinkProps) {
  if (!game) return children;
  return (
    <button
      type="button"
      className={className}
      title={title}
      onClick={(event) => {
        event.stopPropagation();
        useGameDetailsStore.getState().open(game);
      }}
      // The row around it may open something else with the same keys.
      onKeyDown={(event) => {
        if (event.key === 'Enter' || event.key === ' ') event.stopPropagation();
      }}
    >
      {children}
    </button>
  );
}
