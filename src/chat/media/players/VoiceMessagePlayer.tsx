/*
 * Plays a voice message with a toggle, a row of bars and a seek slider laid among them. The audio
 * element does the playing and its events feed the clock, whose values drive the button, the lit
 * bars, the slider and the time.
 */
import { Pause, Play } from 'lucide-react';
import { useMemo, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { formatClock } from './formatClock';
import { SeekSlider } from './SeekSlider';
import { togglePlay, useMediaClock } from './useMediaClock';
import { usePauseBehind } from './usePauseBehind';
import styles from './VoiceMessagePlayer.module.css';
import { BAR_COUNT, waveformBars } from './waveformBars';

interface VoiceMessagePlayerProps {
  src: string;
  label?: string;
}

export function VoiceMessagePlayer({ src, label = 'Voice message' }: VoiceMessagePlayerProps) {
  const audio = useRef<HTMLAudioElement>(null);
  // The time shown is the full length until playback first moves, then the position, which also
  // stays while paused midway.
  const { playing, currentTime, duration, percent, events } = useMediaClock();
  usePauseBehind(audio);
  // The clock redraws this often, but the bars depend on the address alone. Each lights once
  // playback reaches its middle, so at 0 percent none is lit.
  const bars = useMemo(() => waveformBars(src), [src]);

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms.
    <div className={styles.player} role="group" aria-label={label}>
      <audio ref={audio} src={src} preload="metadata" {...events} />
      <button
        type="button"
        className={styles.toggle}
        aria-label={playing ? 'Pause' : `Play ${label.toLowerCase()}`}
        onClick={() => togglePlay(audio.current)}
      >
        {playing ? <Pause fill="currentColor" /> : <Play fill="currentColor" />}
      </button>
      <span className={styles.wave}>
        {bars.map((height, n) => (
          <i
            key={n}
            className={((n + 0.5) / BAR_COUNT) * 100 <= percent ? styles.lit : undefined}
            style={{ height }}
          />
        ))}
        <SeekSlider media={audio} currentTime={currentTime} duration={duration} percent={percent} />
      </span>
      <span className={cx('num', styles.time)}>
        {formatClock(playing || currentTime > 0 ? currentTime : duration)}
      </span>
    </div>
  );
}
