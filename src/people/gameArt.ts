import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';

interface GameArt {
  /** The game's number in the store. */
  appId: string | null;
  image: string | null;
}

const NONE: GameArt = { appId: null, image: null };

/** By name; a game without artwork is not asked for again. */
const found = new Map<string, Promise<GameArt>>();

function findGameArt(name: string): Promise<GameArt> {
  const known = found.get(name);
  if (known) return known;
  const search = api.gameArt(name).catch(() => NONE);
  found.set(name, search);
  return search;
}

/** What the store shows of a game, as soon as it is known. Without a name nobody is asked. */
export function useGameArt(name: string | null): GameArt {
  const [answer, setAnswer] = useState<{ name: string; art: GameArt }>();
  useEffect(() => {
    if (!name) return;
    let wanted = true;
    void findGameArt(name).then((art) => wanted && setAnswer({ name, art }));
    return () => {
      wanted = false;
    };
  }, [name]);
  return answer && answer.name === name ? answer.art : NONE;
}
