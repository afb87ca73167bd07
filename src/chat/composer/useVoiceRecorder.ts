import { useEffect, useRef, useState } from 'react';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { onOtherWindow } from '@/core/state/storedValues';
import { ANSWER_MS, isOwnDoing } from '@/core/ui/settleMoved';
import { guardWork } from '@/core/ui/unsavedWork';
import { recordVoice, type VoiceRecording } from './recordVoice';

export const VOICE_MESSAGE_MAX_SECONDS = 300;
const CLOCK_MS = 250;
/** In hidden tabs, timers may run once a minute. Later ones mean that the device slept. */
const SLEEP_GAP_MS = 120_000;

/** Why a recording ended that nobody ended. */
const INTERRUPTIONS = {
  microphone: 'Microphone not available',
  call: 'Stopped as your call began',
  voice: 'Stopped as you joined voice',
  left: 'Stopped as you left',
  length: 'Stopped after 5 minutes',
};
type End = 'send' | 'discard' | keyof typeof INTERRUPTIONS;

/** Takes one voice message at a time. */
export function useVoiceRecorder(
  mimeType: string | undefined,
  onSend: (recording: File) => void,
  /** It ended by itself, and waits for the person to send or discard it. */
  onInterrupted: (recording: File, reason: string) => void,
) {
  const [recording, setRecording] = useState(false);
  const [seconds, setSeconds] = useState(0);
  const [error, setError] = useState('');
  const current = useRef<VoiceRecording | null>(null);
  /** Why the recording stops: unless anyone has said so, the microphone has gone. */
  const end = useRef<End>('microphone');
  const asking = useRef(false);
  /** False when it was stopped before it could begin. */
  const wanted = useRef(false);
  /** The last click or choice since it began: on a slow line or device, those lead elsewhere late. */
  const clickedAt = useRef(Number.NEGATIVE_INFINITY);
  /** Where the running recording is shown. */
  const bar = useRef<HTMLDivElement>(null);

  const stop = (why: End, isUnasked = false) => {
    wanted.current = false;
    // The first word counts: what is being sent goes out, wherever the person is by then.
    if (!current.current || end.current !== 'microphone') return;
    // The rest of the sentence is not for the call or voice channel beside it, which hears the person again.
    if (isUnasked && !isOwnDoing()) sendPageEvent('velmora:recording-cut');
    end.current = why;
    current.current.stop();
  };

  useEffect(() => {
    // What is said from then on is meant for others.
    const stopListening = onPageEvent('velmora:talk-begins', stop);
    const stopListeningThere = onOtherWindow('velmora:talk-begins', (talk) => stop(talk as End));
    return () => {
      stopListening();
      stopListeningThere();
      stop('left', performance.now() - clickedAt.current > ANSWER_MS);
    };
  }, []);

  useEffect(() => (recording ? guardWork(() => true) : undefined), [recording]);

  useEffect(() => {
    if (!recording) return;
    clickedAt.current = Number.NEGATIVE_INFINITY;
    const hear = () => {
      clickedAt.current = performance.now();
    };
    // The quick switcher takes Enter without a click. In a message, that leads nowhere.
    const hearKey = ({ key, target }: KeyboardEvent) =>
      key === 'Enter' && !(target as Element).matches('textarea') && hear();
    addEventListener('click', hear, true);
    addEventListener('keydown', hearKey, true);
    return () => {
      removeEventListener('click', hear, true);
      removeEventListener('keydown', hearKey, true);
    };
  }, [recording]);

  useEffect(() => {
    if (!recording) return;
    // Goes on evenly when somebody sets the device's clock.
    const start = performance.now();
    let awakeAt = Date.now();
    const clock = setInterval(() => {
      // Whoever opens the lid again does not know that they are still being recorded, and never pressed "Send".
      if (Date.now() - awakeAt > SLEEP_GAP_MS) stop('left', true);
      awakeAt = Date.now();
      const elapsed = Math.floor((performance.now() - start) / 1000);
      setSeconds(Math.min(elapsed, VOICE_MESSAGE_MAX_SECONDS));
      // Whoever can't see it, or just comes back to it, may have forgotten that it runs.
      if (elapsed >= VOICE_MESSAGE_MAX_SECONDS)
        stop(elapsed > VOICE_MESSAGE_MAX_SECONDS || isCovered(bar.current) ? 'length' : 'send', true);
    }, CLOCK_MS);
    return () => clearInterval(clock);
  }, [recording]);

  async function start() {
    if (!mimeType || asking.current) return;
    asking.current = true;
    wanted.current = true;
    setError('');
    try {
      const { inputDeviceId } = useSettingsStore.getState();
      current.current = await recordVoice(mimeType, inputDeviceId, () => wanted.current);
    } catch {
      setError(INTERRUPTIONS.microphone);
      return;
    } finally {
      asking.current = false;
    }
    setSeconds(0);
    setRecording(true);
    const file = await current.current.file;
    const why = end.current;
    current.current = null;
    end.current = 'microphone';
    if (file && why === 'send') onSend(file);
    else if (file && why !== 'send' && why !== 'discard') onInterrupted(file, INTERRUPTIONS[why]);
    setRecording(false);
  }

  return { bar, recording, seconds, error, start, send: () => stop('send'), cancel: () => stop('discard') };
}

/** Whatever lies over an element, or hides it, is found in its place. */
function isCovered(element: HTMLElement | null): boolean {
  if (!element || document.hidden) return true;
  const { left, top, width, height } = element.getBoundingClientRect();
  return !element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
}
