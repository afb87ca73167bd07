/**
 * Makes the recordings that rooms play: footsteps and a campfire. Needs `oggenc` of the vorbis-tools.
 * `npx tsx scripts/rooms/makeSounds.ts` writes them to public/lounge/audio/.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { wavDataUrl } from '@/core/sounds/wav';
import { seededRandom } from '@/core/three/random';

const RATE = 44_100;
const FOLDER = 'public/lounge/audio';
const LOUDEST = 0.7;

/**
 * A fixed seed gives the same numbers in each run. All sounds draw from this one row, so another
 * call to `random` changes every sound made after it.
 */
const random = seededRandom(2026);
const noise = () => random() * 2 - 1;

/** Lets what is slower than `hertz` pass. */
function lowPass(hertz: number): (sample: number) => number {
  // The share of the gap that is closed with each sample. For 190 hertz it is about 0.027, so fast
  // swings hardly get through.
  const share = 1 - Math.exp((-2 * Math.PI * hertz) / RATE);
  // Each filter remembers its last value, so every layer of sound needs one of its own.
  let held = 0;
  return (sample) => {
    held += (sample - held) * share;
    return held;
  };
}

/**
 * Calls `at` once for each sample and in order, which the filters and the noise rely on. 0.3
 * seconds make 13,230 samples.
 */
const samplesOf = (seconds: number, at: (t: number) => number): Float32Array =>
  Float32Array.from({ length: Math.round(seconds * RATE) }, (_, n) => at(n / RATE));

interface Step {
  seconds: number;
  /** Of the heel's thud. */
  hertz: number;
  thud: number;
  /** How bright and how long the sole brushes the floor. */
  brightness: number;
  brush: number;
}

/** A heel that comes down, and the sole that follows. */
function footstep({ seconds, hertz, thud, brightness, brush }: Step): Float32Array {
  const [heel, sole] = [lowPass(brightness), lowPass(brightness * 0.6)];
  // Between 0.92 and 1.08 times the pitch, so that steps of one kind don't all sound alike: 74
  // hertz becomes 68 to 80.
  const pitch = hertz * (0.92 + random() * 0.16);
  const toe = 0.07 + random() * 0.03;
  const strike = (t: number, from: number, fall: number) => (t < from ? 0 : Math.exp((from - t) / fall));
  return samplesOf(seconds, (t) => {
    // The factor `1 - t` lets the pitch sink: after 0.1 seconds it is down to 80%.
    const body = Math.sin(2 * Math.PI * pitch * t * (1 - t)) * strike(t, 0, 0.028) * thud;
    // Two milliseconds of rise, as a sudden start would click.
    const rise = Math.min(1, t / 0.002);
    return (
      body * rise +
      heel(noise()) * strike(t, 0, 0.018) * rise * brush +
      sole(noise()) * strike(t, toe, 0.03) * brush * 0.6
    );
  });
}

/** Low roar with crackles. Its end runs into its beginning, so that it can go round. */
function fire(seconds: number): Float32Array {
  const overlap = 1;
  const [roar, hiss, flutter] = [lowPass(190), lowPass(1600), lowPass(3)];
  const length = Math.round((seconds + overlap) * RATE);
  const sound = Float32Array.from({ length }, () => {
    const breath = 0.75 + flutter(noise()) * 14;
    return (roar(noise()) * 2.4 + hiss(noise()) * 0.12) * breath;
  });
  // The gaps are random and last 1/11 second on average. A crackle takes at most 7 × 0.0052, about
  // 0.036 seconds, so stopping 0.2 seconds early keeps it inside the array.
  for (let t = 0; t < seconds + overlap - 0.2; t += -Math.log(1 - random()) / 11) {
    const start = Math.floor(t * RATE);
    // The fourth power makes most crackles faint: a draw of 0.5 gives about 0.19, one near 1 gives
    // 1.22.
    const strength = 0.12 + random() ** 4 * 1.1;
    const fall = 0.0012 + random() * 0.004;
    const wood = lowPass(2500 + random() * 6000);
    for (let n = 0; n < fall * 7 * RATE; n++) {
      sound[start + n] = (sound[start + n] ?? 0) + wood(noise()) * strength * Math.exp(-n / RATE / fall);
    }
  }
  const fade = overlap * RATE;
  const loop = sound.slice(0, Math.round(seconds * RATE));
  for (let n = 0; n < fade; n++) {
    const share = n / fade;
    const end = sound[loop.length + n] ?? 0;
    // The first sample of the loop becomes the one that followed its last, so the jump back is not
    // heard. The squares of both weights add up to 1, which keeps the noise about equally loud
    // through the fade.
    loop[n] = (loop[n] ?? 0) * Math.sqrt(share) + end * Math.sqrt(1 - share);
  }
  return loop;
}

function levelled(samples: Float32Array): Float32Array {
  // The samples must not all be zero, since the loudest one is the divisor.
  const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  return samples.map((sample) => (sample / peak) * LOUDEST);
}

const sounds: Record<string, Float32Array> = { 'fire-loop': fire(14) };
for (let n = 1; n <= 4; n++) {
  sounds[`soft-${n}`] = footstep({ seconds: 0.3, hertz: 74, thud: 0.9, brightness: 900, brush: 2.2 });
  sounds[`hard-${n}`] = footstep({ seconds: 0.26, hertz: 128, thud: 0.6, brightness: 3800, brush: 1.1 });
}

mkdirSync(FOLDER, { recursive: true });
const scratch = mkdtempSync(join(tmpdir(), 'sounds-'));
for (const [name, samples] of Object.entries(sounds)) {
  const wav = join(scratch, `${name}.wav`);
  // Only what follows the comma of the data address is the file, in base64.
  writeFileSync(wav, Buffer.from(wavDataUrl(levelled(samples), RATE).split(',')[1] ?? '', 'base64'));
  execFileSync('oggenc', ['--quiet', '--quality', '3', '--output', join(FOLDER, `${name}.ogg`), wav]);
}
rmSync(scratch, { recursive: true });
