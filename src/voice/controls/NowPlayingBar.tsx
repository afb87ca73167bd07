import { Music } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import { settleTurned } from '@/core/ui/settleTurned';
import { useMusicStore } from '../musicStore';
import { MusicButtons } from './MusicButtons';
import { musicLine } from './musicLine';
import styles from './NowPlayingBar.module.css';

interface NowPlayingBarProps {
  channelId: string;
  variant?: 'dock' | 'panel';
}

/** What a channel's music bot plays; nothing while it has nothing to play. */
export function NowPlayingBar({ channelId, variant = 'dock' }: NowPlayingBarProps) {
  const music = useMusicStore((state) => state.byChannel[channelId]);
  if (!music || (!music.current && music.queue.length === 0)) return null;
  const { current } = music;
  const line = musicLine(music);
  return (
    // Its buttons may end it. In the dock, the way into the 3D room then comes under the pointer.
    <div data-closable className={cx(styles.bar, styles[variant], `np-${variant}`)}>
      <span className={styles.art}>
        {current?.thumbnailUrl ? (
          <img src={current.thumbnailUrl} alt="" draggable={false} />
        ) : (
          <Music aria-hidden />
        )}
      </span>
      <span className={cx('grow', styles.text)}>
        <b className="cut" title={current?.title ?? 'Queued'}>
          {current?.title ?? 'Up next…'}
        </b>
        <small className="cut" title={line}>
          {line}
        </small>
      </span>
      <span ref={settleTurned} className={styles.buttons}>
        <MusicButtons music={music} />
      </span>
    </div>
  );
}
