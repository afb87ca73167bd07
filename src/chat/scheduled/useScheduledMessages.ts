import { useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { create } from 'zustand';
import { api } from '@/core/api/api';
import { onLiveChange } from '@/core/hub/onLiveChange';
import { createListLoader } from '@/core/state/listLoader';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';
import { useShownScheduled } from './tellUnsent';

const NONE: ScheduledMessage[] = [];
/** By place, how often a list of it has gone from the page. */
const useGone = create<Record<string, number>>()(() => ({}));

/** Where what is being scheduled for a place is traced. */
export const laterIn = (target: ScheduleTarget) => `later in ${Object.values(target)}`;

interface Scheduled {
  items: ScheduledMessage[];
  /** The same; undefined until they are loaded. */
  known: ScheduledMessage[] | undefined;
  /** Done once the list shown is the newest. Never rejects. */
  refresh: () => Promise<void>;
  /** Another one once what was done in a second list of the place, as in a call's chat, is to be shown in this one. */
  turn: number;
}

/** What the person has scheduled for a place, as the server lists it. */
export function useScheduledMessages(target: ScheduleTarget): Scheduled {
  const key = JSON.stringify(target);
  const [shown, setShown] = useState({ key, items: NONE });
  // The loader belongs to a target, so a slow answer can't undo a newer one nor reach another place.
  const [loader, setLoader] = useState(() => loaderFor(key, setShown));
  if (loader.key !== key) setLoader(loaderFor(key, setShown));

  // A failed load keeps what is shown.
  const refresh = useCallback(() => loader.load().catch(() => undefined), [loader]);
  const turn = useGone((gone) => gone[key] ?? 0);
  useEffect(() => void refresh(), [refresh, turn]);
  useLayoutEffect(() => () => useGone.setState((gone) => ({ [key]: (gone[key] ?? 0) + 1 })), [key]);

  useEffect(() => onLiveChange(['ScheduledSent', 'ScheduledFailed'], refresh), [refresh]);

  const items = shown.key === key ? shown.items : NONE;
  useShownScheduled(target, items);
  return { items, known: items === NONE ? undefined : items, refresh, turn };
}

function loaderFor(key: string, apply: (shown: { key: string; items: ScheduledMessage[] }) => void) {
  const { load } = createListLoader(
    () => api.scheduled(JSON.parse(key) as ScheduleTarget),
    (items) => apply({ key, items }),
  );
  return { key, load };
}
