import { Mic, X } from 'lucide-react';
import { useState } from 'react';
import { formatClock } from '@/chat/media/players/formatClock';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { pickRecorderMimeType } from './recordVoice';
import { useVoiceRecorder } from './useVoiceRecorder';
import './VoiceRecorderButton.css';

interface VoiceRecorderButtonProps {
  disabled: boolean;
  /** Rejects when the recording could not be sent. */
  onRecorded: (file: File) => Promise<void>;
  className?: string;
}

/** Records a voice message. Leaving the view discards it. */
export function VoiceRecorderButton({
  disabled,
  onRecorded,
  className = 'dmc-btn',
}: VoiceRecorderButtonProps) {
  const [mimeType] = useState(pickRecorderMimeType);
  const recorder = useVoiceRecorder(mimeType, onRecorded);
  const { state, seconds, error, retry } = recorder;
  if (!mimeType) return null;

  if (state === 'recording') {
    return (
      <div className="voice-recorder recording" role="status">
        <i className="voice-recorder-dot" aria-hidden />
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
  if (retry && state === 'idle') {
    return (
      <div className="voice-recorder">
        <span className="voice-recorder-error" role="status">
          {error}
        </span>
        <Button size="s" disabled={disabled} onClick={retry}>
          Try again
        </Button>
        <IconButton
          size="s"
          label="Discard the recording"
          icon={<X className="s" />}
          onClick={recorder.drop}
        />
      </div>
    );
  }
  return (
    <>
      {error && (
        <span className="voice-recorder-error" role="status">
          {error}
        </span>
      )}
      <button
        type="button"
        className={cx(className)}
        title={error || 'Record a voice message'}
        aria-label="Record a voice message"
        disabled={disabled || state === 'sending'}
        onClick={recorder.start}
      >
        <Mic aria-hidden />
      </button>
    </>
  );
}
