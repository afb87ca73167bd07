/*
 * Loads the activity history of a server or of friends and joins it with what people play now. A
 * load runs at the start, every minute, when the window gains focus, when the watch library
 * changes and on retry. Its result is stored with the key it was asked for, and the entries are
 * grouped again when the history, the people, the games or the clock change.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { api } from '@/core/api/api';
import { onPageEvent } from '@/core/pageEvents';
import {
  type ActivityHistory,
  type ActivityHistoryEntry,
  groupActivityEntries,
} from './activity/groupActivityEntries';

const ACTIVITY_REFRESH_MS = 60_000;
/** How often the words for the times are chosen anew. */
const ACTIVITY_CLOCK_MS = 30_000;
/**
 * Shared constants rather than new objects in the hook, because a fresh default on each render
 * would make useMemo group everything again.
 */
const NOBODY: ReadonlySet<string> = new Set();
const NOTHING: ActivityHistory = { games: [], watched: [] };

export interface ShownActivity<Person> {
  entries: ActivityHistoryEntry<Person>[];
  /** It could not be loaded. */
  error: boolean;
  retry: () => void;
}

type Scope = 'server' | 'friends';
type Loaded = { key: string; history: ActivityHistory; failed: boolean };

async function loadHistory(scope: Scope, id: string): Promise<ActivityHistory> {
  if (scope === 'friends') return api.friendActivity();
  // Asked for side by side; if either fails, the whole load counts as failed.
  const [games, watched] = await Promise.all([api.serverActivity(id), api.serverWatchActivity(id)]);
  return { games, watched };
}

/**
 * What people have played and watched in the last 30 days, joined with what they play now. The scope is a server with
 * its members, or the signed-in person with their friends.
 */
export function useActivityHistory<Person extends { id: string }>(
  scope: Scope,
  id: string | null,
  people: readonly Person[],
  playing: Readonly<Record<string, string>>,
  excluded = NOBODY,
): ShownActivity<Person> {
  // Tells one audience from another, such as "server:home" from "friends:home".
  const key = `${scope}:${id}`;
  const [loaded, setLoaded] = useState<Loaded>();
  const [attempt, setAttempt] = useState(0);
  const [now, setNow] = useState(Date.now);

  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), ACTIVITY_CLOCK_MS);
    return () => clearInterval(timer);
  }, []);

  useEffect(() => {
    if (!id) return;
    let latest = 0;
    const load = async () => {
      // Loads can overlap. If the minute's load is turn 1 and a focus starts turn 2, the answer to
      // turn 1 is dropped whenever it arrives.
      const turn = ++latest;
      const finish = (history: ActivityHistory, failed: boolean) => {
        if (turn !== latest) return;
        setLoaded({ key, history, failed });
        // The times are worded against the moment the history came in, not the last tick of the
        // clock.
        setNow(Date.now());
      };
      try {
        finish(await loadHistory(scope, id), false);
      } catch (error) {
        console.warn('[activity] Could not load activity history', error);
        finish(NOTHING, true);
      }
    };
    void load();
    const timer = setInterval(load, ACTIVITY_REFRESH_MS);
    window.addEventListener('focus', load);
    const stopListening = onPageEvent('watch-library-changed', load);
    return () => {
      // Equals nothing, so that late answers are dropped.
      latest = Number.NaN;
      clearInterval(timer);
      window.removeEventListener('focus', load);
      stopListening();
    };
  }, [scope, id, key, attempt]);

  // After a switch from one server to another, the old history no longer matches and is not shown
  // under the new one while that loads.
  const current = loaded?.key === key ? loaded : undefined;
  const entries = useMemo(
    () => groupActivityEntries(people, current?.history ?? NOTHING, playing, excluded, now),
    [people, current, playing, excluded, now],
  );
  // The count is used for nothing but running the loading effect again.
  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  return { entries, error: current?.failed ?? false, retry };
}
