import { useCallback, useEffect, useMemo, useState } from 'react';
import { api } from '@/core/api/api';
import type { GameActivityRecord } from '@/core/wire/activity';
import { type ActivityHistoryEntry, listActivity } from './activity/activityEntries';

const REFRESH_MS = 60_000;
const NOBODY: ReadonlySet<string> = new Set();

type Loaded = { key: string; records: GameActivityRecord[]; at: number; failed: boolean };

/**
 * What people have played in the last 30 days, joined with what they play now. The scope is a server with its
 * members, or the signed-in person with their friends.
 */
export function useActivityHistory<Person extends { id: string }>(
  scope: 'server' | 'friends',
  id: string | null,
  people: readonly Person[],
  playing: Readonly<Record<string, string>>,
  excluded = NOBODY,
): { entries: ActivityHistoryEntry<Person>[]; error: boolean; retry: () => void } {
  const key = `${scope}:${id}`;
  const [loaded, setLoaded] = useState<Loaded>();
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    if (!id) return;
    let latest = 0;
    const load = async () => {
      const turn = ++latest;
      const finish = (records: GameActivityRecord[], failed: boolean) => {
        if (turn === latest) setLoaded({ key, records, at: Date.now(), failed });
      };
      try {
        const records =
          scope === 'server' ? await api.serverActivity(id) : (await api.friendActivity()).games;
        finish(records, false);
      } catch (error) {
        console.warn('[activity] Could not load activity history', error);
        finish([], true);
      }
    };
    void load();
    const timer = setInterval(load, REFRESH_MS);
    window.addEventListener('focus', load);
    return () => {
      // Equals nothing, so that late answers are dropped.
      latest = Number.NaN;
      clearInterval(timer);
      window.removeEventListener('focus', load);
    };
  }, [scope, id, key, attempt]);

  const current = loaded?.key === key ? loaded : undefined;
  const entries = useMemo(
    () => listActivity(people, current?.records ?? [], playing, excluded, current?.at ?? Date.now()),
    [people, current, playing, excluded],
  );
  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  return { entries, error: current?.failed ?? false, retry };
}
