/*
 * Synthesises two room sounds with Web Audio, from oscillators and noise instead of recordings.
 * Each call opens its own AudioContext, sends it to the chosen output and lets a `Schedule` queue
 * every node ahead of time. A stop function for each context waits in `playing` until its timer or
 * `silence` runs it and closes the context, which cuts off whatever is still queued.
 */
import { playOnChosenOutput } from '@/core/sounds/chosenOutput';

type Schedule = (context: AudioContext, start: number) => void;

const STRIKE_SECONDS = 1.1;

const chime =
  (strikes: number): Schedule =>
  (context, start) => {
    for (let strike = 0; strike < strikes; strike++)
      for (const [hertz, peak] of [
        [392, 0.07],
        [392 * 2.01, 0.03],
        [392 * 3.2, 0.012],
      ] as const) {
        // A strike rings for 2.5 seconds but the next comes after 1.1, so up to three sound at
        // once.
        const at = start + strike * STRIKE_SECONDS;
        const gain = new GainNode(context, { gain: 0 });
        // A ramp starts from the event before it, so this zero pins the attack to the strike.
        gain.gain.setValueAtTime(0, at);
        gain.gain.linearRampToValueAtTime(peak, at + 0.015);
        // An exponential ramp cannot reach zero, so it ends just above it.
        gain.gain.exponentialRampToValueAtTime(0.0001, at + 2.4);
        const bell = new OscillatorNode(context, { frequency: hertz });
        bell.connect(gain).connect(context.destination);
        bell.start(at);
        bell.stop(at + 2.5);
      }
  };

const pop: Schedule = (context, start) => {
  const noise = context.createBuffer(1, 0.25 * context.sampleRate, context.sampleRate);
  const samples = noise.getChannelData(0);
  // The noise fades by e every 0.035 seconds, which leaves under a thousandth at the end of the
  // quarter second.
  for (let n = 0; n < samples.length; n++)
    samples[n] = (Math.random() * 2 - 1) * Math.exp(-n / (0.035 * context.sampleRate));
  const burst = new AudioBufferSourceNode(context, { buffer: noise });
  burst
    .connect(new BiquadFilterNode(context, { type: 'bandpass', frequency: 1400 }))
    .connect(new GainNode(context, { gain: 0.22 }))
    .connect(context.destination);
  burst.start(start);
  const thump = new OscillatorNode(context, { frequency: 140 });
  const gain = new GainNode(context, { gain: 0.25 });
  thump.frequency.setValueAtTime(140, start);
  thump.frequency.exponentialRampToValueAtTime(45, start + 0.14);
  gain.gain.setValueAtTime(0.25, start);
  gain.gain.exponentialRampToValueAtTime(0.001, start + 0.18);
  thump.connect(gain).connect(context.destination);
  thump.start(start);
  thump.stop(start + 0.2);
};

/** What pieces of a Den sound like. Who mutes the room or leaves it hears nothing more, not even begun strikes. */
export function createDenSounds() {
  const playing = new Set<() => void>();
  let enabled = true;

  function play(seconds: number, schedule: Schedule) {
    if (!enabled || !('AudioContext' in globalThis)) return;
    try {
      const context = new AudioContext();
      // It reads `timer`, which is set before anything can call it.
      const stop = () => {
        clearTimeout(timer);
        playing.delete(stop);
        context.close().catch(() => undefined);
      };
      const timer = setTimeout(stop, seconds * 1000);
      playing.add(stop);
      void playOnChosenOutput(context);
      schedule(context, context.currentTime);
    } catch {
      // The device has no sound to spare; the room is as good without.
    }
  }
  const silence = () => {
    for (const stop of [...playing]) stop();
  };

  return {
    // Three strikes last 2 × 1.1 + 2.5 = 4.7 seconds, and the context closes after 6.3.
    chime: (strikes: number) => play(strikes * STRIKE_SECONDS + 3, chime(strikes)),
    pop: () => play(0.8, pop),
    setEnabled(on: boolean) {
      enabled = on;
      if (!on) silence();
    },
    dispose: silence,
  };
}
