/*
 * Shows which friends are in a game now, each on a card that opens its details. Friends and
 * activities come from two stores and are joined by friend id, so a change in either is followed,
 * and the section goes away when nobody plays.
 */
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { CollapsibleGameSection } from './CollapsibleGameSection';
import { PlayCard, PlayCards } from './PlayCard';

export function FriendsPlaying() {
  const friends = useSocialStore((state) => state.friends);
  const activities = usePresenceStore((state) => state.activities);
  // Filters and pairs in one step, in the order of friends: one without a game gives an empty
  // list, which flatMap drops.
  const playing = friends.flatMap((friend) => {
    const game = activities[friend.id];
    return game ? [{ friend, game }] : [];
  });
  if (!playing.length) return null;
  return (
    <CollapsibleGameSection
      id="friends"
      title="Friends playing now"
      count={playing.length}
      label="Friends playing now"
    >
      <PlayCards>
        {playing.map(({ friend, game }) => (
          <PlayCard key={friend.id} game={game} title={friend.displayName} text={game}>
            <Avatar name={friend.displayName} url={friend.avatarUrl} color={friend.accentColor} size={28} />
          </PlayCard>
        ))}
      </PlayCards>
    </CollapsibleGameSection>
  );
}
