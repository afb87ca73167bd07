import { useEffect, useRef, useState } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { recordVoice, type VoiceRecording } from './recordVoice';

export const VOICE_MESSAGE_MAX_SECONDS = 300;
export const NO_MICROPHONE = 'Microphone not available';
const CLOCK_MS = 250;

/** Takes one voice message at a time. */
export function useVoiceRecorder(
  mimeType: string | undefined,
  onSend: (recording: File) => void,
  /** It ended by itself, as when the microphone was unplugged. */
  onInterrupted: (recording: File) => void,
) {
  const [recording, setRecording] = useState(false);
  const [seconds, setSeconds] = useState(0);
  const [error, setError] = useState('');
  const current = useRef<VoiceRecording | null>(null);
  /** What becomes of the recording when it stops. */
  const purpose = useRef<'interrupted' | 'send' | 'discard'>('interrupted');
  const mounted = useRef(false);
  const asking = useRef(false);

  const stop = (next: 'send' | 'discard') => {
    // What is being sent goes out, wherever the person is by then.
    if (!current.current || purpose.current === 'send') return;
    purpose.current = next;
    current.current.stop();
  };

  useEffect(() => {
    mounted.current = true;
    return () => {
      mounted.current = false;
      stop('discard');
    };
  }, []);

  useEffect(() => {
    if (!recording) return;
    const start = Date.now();
    const clock = setInterval(() => {
      const elapsed = Math.floor((Date.now() - start) / 1000);
      setSeconds(Math.min(elapsed, VOICE_MESSAGE_MAX_SECONDS));
      if (elapsed >= VOICE_MESSAGE_MAX_SECONDS) stop('send');
    }, CLOCK_MS);
    return () => clearInterval(clock);
  }, [recording]);

  async function start() {
    if (!mimeType || asking.current) return;
    asking.current = true;
    setError('');
    try {
      const { inputDeviceId } = useSettingsStore.getState();
      current.current = await recordVoice(mimeType, inputDeviceId, () => mounted.current);
    } catch {
      setError(NO_MICROPHONE);
      return;
    } finally {
      asking.current = false;
    }
    setSeconds(0);
    setRecording(true);
    const file = await current.current.file;
    const why = purpose.current;
    current.current = null;
    purpose.current = 'interrupted';
    if (file && why === 'send') onSend(file);
    if (file && why === 'interrupted') onInterrupted(file);
    setRecording(false);
  }

  return { recording, seconds, error, start, send: () => stop('send'), cancel: () => stop('discard') };
}
