import { type SyntheticEvent, useState } from 'react';

const finite = (seconds: number) => (Number.isFinite(seconds) ? seconds : 0);

/** Mirrors the state of one audio or video element from its events. */
export function useMediaClock() {
  const [playing, setPlaying] = useState(false);
  const [currentTime, setCurrentTime] = useState(0);
  const [duration, setDuration] = useState(0);
  const readDuration = (event: SyntheticEvent<HTMLMediaElement>) =>
    setDuration(finite(event.currentTarget.duration));
  return {
    playing,
    currentTime,
    duration,
    percent: duration ? Math.min(100, (currentTime / duration) * 100) : 0,
    events: {
      onPlay: () => setPlaying(true),
      onPause: () => setPlaying(false),
      onTimeUpdate: (event: SyntheticEvent<HTMLMediaElement>) =>
        setCurrentTime(event.currentTarget.currentTime),
      onLoadedMetadata: readDuration,
      onDurationChange: readDuration,
      onEnded: (event: SyntheticEvent<HTMLMediaElement>) => {
        // Recordings made in a browser often learn their length only by being played.
        const element = event.currentTarget;
        setPlaying(false);
        setDuration(finite(element.duration) || element.currentTime);
        setCurrentTime(0);
      },
    },
  };
}

export function togglePlay(element: HTMLMediaElement | null): void {
  if (!element) return;
  // A refused start leaves the controls as they are.
  if (element.paused) element.play().catch(() => undefined);
  else element.pause();
}
