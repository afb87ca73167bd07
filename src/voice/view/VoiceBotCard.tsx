import { isOwnDoing, settlePlace } from '@/core/ui/settleMoved';
import { settleTurned } from '@/core/ui/settleTurned';
import { useCallStore } from '../callStore';
import { Equaliser } from '../controls/Equaliser';
import { MusicButtons } from '../controls/MusicButtons';
import { musicLine } from '../controls/musicLine';
import { useMusicStore } from '../musicStore';
import type { TileFace } from '../tiles/talkTiles';
import { VoiceFace } from '../VoiceFace';
import styles from './VoiceApps.module.css';

interface VoiceBotCardProps {
  userId: string;
  face: TileFace;
  channelId: string;
  onMenu: (x: number, y: number) => void;
}

/**
 * As others queue songs, its line grows, and all buttons move: a tap on "Skip" would come down on "Stop & clear". So would
 * a second one on "Accept" for a call, whose ring goes late where the microphone opens late.
 */
function settleCard(card: Element | null) {
  if (!card) return;
  const watcher = new ResizeObserver(() => isOwnDoing() || settlePlace(card.getBoundingClientRect()));
  watcher.observe(card);
  const stop = useCallStore.subscribe(({ status }, before) => {
    // Once the ring is gone, which may take a phone a while. The call's own "Mute" may lie over the card.
    if (status === 'active' && before.status === 'incoming')
      setTimeout(() => settlePlace(card.getBoundingClientRect(), null, card));
  });
  return () => {
    watcher.disconnect();
    stop();
  };
}

/** A bot in voice, and what plays in its channel. */
export function VoiceBotCard({ userId, face, channelId, onMenu }: VoiceBotCardProps) {
  const music = useMusicStore((state) => state.byChannel[channelId]);
  const track = music?.current;
  return (
    <section
      ref={settleCard}
      className={styles.card}
      aria-label={face.displayName}
      onContextMenu={(event) => {
        event.preventDefault();
        onMenu(event.clientX, event.clientY);
      }}
    >
      <VoiceFace userId={userId} person={face} base={styles.face} />
      <span className={styles.text}>
        <span className={styles.name}>
          <b className="cut">{face.displayName}</b>
          <span className="tag">BOT</span>
        </span>
        {track ? (
          <small className={styles.playing}>
            <Equaliser paused={music.paused} />
            <span className="cut" title={track.title}>
              {track.title} · {musicLine(music)}
            </span>
          </small>
        ) : (
          <small>Idle</small>
        )}
      </span>
      {track && (
        <span ref={settleTurned} className={styles.buttons}>
          <MusicButtons music={music} />
        </span>
      )}
    </section>
  );
}
