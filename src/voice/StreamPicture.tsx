import { useSettingsStore } from '@/core/settings/settingsStore';
import { VideoTile } from './controls/VideoTile';
import styles from './StreamHoverCard.module.css';
import { useVoiceStore } from './voiceStore';

/** What somebody's shared screen shows, if it comes in here and the person wants to see them. */
export function StreamPicture({ userId, isMe }: { userId: string; isMe: boolean }) {
  const isHidden = useSettingsStore(({ hiddenVideoUsers }) => hiddenVideoUsers.includes(userId));
  const stream = useVoiceStore(({ selfScreen, peers, screenStreams }) => {
    if (isMe) return selfScreen;
    const sharing = Object.keys(screenStreams).find((peerId) => peers[peerId]?.userId === userId);
    return sharing && screenStreams[sharing];
  });
  return stream && !isHidden && <VideoTile stream={stream} muted remote={!isMe} className={styles.video} />;
}
