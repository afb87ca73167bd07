/*
 * Boils several live sources down to one line of text, or renders nothing when neither an activity
 * nor a substitute is there.
 */
import { useChatStore } from '@/core/chat/chatStore';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { useIsInMyRoom } from '@/people/useIsInMyRoom';

/** What a person who is around is up to, in one line; otherwise what stands in its place. */
export function PersonActivity({ userId, otherwise }: { userId: string; otherwise?: string | null }) {
  const inMyRoom = useIsInMyRoom(userId);
  const isConnected = useChatStore(({ connected }) => connected);
  const isAround = usePresence(userId) !== 'offline';
  const game = usePresenceStore(({ activities }) => activities[userId]);
  const track = usePresenceStore(({ spotifyActivities }) => spotifyActivities[userId]);
  // The first match wins: being in the room hides a game, and a game hides music. A track without
  // an artist shows its title alone, with no stray dot.
  const doing =
    isConnected &&
    isAround &&
    ((inMyRoom && '🏡 In My Room') ||
      (game && `🎮 Playing ${game}`) ||
      (track && `🎧 ${[track.title, track.artist].filter(Boolean).join(' · ')}`));
  // An empty string or false also gives way to the substitute here, which `??` would let through.
  const line = doing || otherwise;
  return line ? (
    <small className="cut" title={line}>
      {line}
    </small>
  ) : null;
}
