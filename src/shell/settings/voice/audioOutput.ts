import { useSettingsStore } from '@/core/settings/settingsStore';
import { playOnChosenOutput } from '@/core/sounds/chosenOutput';

/** An audio context that plays on the chosen output device, where the browser lets a page choose. */
export async function openAudioContext(): Promise<AudioContext> {
  const context = new AudioContext();
  await playOnChosenOutput(context);
  return context;
}

const TONE_HZ = 520;
const SILENCE = 0.0001;
const DEFAULT_VOLUME = 0.8;

/** A short tone that also sounds while the interface's own sounds are off: it is there to try the device. */
export async function playTestTone(): Promise<void> {
  const context = await openAudioContext();
  const { soundVolume = DEFAULT_VOLUME } = useSettingsStore.getState();
  const start = context.currentTime;

  const gain = context.createGain();
  gain.gain.setValueAtTime(SILENCE, start);
  gain.gain.exponentialRampToValueAtTime(Math.max(0.02, 0.25 * soundVolume), start + 0.04);
  gain.gain.exponentialRampToValueAtTime(SILENCE, start + 0.45);
  gain.connect(context.destination);

  const tone = context.createOscillator();
  tone.frequency.value = TONE_HZ;
  tone.connect(gain);
  tone.onended = () => void context.close().catch(() => undefined);
  tone.start(start);
  tone.stop(start + 0.5);
}
