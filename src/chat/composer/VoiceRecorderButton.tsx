/*
 * Shows a running recording, a kept one that waits to be sent, or the button that begins a new
 * one, in that order of precedence. useVoiceRecorder does the recording and gives the result
 * either to onSend or, with a reason, to the callback that calls onKeep. The kept recording lives
 * with the parent and comes back as unsent, which is how it outlasts this component.
 */
import { Mic, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { formatClock } from '@/chat/media/players/formatClock';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { keepFocus } from '@/core/ui/keepFocus';
import type { UnsentVoice } from './draft';
import { pickRecorderMimeType } from './recordVoice';
import { useVoiceRecorder } from './useVoiceRecorder';
import styles from './VoiceRecorderButton.module.css';

interface VoiceRecorderButtonProps {
  /** Whoever may send none any more keeps what they are recording, as well as what they write. */
  isOffered: boolean;
  /**
   * Holds back a new recording and the sending of a kept one, but not "Cancel" or "Send" while
   * recording.
   */
  disabled: boolean;
  /** An earlier recording that waits to be sent. */
  unsent: UnsentVoice | null;
  /** Null lets go of it. */
  onKeep: (unsent: UnsentVoice | null) => void;
  /**
   * Gets fresh recordings and kept ones alike. A kept one stays until the parent clears unsent.
   */
  onSend: (recording: File) => void;
  /** Other buttons stand in its place, from the start on. */
  onTurn?: (isRecording: boolean) => void;
}

/** Records a voice message. Leaving the view ends a recording under way, which then waits there. */
export function VoiceRecorderButton(props: VoiceRecorderButtonProps) {
  const { isOffered, disabled, unsent, onKeep, onSend, onTurn } = props;
  // Chosen once, so the type cannot change in the middle of a recording.
  const [mimeType] = useState(pickRecorderMimeType);
  const recorder = useVoiceRecorder(mimeType, onSend, (recording, reason) =>
    onKeep({ recording, reason, isUntried: true }),
  );
  const { recording, seconds, error } = recorder;
  // Also runs when a kept recording appears or goes, as that changes the buttons too. A new onTurn
  // alone does not set it off.
  useEffect(() => onTurn?.(recording), [recording, !unsent]);
  // Without a type to record in, nothing is shown. This has to come after the hooks, which React
  // needs in the same order on each render.
  if (!mimeType) return null;

  if (recording) {
    return (
      <div
        ref={recorder.bar}
        className={cx(styles.recorder, styles.recording)}
        role="status"
        onMouseDown={keepFocus}
      >
        <i className={styles.dot} aria-hidden />
        <span className="sr">Recording</span>
        <span className="num" role="timer">
          {formatClock(seconds)}
        </span>
        <Button size="s" variant="quiet" onClick={recorder.cancel}>
          Cancel
        </Button>
        <Button size="s" variant="primary" onClick={recorder.send}>
          Send
        </Button>
      </div>
    );
  }
  if (unsent) {
    return (
      <div className={styles.recorder}>
        <span className={styles.error} role="status">
          {unsent.reason}
        </span>
        <Button size="s" disabled={disabled} onMouseDown={keepFocus} onClick={() => onSend(unsent.recording)}>
          {unsent.isUntried ? 'Send' : 'Try again'}
        </Button>
        <IconButton
          size="s"
          label="Discard the recording"
          icon={<X className="s" />}
          onMouseDown={keepFocus}
          onClick={() => onKeep(null)}
        />
      </div>
    );
  }
  // Checked only here, so losing the right hides neither a running recording nor a kept one.
  if (!isOffered) return null;
  return (
    <>
      {error && (
        <span className={styles.error} role="status">
          {error}
        </span>
      )}
      <button
        type="button"
        className="ib"
        title={error || 'Record a voice message'}
        aria-label="Record a voice message"
        disabled={disabled}
        onMouseDown={keepFocus}
        onClick={recorder.start}
      >
        <Mic aria-hidden />
      </button>
    </>
  );
}
