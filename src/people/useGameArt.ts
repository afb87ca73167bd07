import { useCallback, useEffect, useReducer, useRef } from 'react';
import { resolveGameArt } from '@/core/activity/gameArt';

/**
 * Draws the component anew once more is known of a game's looks, which it reads with `gameArtFor`. Gives the way to
 * look again.
 *
 * @param localOnly asks nobody
 */
export function useGameArt(game: string, localOnly?: boolean): () => Promise<void> {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const wanted = useRef<string | null>(null);

  const look = useCallback(async () => {
    await resolveGameArt(game, localOnly);
    if (wanted.current === game) redraw();
  }, [game, localOnly]);

  useEffect(() => {
    wanted.current = game;
    void look();
    return () => {
      wanted.current = null;
    };
  }, [game, look]);
  return look;
}
