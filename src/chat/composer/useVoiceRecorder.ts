import { useEffect, useRef, useState } from 'react';
import { UnsureDelivery } from '@/core/messages/UnsureDelivery';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { recordVoice, type VoiceRecording } from './recordVoice';

export const VOICE_MESSAGE_MAX_SECONDS = 300;
const CLOCK_MS = 250;

type RecorderState = 'idle' | 'recording' | 'sending';

/** Takes one voice message at a time, and keeps it until it is sent or discarded. */
export function useVoiceRecorder(mimeType: string | undefined, onRecorded: (file: File) => Promise<void>) {
  const [state, setState] = useState<RecorderState>('idle');
  const [seconds, setSeconds] = useState(0);
  const [error, setError] = useState('');
  /** A recording that could not be sent. */
  const [unsent, setUnsent] = useState<File | null>(null);
  const recording = useRef<VoiceRecording | null>(null);
  /** What becomes of the recording when it stops. One that stops by itself waits for a decision. */
  const purpose = useRef<'ask' | 'send' | 'discard'>('ask');
  const mounted = useRef(false);
  const asking = useRef(false);

  const stop = (next: 'send' | 'discard') => {
    purpose.current = next;
    recording.current?.stop();
  };

  useEffect(() => {
    mounted.current = true;
    return () => {
      mounted.current = false;
      stop('discard');
    };
  }, []);

  useEffect(() => {
    if (state !== 'recording') return;
    const start = Date.now();
    const clock = setInterval(() => {
      const elapsed = Math.floor((Date.now() - start) / 1000);
      setSeconds(Math.min(elapsed, VOICE_MESSAGE_MAX_SECONDS));
      if (elapsed >= VOICE_MESSAGE_MAX_SECONDS) stop('send');
    }, CLOCK_MS);
    return () => clearInterval(clock);
  }, [state]);

  async function deliver(file: File) {
    setState('sending');
    setError('');
    try {
      await onRecorded(file);
      setUnsent(null);
    } catch (reason) {
      setUnsent(file);
      setError('Could not send the voice message');
      if (reason instanceof UnsureDelivery) {
        // It may have arrived after all, and must not be sent twice.
        void reason.arrived.then((arrived) => arrived && drop());
      }
    }
    setState('idle');
  }

  function drop() {
    setUnsent(null);
    setError('');
  }

  async function settle(file: File | null) {
    if (file && purpose.current === 'send') return deliver(file);
    if (file && purpose.current === 'ask') {
      setUnsent(file);
      setError('Microphone not available');
    }
    setState('idle');
  }

  async function start() {
    if (!mimeType || asking.current) return;
    asking.current = true;
    setError('');
    try {
      const { inputDeviceId } = useSettingsStore.getState();
      recording.current = await recordVoice(mimeType, inputDeviceId, () => mounted.current);
    } catch {
      setError('Microphone not available');
      return;
    } finally {
      asking.current = false;
    }
    purpose.current = 'ask';
    setSeconds(0);
    setState('recording');
    const file = await recording.current.file;
    recording.current = null;
    await settle(file);
  }

  return {
    state,
    seconds,
    error,
    start,
    send: () => stop('send'),
    cancel: () => stop('discard'),
    retry: unsent && (() => deliver(unsent)),
    drop,
  };
}
