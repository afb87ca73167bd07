/*
 * Draws the row of television buttons and passes presses on, keeping no state itself. What is
 * shown grows with `state`: the form and focus buttons are there even when the television is off,
 * "elsewhere" adds a way to watch here, and "watching" adds playback and sound. Playback goes
 * through the actions and so affects the whole room, while the sound controls call back to the
 * panel and change just this device.
 */
import {
  Captions,
  Maximize2,
  Minimize2,
  MonitorPlay,
  Pause,
  Play,
  RotateCcw,
  RotateCw,
  SkipForward,
  Square,
  Tv,
  Volume2,
  VolumeX,
} from 'lucide-react';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { Slider } from '@/core/ui/Slider';
import { settleTurned } from '@/core/ui/settleTurned';
import { useVisitStore } from '../visitStore';
import styles from './RoomTvPanel.module.css';
import type { TvActions } from './useTvActions';

/**
 * What this person hears and sees of the video, apart from the others.
 */
interface Sound {
  /** 0 to 100. */
  volume: number;
  muted: boolean;
  /**
   * Outranks `muted`: while it holds, the sound button is disabled and says so.
   */
  deafened: boolean;
  captions: boolean;
}

interface TvBarProps {
  actions: TvActions;
  hasForm: boolean;
  onFormChange: (isOpen: boolean) => void;
  /**
   * While focused, labels drop "for everyone" and the offer to watch here is hidden.
   */
  isFocused: boolean;
  onFocusChange: (on: boolean) => void;
  /** `elsewhere`: somebody's screen is on the television here, while the video plays for the others. */
  state: 'off' | 'elsewhere' | 'watching';
  onWatch: () => void;
  sound: Sound;
  onVolumeChange: (volume: number) => void;
  onSoundToggle: () => void;
  onCaptionsToggle: () => void;
}

export function TvBar(props: TvBarProps) {
  const { hasForm, isFocused, state } = props;
  return (
    <div ref={settleTurned} className={styles.bar}>
      <IconButton
        icon={<MonitorPlay />}
        label="YouTube / load video"
        className={cx(hasForm && 'on')}
        aria-expanded={hasForm}
        onClick={() => props.onFormChange(!hasForm)}
      />
      <IconButton
        icon={isFocused ? <Minimize2 /> : <Maximize2 />}
        label={isFocused ? 'Return to room' : 'Focus TV'}
        onClick={() => props.onFocusChange(!isFocused)}
      />
      {state === 'elsewhere' && !isFocused && (
        <IconButton icon={<Tv />} label="Watch on this device" onClick={props.onWatch} />
      )}
      {state === 'watching' && (
        <>
          <i />
          <Playback actions={props.actions} isFocused={isFocused} />
          <i />
          <SoundControls {...props} />
        </>
      )}
    </div>
  );
}

/**
 * Reads the store itself, so that a pause or a change in the queue need not redraw the rest of the
 * bar.
 */
function Playback({ actions, isFocused }: Pick<TvBarProps, 'actions' | 'isFocused'>) {
  // No video counts as paused.
  const isPlaying = useVisitStore((state) => state.video?.playing ?? false);
  // Ties a press on "Play next" or "Stop" to the video it was meant for, by way of `data-once`.
  const videoId = useVisitStore((state) => state.video?.videoId);
  const queued = useVisitStore((state) => state.queue.length);
  const forWhom = isFocused ? '' : ' for everyone';
  // Switched off for real, it would lose the keyboard between two presses.
  const busy = actions.isBusy || undefined;
  return (
    <>
      <IconButton
        icon={isPlaying ? <Pause /> : <Play />}
        label={(isPlaying ? 'Pause' : 'Play') + forWhom}
        aria-disabled={busy}
        onClick={actions.togglePlaying}
      />
      <IconButton icon={<RotateCcw />} label="Back 10s" aria-disabled={busy} onClick={actions.back} />
      <IconButton icon={<RotateCw />} label="Forward 10s" aria-disabled={busy} onClick={actions.forward} />
      {queued > 0 && (
        <IconButton
          icon={<SkipForward />}
          label={`Play next (${queued} queued)`}
          data-once={videoId}
          onClick={actions.next}
        />
      )}
      <IconButton
        icon={<Square />}
        label={`Stop${forWhom}`}
        data-once={videoId}
        aria-disabled={busy}
        onClick={actions.stop}
      />
    </>
  );
}

function SoundControls(props: TvBarProps) {
  const { volume, muted, deafened, captions } = props.sound;
  // Either reason silences the television and disables the slider, which goes on showing the
  // chosen volume for when the sound returns.
  const isSilent = muted || deafened;
  return (
    <>
      <IconButton
        icon={isSilent ? <VolumeX /> : <Volume2 />}
        label={deafened ? 'Deafened' : muted ? 'Enable sound' : 'Mute TV'}
        className={cx(!isSilent && 'is-sound-on')}
        disabled={deafened}
        onClick={props.onSoundToggle}
      />
      <Slider
        label="TV volume"
        className={styles.volume}
        value={volume}
        disabled={isSilent}
        onChange={props.onVolumeChange}
      />
      <IconButton
        icon={<Captions />}
        label={captions ? 'Hide captions' : 'Show captions'}
        className={cx(captions && 'is-sound-on')}
        onClick={props.onCaptionsToggle}
      />
    </>
  );
}
