import { useEffect } from 'react';
import { create } from 'zustand';
import { api } from '@/core/api/api';
import { getHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { densAvailable } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import type { AnswerOf } from '@/core/wire/endpoints';
import type { DenStats } from '@/core/wire/rooms';
import { onProfileExtras } from '@/people/profile/profileExtras';

const REFRESH_MS = 60_000;

type FriendNow = AnswerOf<'friendsNow'>[number];

interface HomeNews {
  /** Whom all this is for. */
  userId: string | null;
  highlights: AnswerOf<'highlights'> | null;
  highlightsFailed: boolean;
  /** Moods and the like by user id, one's own included. */
  nowByUser: ReadonlyMap<string, FriendNow>;
  denStats: DenStats | null;
}

const NOTHING: HomeNews = {
  userId: null,
  highlights: null,
  highlightsFailed: false,
  nowByUser: new Map(),
  denStats: null,
};

/** What the hub asks the server for. It outlives the hub, which then opens complete. */
export const useHomeNews = create<HomeNews>()(() => NOTHING);

const { getState: get, setState: set } = useHomeNews;

/** Moods and the like change while people look on, and nobody announces them. */
function loadNow(): void {
  take(api.friendsNow(), (people) => ({
    nowByUser: new Map(people.map((person) => [person.userId, person])),
  })).catch(() => undefined);
}

/** Takes over what was answered, unless somebody else has signed in meanwhile. */
async function take<T>(ask: Promise<T>, keep: (answer: T) => Partial<HomeNews>): Promise<void> {
  const { userId } = get();
  const answer = await ask;
  if (get().userId === userId) set(keep(answer));
}

export async function loadHighlights(): Promise<void> {
  try {
    await take(api.highlights(), (highlights) => ({ highlights, highlightsFailed: false }));
  } catch (error) {
    console.warn('Could not load friend highlights', error);
    set({ highlightsFailed: true });
  }
}

/** Keeps the news fresh as long as somebody can see them. */
export function useHomeNewsRefresh(userId: string): void {
  const isVisible = useDocumentVisible();
  const friendCount = useSocialStore((state) => (state.loaded ? state.friends.length : null));

  useEffect(() => {
    if (get().userId !== userId) set({ ...NOTHING, userId });
    if (!densAvailable) return;
    const load = () => take(api.denStats(userId), (denStats) => ({ denStats })).catch(() => undefined);
    void load();
    const stopCatchingUp = addLiveFeature({ catchUp: load }, { isUpToDate: true });
    const hub = getHubConnection();
    const hear = (denStats: DenStats) => set({ denStats });
    hub.on('DenStatsChanged', hear);
    return () => {
      hub.off('DenStatsChanged', hear);
      stopCatchingUp();
    };
  }, [userId]);

  // A profile that is opened beside the list knows them sooner.
  useEffect(
    () =>
      onProfileExtras((person, { mood, nowType, nowText }) => {
        if (!get().nowByUser.has(person)) return;
        set(({ nowByUser }) => ({
          nowByUser: new Map(nowByUser).set(person, { userId: person, mood, nowType, nowText }),
        }));
      }),
    [],
  );

  // Other friends have other news.
  useEffect(() => {
    if (!isVisible || friendCount === null) return;
    const load = () => {
      loadNow();
      void loadHighlights();
    };
    load();
    const timer = setInterval(load, REFRESH_MS);
    return () => clearInterval(timer);
  }, [isVisible, friendCount, userId]);
}
