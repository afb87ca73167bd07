import { Download, Maximize, Pause, Play, Volume2, VolumeX } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { onLineBack } from '@/core/hub/onLineBack';
import { cx } from '@/core/ui/cx';
import { isVideoFull } from '@/core/ui/isVideoFull';
import { Slider } from '@/core/ui/Slider';
import { formatClock } from './formatClock';
import { SeekSlider } from './SeekSlider';
import { togglePlay, useMediaClock } from './useMediaClock';
import { usePauseBehind } from './usePauseBehind';
import styles from './VideoPlayer.module.css';
import { videoSources } from './videoSources';

interface VideoPlayerProps {
  src: string;
  /** File name that the download link suggests. */
  name?: string;
  alt?: string;
}

/** iPhones show only the video itself in full screen, through a method of their own. */
type PhoneVideo = HTMLVideoElement & { webkitEnterFullscreen?: () => void };

function toggleFullscreen(player: HTMLElement | null, video: PhoneVideo | null) {
  // In a call over the whole screen, the page fills it already.
  if (isVideoFull()) document.exitFullscreen().catch(() => undefined);
  // The whole player, so that its own controls stay visible.
  else if (player?.requestFullscreen) fillScreen(player).catch(() => undefined);
  else video?.webkitEnterFullscreen?.();
}

/** There, keys work the video. Whoever was writing goes on with that afterwards. */
async function fillScreen(player: HTMLElement) {
  const before = document.activeElement;
  await player.requestFullscreen();
  if (player.contains(before)) return;
  player.focus({ preventScroll: true });
  const goBack = () => {
    if (isVideoFull()) return;
    player.removeEventListener('fullscreenchange', goBack);
    // Not under a ringing call, for which the video gave way.
    if (before instanceof HTMLElement && !before.closest('[aria-hidden="true"]'))
      before.focus({ preventScroll: true });
  };
  player.addEventListener('fullscreenchange', goBack);
}

/**
 * In the browser's small window it plays on when people leave the conversation, or when a 3D room or a call covers that.
 * Back from there, it would be heard without a control in reach.
 */
function pauseIfLeft(this: HTMLVideoElement) {
  if (!this.isConnected || getComputedStyle(this).visibility === 'hidden') this.pause();
}

export function VideoPlayer({ src, name, alt }: VideoPlayerProps) {
  const player = useRef<HTMLDivElement>(null);
  const video = useRef<HTMLVideoElement>(null);
  const clock = useMediaClock();
  const [started, setStarted] = useState(false);
  /** The address of which the browser can play nothing. */
  const [unplayable, setUnplayable] = useState<string>();
  // A lost line fails it alike.
  useEffect(() => (unplayable ? onLineBack(() => setUnplayable(undefined)) : undefined), [unplayable]);
  usePauseBehind(video);
  const [sound, setSound] = useState({ muted: false, volume: 1 });
  const { playing, currentTime, duration, percent } = clock;
  const silent = sound.muted || sound.volume === 0;

  const play = () => togglePlay(video.current);
  const fullscreen = () => toggleFullscreen(player.current, video.current);
  const mute = () => {
    if (video.current) video.current.muted = !video.current.muted;
  };
  const setVolume = (volume: number) => {
    if (!video.current) return;
    video.current.volume = volume;
    video.current.muted = volume === 0;
  };

  const onKeyDown = (event: KeyboardEvent) => {
    // Sliders keep their own keys, and the browser its shortcuts.
    if (event.target instanceof HTMLInputElement || event.ctrlKey || event.metaKey || event.altKey) return;
    const action = { ' ': play, k: play, f: fullscreen, m: mute }[event.key];
    if (!action) return;
    event.preventDefault();
    action();
  };

  if (unplayable === src) {
    return (
      <div className={cx(styles.player, styles.unplayable)}>
        <p>This video can’t be played here</p>
        <a className="btn sm" href={src} download={name || true} target="_blank" rel="noopener noreferrer">
          <Download aria-hidden />
          Download
        </a>
      </div>
    );
  }

  const sources = videoSources(src);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys are shortcuts for the controls inside.
    <div
      className={styles.player}
      ref={player}
      tabIndex={-1}
      data-playing={playing}
      data-started={started}
      onKeyDown={onKeyDown}
    >
      <video
        key={src}
        ref={video}
        preload="metadata"
        playsInline
        aria-label={alt}
        onClick={play}
        onDoubleClick={fullscreen}
        onVolumeChange={({ currentTarget: { muted, volume } }) => setSound({ muted, volume })}
        {...clock.events}
        onPlay={({ currentTarget }) => {
          currentTarget.addEventListener('leavepictureinpicture', pauseIfLeft);
          setStarted(true);
          clock.events.onPlay();
        }}
      >
        {sources.map((source) => (
          // The browser tries one after another, and reports failures to them alone.
          <source
            key={source.src}
            {...source}
            onError={source === sources.at(-1) ? () => setUnplayable(src) : undefined}
          />
        ))}
      </video>

      {!playing && (
        <button type="button" className={styles.start} aria-label="Play video" onClick={play}>
          <Play className="l" fill="currentColor" />
        </button>
      )}
      {!started && duration > 0 && <span className={cx('num', styles.length)}>{formatClock(duration)}</span>}

      <div className={styles.bar}>
        <SeekSlider media={video} currentTime={currentTime} duration={duration} percent={percent} />
        <button type="button" className="ib sm" aria-label={playing ? 'Pause' : 'Play'} onClick={play}>
          {playing ? <Pause /> : <Play />}
        </button>
        <span className={styles.volume}>
          <button type="button" className="ib sm" aria-label={sound.muted ? 'Unmute' : 'Mute'} onClick={mute}>
            {silent ? <VolumeX /> : <Volume2 />}
          </button>
          <Slider
            label="Volume"
            max={1}
            step={0.05}
            value={sound.muted ? 0 : sound.volume}
            onChange={setVolume}
          />
        </span>
        <span className={cx('num', styles.time)}>
          {formatClock(currentTime)} / {formatClock(duration)}
        </span>
        <a
          className="ib sm"
          href={src}
          download={name || true}
          target="_blank"
          rel="noopener noreferrer"
          aria-label="Download"
        >
          <Download />
        </a>
        <button type="button" className="ib sm" aria-label="Fullscreen" onClick={fullscreen}>
          <Maximize />
        </button>
      </div>
    </div>
  );
}
