/*
 * Joins the shared state of the room's television to what this person sees and hears of it. The
 * visit store says which video is on, useTvPlayer plays it here while the person is watching, and
 * useTvActions carries presses to the whole room. Volume, mute and captions stay on this device.
 * Errors of the player and of the actions meet in one message below the bar.
 */
import { useState } from 'react';
import { useVoiceStore } from '@/voice/voiceStore';
import type { RoomTvProps } from '../panels';
import { useVisitStore } from '../visitStore';
import styles from './RoomTvPanel.module.css';
import { TvBar } from './TvBar';
import { TvForm } from './TvForm';
import { useTvActions } from './useTvActions';
import { useTvPlayer } from './useTvPlayer';

const BLOCKED = 'Playback was blocked. Click Enable sound to start watching locally.';

/** As last chosen: whoever turns it down or off hears no more of it once they are back, or in the next room. */
const sound = { volume: 50, muted: false };

/** The controls of the television that everybody in the room watches together. */
export function RoomTvPanel({ session, scene, isWatching, onWatch }: RoomTvProps) {
  const videoId = useVisitStore((state) => state.video?.videoId ?? null);
  const tvFocused = useVisitStore((state) => state.tvFocused);
  const tvGain = useVisitStore((state) => state.tvGain);
  const deafened = useVoiceStore((state) => state.deafened);
  const [hasForm, setForm] = useState(false);
  const [volume, setVolume] = useState(sound.volume);
  const [muted, setMuted] = useState(sound.muted);
  const [captions, setCaptions] = useState(false);
  const [attempt, setAttempt] = useState(0);
  // Kept with the video it arose with: once another video is on, the ids differ and the message is
  // no longer shown.
  const [error, setError] = useState<{ videoId: string | null; text: string } | null>(null);

  // Reads the store at the moment of the call, as a failure can arrive long after the render that
  // made this callback.
  const showError = (text: string | null) =>
    setError(text === null ? null : { videoId: useVisitStore.getState().video?.videoId ?? null, text });
  // The gain scales the chosen volume: 50 with a gain of 0.5 is played at 25, while the slider
  // stays at 50.
  const player = useTvPlayer({
    ...{ session, scene, captions, attempt },
    videoId: isWatching ? videoId : null,
    volume: volume * tvGain,
    muted: muted || deafened,
    onError: showError,
    // Mutes this panel but leaves `sound` alone, so a blocked start is not remembered as the
    // person's own choice.
    onBlocked() {
      setMuted(true);
      showError(BLOCKED);
    },
  });
  const actions = useTvActions({ session, onError: showError, onLoaded: onWatch });

  function changeVolume(next: number) {
    // The module's value serves the next panel, the state serves this one.
    sound.volume = next;
    setVolume(next);
  }
  function toggleSound() {
    sound.muted = !muted;
    setMuted(!muted);
    showError(null);
    // At once: browsers let a video play with sound as the answer to a press only.
    player.current?.audio(volume * tvGain, !muted);
    // Comes after the sound setting, so that playback is tried again with sound already on.
    player.current?.retry();
  }

  const isPlayingHere = videoId !== null && isWatching;
  return (
    <section className={styles.tv} aria-label="YouTube TV controls">
      <TvBar
        actions={actions}
        hasForm={hasForm}
        onFormChange={setForm}
        isFocused={tvFocused}
        onFocusChange={(on) => scene?.setScreenFocus(on)}
        state={videoId === null ? 'off' : isWatching ? 'watching' : 'elsewhere'}
        onWatch={onWatch}
        sound={{ volume, muted, deafened, captions }}
        onVolumeChange={changeVolume}
        onSoundToggle={toggleSound}
        onCaptionsToggle={() => setCaptions(!captions)}
      />
      {hasForm && (
        <TvForm
          actions={actions}
          userId={session.userId}
          channelId={session.channelId}
          onClose={() => setForm(false)}
        />
      )}
      {error && error.videoId === videoId && (
        <p className={styles.error} role="alert">
          {error.text}
          {isPlayingHere && !tvFocused && (
            <button
              type="button"
              className="btn sm"
              onClick={() => {
                setError(null);
                // The number has no meaning of its own: its change is what tells useTvPlayer to
                // try again.
                setAttempt(attempt + 1);
              }}
            >
              Retry
            </button>
          )}
        </p>
      )}
    </section>
  );
}
