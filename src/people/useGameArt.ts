import { useCallback, useEffect, useReducer, useRef } from 'react';
import { resolveGameArt } from '@/core/activity/gameArt';

/**
 * Draws the component anew once more is known of a game's looks, which it reads with `gameArtFor`. Gives the way to
 * look again. Without a name nobody is asked.
 */
export function useGameArt(game: string | null): () => Promise<void> {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const wanted = useRef<string | null>(null);

  const look = useCallback(async () => {
    if (!game) return;
    await resolveGameArt(game);
    if (wanted.current === game) redraw();
  }, [game]);

  useEffect(() => {
    wanted.current = game;
    void look();
    return () => {
      wanted.current = null;
    };
  }, [game, look]);
  return look;
}
