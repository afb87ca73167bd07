/*
 * Shows up to three notes on a person: being in My Room, a game and music. The notes are
 * independent, so all three can stand side by side.
 */
import { Gamepad2, Music, Sofa } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { useIsInMyRoom } from '@/people/useIsInMyRoom';
import styles from './ConversationActivityLine.module.css';

/** What somebody who is around is up to. */
export function ConversationActivityLine({ userId }: { userId: string }) {
  const isConnected = useChatStore((state) => state.connected);
  const isAround = usePresence(userId) !== 'offline';
  const inMyRoom = useIsInMyRoom(userId);
  const game = usePresenceStore(({ activities }) => activities[userId]);
  const track = usePresenceStore(({ spotifyActivities }) => spotifyActivities[userId]);
  // Activities still held in the store don't show while the connection is down or the person is
  // offline. This return has to stay below the hooks, which must run in the same order at every
  // render.
  if (!isConnected || !isAround || !(inMyRoom || game || track)) return null;
  return (
    <span className={styles.line}>
      {inMyRoom && (
        <small title="In My Room">
          <Sofa aria-hidden />
          In My Room
        </small>
      )}
      {game && (
        <small title={`Playing ${game}`}>
          <Gamepad2 aria-hidden />
          Playing {game}
        </small>
      )}
      {track && (
        <small title={['Listening to Spotify', track.title, track.artist].filter(Boolean).join(' · ')}>
          <Music aria-hidden />
          Listening to Spotify
        </small>
      )}
    </span>
  );
}
