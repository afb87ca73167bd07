/*
 * Loads the signed-in person's activity and shows the eight games with the most minutes as cards
 * in a collapsible section. The loader depends on the user id alone, and gives an empty list when
 * nobody is signed in.
 */
import { useCallback } from 'react';
import { formatMinutes } from '@/core/activity/activityFormats';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { CollapsibleGameSection } from './CollapsibleGameSection';
import { PlayCard, PlayCards } from './PlayCard';

const MAX_SHOWN = 8;

/** What the person has played most. Without an answer the page does without it. */
export function RecentGames() {
  const userId = useAuthStore((state) => state.user?.id);
  const played = useLoaded(
    useCallback(async () => {
      const games = userId ? await api.userActivity(userId) : [];
      // The sort has to come before the cut: minutes of 5, 90 and 40 become 90, 40, 5, and a ninth
      // game falls off as the least played.
      return games.sort((a, b) => b.minutes - a.minutes).slice(0, MAX_SHOWN);
    }, [userId]),
  );
  if (played.state !== 'ready' || !played.value.length) return null;
  return (
    <CollapsibleGameSection
      id="mine"
      title="Your recent games"
      note="last 30 days"
      count={played.value.length}
      label="Your recent games"
    >
      <PlayCards>
        {played.value.map(({ game, minutes }) => (
          <PlayCard key={game} game={game} title={game} text={`${formatMinutes(minutes)} played`} />
        ))}
      </PlayCards>
    </CollapsibleGameSection>
  );
}
