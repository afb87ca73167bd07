import type { MusicState, MusicTrack } from '@/core/wire/voice';

/** How long a track has been playing, as far as this page has seen. */
interface PlayTime {
  trackKey: string;
  startedAt: number;
  pausedAt: number | null;
  pausedMs: number;
}

const playTimes = new Map<string, PlayTime>();

const keyOf = ({ title, webpageUrl, requestedBy }: MusicTrack) => [title, webpageUrl, requestedBy].join('|');

export function followPlayTime({ channelId, current, paused }: MusicState): void {
  if (!current) {
    playTimes.delete(channelId);
    return;
  }
  const now = Date.now();
  const trackKey = keyOf(current);
  const time = playTimes.get(channelId);
  if (time?.trackKey !== trackKey) {
    playTimes.set(channelId, { trackKey, startedAt: now, pausedAt: paused ? now : null, pausedMs: 0 });
  } else if (paused) {
    time.pausedAt ??= now;
  } else if (time.pausedAt !== null) {
    time.pausedMs += now - time.pausedAt;
    time.pausedAt = null;
  }
}

/** Seconds of the channel's current track played while this page knew of it; null without a track. */
export function musicElapsedSeconds(channelId: string): number | null {
  const time = playTimes.get(channelId);
  if (!time) return null;
  return Math.max(0, ((time.pausedAt ?? Date.now()) - time.startedAt - time.pausedMs) / 1000);
}
