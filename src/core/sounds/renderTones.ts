import { wavDataUrl } from './wav';

export interface Tone {
  hz: number;
  startSeconds: number;
  seconds: number;
  peakGain: number;
  wave: 'triangle' | 'sine' | 'sawtooth';
}

const DEFAULT_PEAK_GAIN = 0.34;

export function tone(
  hz: number,
  startSeconds: number,
  seconds: number,
  peakGain = DEFAULT_PEAK_GAIN,
  wave: Tone['wave'] = 'triangle',
): Tone {
  return { hz, startSeconds, seconds, peakGain, wave };
}

const SAMPLE_RATE = 44_100;
const ATTACK_SECONDS = 0.012;
/** Exponential ramps cannot start from or reach zero. */
const SILENT_GAIN = 0.0001;
/** Room after the last tone, so that the file does not end in a click. */
const TAIL_SECONDS = 0.08;
const OSCILLATOR_TAIL_SECONDS = 0.04;

/** By the recipe's values. A few small files, kept for the page's life. */
const renders = new Map<string, Promise<string | null>>();

/** The sound as a WAV data URL, rendered once; null where the browser cannot render it. */
export function renderTonesWav(recipe: readonly Tone[]): Promise<string | null> {
  const key = JSON.stringify(recipe);
  const known = renders.get(key);
  if (known) return known;
  const render = renderRecipe(recipe).catch(() => null);
  renders.set(key, render);
  return render;
}

async function renderRecipe(recipe: readonly Tone[]): Promise<string | null> {
  if (typeof OfflineAudioContext === 'undefined') return null;

  const seconds = Math.max(...recipe.map((t) => t.startSeconds + t.seconds)) + TAIL_SECONDS;
  const context = new OfflineAudioContext(1, Math.ceil(seconds * SAMPLE_RATE), SAMPLE_RATE);
  for (const t of recipe) addTone(context, t);
  const sound = await context.startRendering();
  return wavDataUrl(sound.getChannelData(0), SAMPLE_RATE);
}

function addTone(context: OfflineAudioContext, t: Tone): void {
  const end = t.startSeconds + t.seconds;
  const gain = context.createGain();
  gain.gain.setValueAtTime(SILENT_GAIN, t.startSeconds);
  gain.gain.exponentialRampToValueAtTime(t.peakGain, t.startSeconds + ATTACK_SECONDS);
  gain.gain.exponentialRampToValueAtTime(SILENT_GAIN, end);
  gain.connect(context.destination);

  const oscillator = context.createOscillator();
  oscillator.type = t.wave;
  oscillator.frequency.value = t.hz;
  oscillator.connect(gain);
  oscillator.start(t.startSeconds);
  oscillator.stop(end + OSCILLATOR_TAIL_SECONDS);
}
