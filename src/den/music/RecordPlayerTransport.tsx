/*
 * Shows the progress of the current song and a volume slider that applies to this listener alone.
 * The elapsed time is not held in state: a timer forces a render, and each render reads the time
 * afresh. The volume is stored per user id, under the id of the DJ's bot.
 */
import { Pause, Volume, Volume1, Volume2, VolumeX } from 'lucide-react';
import { useEffect, useReducer } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Slider } from '@/core/ui/Slider';
import type { MusicState } from '@/core/wire/voice';
import { musicElapsedSeconds } from '@/voice/musicPlayTime';
import { useVoiceStore } from '@/voice/voiceStore';
import styles from './RecordPlayer.module.css';

const REFRESH_MS = 500;

/**
 * Minutes are not split into hours: 65.9 gives “1:05” and 3725 gives “62:05”.
 */
export const formatTrackTime = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;

interface TransportProps {
  ownerId: string;
  state: MusicState;
}

/** How far the song is, and how loud it is for this listener. */
export function RecordPlayerTransport({ ownerId, state }: TransportProps) {
  // The count itself is unused; changing it is what makes React render again.
  const [, refresh] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const timer = setInterval(refresh, REFRESH_MS);
    return () => clearInterval(timer);
  }, []);
  // 0 stands for an unknown length: the bar stays empty and the total reads “--:--”.
  const duration = state.current?.durationSeconds ?? 0;
  const played = musicElapsedSeconds(ownerId) ?? 0;
  // The clock may run past the end, so 200 seconds of a 180-second song show as 180.
  const elapsed = duration ? Math.min(played, duration) : played;
  return (
    <>
      <div className={styles.transport}>
        {state.paused ? (
          <Pause aria-hidden />
        ) : (
          <span className={styles.equaliser} aria-hidden>
            <i />
            <i />
            <i />
          </span>
        )}
        <span>{formatTrackTime(elapsed)}</span>
        <div
          className={styles.track}
          role="progressbar"
          aria-label="Track progress"
          aria-valuemin={0}
          aria-valuemax={duration}
          aria-valuenow={Math.round(elapsed)}
        >
          <i style={{ width: duration ? `${(elapsed / duration) * 100}%` : 0 }} />
        </div>
        <span>{duration ? formatTrackTime(duration) : '--:--'}</span>
      </div>
      <OwnVolume botId={state.botUserId} />
    </>
  );
}

function OwnVolume({ botId }: { botId: string | null | undefined }) {
  // Without a bot or a saved volume this is 1, while a saved 0 stays 0 because `??` replaces only
  // null and undefined.
  const volume = useSettingsStore((settings) => (botId && settings.userVolumes[botId]) ?? 1) || 0;
  const percent = Math.round(volume * 100);
  // The mute icon goes by the rounded percentage, so 0.004 counts as silent. From there 0.2 gives
  // `Volume`, 0.25 `Volume1` and 0.5 `Volume2`.
  const Icon = !percent ? VolumeX : volume < 0.25 ? Volume : volume < 0.5 ? Volume1 : Volume2;
  return (
    <div className={styles.volume}>
      <Icon aria-hidden />
      <Slider
        label="Music volume"
        title={botId ? 'Music volume (only for you)' : 'Volume is available once the DJ has joined'}
        disabled={!botId}
        value={percent}
        onChange={(value) => botId && useVoiceStore.getState().setUserVolume(botId, value / 100)}
      />
      <span>{percent}%</span>
    </div>
  );
}
