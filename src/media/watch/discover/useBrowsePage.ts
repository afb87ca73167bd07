/*
 * Asks for the page that fits the current wishes, and gives undefined until that answer is in.
 * Failures come back as an outcome with a text, not as an exception.
 */
import { useEffect, useState } from 'react';
import type { WatchBrowsePage } from '@/core/wire/watch';
import { watchApi, watchErrorText } from '../watchApi';
import type { BrowseWishes } from './browseWishes';

const TYPING_PAUSE_MS = 350;

type Outcome = { page: WatchBrowsePage } | { error: string };

/** One page of the catalogue. Answers to earlier wishes are never shown. */
export function useBrowsePage(wishes: BrowseWishes, attempt: number): Outcome | undefined {
  const { kind, category, genre, sort, page } = wishes;
  const query = wishes.query.trim();
  // Names one request. `attempt` is part of it so that a retry with unchanged wishes still runs
  // the effect again.
  const key = JSON.stringify([kind, category, query, genre, sort, page, attempt]);
  const [answer, setAnswer] = useState<{ key: string; outcome: Outcome }>();

  useEffect(() => {
    const ask = async () => {
      const outcome = await watchApi.browse(kind, query, genre, sort, page, category).then(
        (found) => ({ page: found }),
        (error) => ({ error: watchErrorText(error) }),
      );
      if (!gone) setAnswer({ key, outcome });
    };
    let gone = false;
    // Typed text waits 350 ms, and each further change cancels the wait; without text the request
    // leaves at once and there is no timer to clear.
    const timer = query ? setTimeout(ask, TYPING_PAUSE_MS) : void ask();
    return () => {
      gone = true;
      clearTimeout(timer ?? undefined);
    };
  }, [key, kind, category, query, genre, sort, page]);

  // Compared during render, because after a change the old answer is still in state until the new
  // one arrives.
  return answer?.key === key ? answer.outcome : undefined;
}
