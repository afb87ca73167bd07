/*
 * Lays out one card for each bot tile under a common label, and completes the pointer position
 * that a card reports with the bot's id and name for the menu. That target names no screen and no
 * stream, so the menu leaves out both parts.
 */
import { Bot } from 'lucide-react';
import type { TalkTile } from '../tiles/talkTiles';
import type { UserMenuTarget } from '../userMenu/UserMenu';
import styles from './VoiceApps.module.css';
import { VoiceBotCard } from './VoiceBotCard';

interface VoiceAppsProps {
  channelId: string;
  /**
   * The user id serves as the React key, so a bot should come with a single tile.
   */
  bots: TalkTile[];
  onMenu: (target: UserMenuTarget) => void;
}

/** The bots of a voice channel, apart from its people. */
export function VoiceApps({ channelId, bots, onMenu }: VoiceAppsProps) {
  // Without bots the label would stand there alone.
  if (bots.length === 0) return null;
  return (
    <div className={styles.apps}>
      <span className={styles.label}>
        <Bot aria-hidden /> Apps
      </span>
      {bots.map(({ userId, face }) => (
        <VoiceBotCard
          key={userId}
          userId={userId}
          face={face}
          channelId={channelId}
          onMenu={(x, y) => onMenu({ x, y, userId, name: face.displayName })}
        />
      ))}
    </div>
  );
}
