import { type MouseEvent, useState } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './ClipButton.module.css';
import { clipFileName } from './clipFileName';
import { type ClipRecorder, clipMimeType } from './clipRecorder';
import { type ClippedTalk, startClips, useRunningClips } from './runningClips';

const RELEASE_AFTER_MS = 10_000;

interface ClipButtonProps {
  /** Somebody else's screen. */
  stream: MediaStream;
  /** Whose screen it is. */
  name: string;
  /** The talk in which it is shared. */
  talk: ClippedTalk;
}

/** Keeps the last moments of a shared screen on this device, and saves them when asked. */
export function ClipButton(props: ClipButtonProps) {
  // Another stream begins without clips.
  return clipMimeType ? <Clips key={props.stream.id} {...props} /> : null;
}

function Clips({ stream, name, talk }: ClipButtonProps) {
  const recorder = useRunningClips((running) => running[stream.id]);
  const [note, setNote] = useState('');

  function start() {
    try {
      startClips(stream, talk);
      setNote('');
    } catch (error) {
      setNote((error instanceof Error && error.message) || 'Could not start clips.');
    }
  }
  async function save(running: ClipRecorder) {
    const seconds = running.seconds();
    const clip = await withLength(await running.clip(), seconds);
    download(clip, clipFileName(name, new Date()));
    setNote(`Saved the last ${Math.round(seconds)} s`);
  }
  function press(event: MouseEvent) {
    // Beneath is a tile that a click enlarges.
    event.stopPropagation();
    if (recorder) void save(recorder);
    else start();
  }

  return (
    <span className={styles.clips}>
      <button
        type="button"
        className={cx(styles.button, recorder && styles.on)}
        title={
          recorder ? 'Save the last 30 seconds' : 'Turn on clips (keeps the last 30 seconds on this device)'
        }
        aria-label={
          recorder
            ? `Save the last 30 seconds of the screen ${name} shares`
            : `Turn on clips for the screen ${name} shares`
        }
        onClick={press}
      >
        <i aria-hidden />
        {recorder ? 'Clip' : 'Clips'}
      </button>
      <span role="status" className={styles.note}>
        {note || (recorder && 'Clips on: keeping from now')}
      </span>
    </span>
  );
}

/** A recording does not know how long it became, and without its length players cannot jump in it. */
async function withLength(clip: Blob, seconds: number): Promise<Blob> {
  try {
    const { default: writeLength } = await import('fix-webm-duration');
    return await writeLength(clip, seconds * 1000, { logger: false });
  } catch {
    return clip;
  }
}

function download(clip: Blob, fileName: string): void {
  const url = URL.createObjectURL(clip);
  const link = document.createElement('a');
  link.href = url;
  link.download = fileName;
  link.click();
  setTimeout(() => URL.revokeObjectURL(url), RELEASE_AFTER_MS);
}
