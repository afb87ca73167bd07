import { useEffect, useState } from 'react';
import type { GameCard } from '@/core/wire/media';
import { gameStore } from './gameStore';
import { type GameTerms, hasWords, isSearch } from './gameTerms';

const TYPING_PAUSE_MS = 350;

/** What the store has for these terms: null if it did not answer, undefined while it is being asked. */
export function useGameSearch(terms: GameTerms): { found: GameCard[] | null | undefined; retry: () => void } {
  const { query, region, genre, price, sort } = terms;
  // An answer counts for the terms it was asked for, and shows again when they come back.
  const key = JSON.stringify([query, region, genre, price, sort]);
  const [answer, setAnswer] = useState<{ key: string; found: GameCard[] | null }>();
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    if (!isSearch(terms)) return;
    let wanted = true;
    const ask = () =>
      gameStore.find(terms).then(
        (found) => wanted && setAnswer({ key, found }),
        () => wanted && setAnswer({ key, found: null }),
      );
    const timer = setTimeout(ask, hasWords(terms) ? TYPING_PAUSE_MS : 0);
    return () => {
      wanted = false;
      clearTimeout(timer);
    };
  }, [key, attempt]);

  return {
    found: answer?.key === key ? answer.found : undefined,
    retry() {
      setAnswer(undefined);
      setAttempt((count) => count + 1);
    },
  };
}
