/** Short sounds made on the spot, for a room's audio graph. */

const NOISE_SECONDS = 2;
/** Gains that fall exponentially can't reach zero. */
const SILENCE = 0.0001;

export interface Thump {
  /**
   * The pitch at the strike; it sinks from there while the sound fades.
   */
  hertz: number;
  seconds: number;
  gain: number;
  /** How much of it is noise, 0 to 1. */
  noiseShare: number;
}

export interface Tone {
  hertz: number;
  /**
   * Seconds from the call until the note begins, 0 when left out.
   */
  delay?: number;
  seconds: number;
  peak: number;
  wave?: OscillatorType;
}

/**
 * Mono white noise that sinks evenly from full strength to 88% over its two seconds. The caller
 * makes it once and shares it between the hum and the thumps.
 */
export function noiseBuffer(context: AudioContext): AudioBuffer {
  const length = NOISE_SECONDS * context.sampleRate;
  const buffer = context.createBuffer(1, length, context.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < length; i++) samples[i] = (Math.random() * 2 - 1) * (1 - (0.12 * i) / length);
  return buffer;
}

export function lowPass(context: AudioContext, hertz: number, q?: number): BiquadFilterNode {
  const filter = context.createBiquadFilter();
  filter.type = 'lowpass';
  filter.frequency.value = hertz;
  if (q !== undefined) filter.Q.value = q;
  return filter;
}

export function createSynth(context: AudioContext, output: AudioNode, noise: AudioBuffer) {
  // Rises in a straight line to the peak, then falls exponentially. `seconds` includes the rise,
  // so it must be longer than `rise`, and the peak must be above zero for the fall to work.
  const swell = (gain: GainNode, from: number, peak: number, rise: number, seconds: number) => {
    gain.gain.setValueAtTime(SILENCE, from);
    gain.gain.linearRampToValueAtTime(peak, from + rise);
    gain.gain.exponentialRampToValueAtTime(SILENCE, from + seconds);
  };

  return {
    thump({ hertz, seconds, gain, noiseShare }: Thump): void {
      const now = context.currentTime;
      if (noiseShare > 0) {
        const source = new AudioBufferSourceNode(context, { buffer: noise });
        const envelope = context.createGain();
        // Noise and body split the gain. A gain of 0.12 with a share of 0.56 gives 0.067 to the
        // noise and 0.053 to the body.
        swell(envelope, now, gain * noiseShare, 0.008, seconds);
        source
          .connect(lowPass(context, 950 + Math.random() * 400))
          .connect(envelope)
          .connect(output);
        // A random offset keeps repeated thumps from sounding identical. At most 1.5 s into a 2 s
        // buffer, it leaves at least 0.5 s of noise, which is the limit for a thump's length
        // because this source does not loop.
        source.start(now, Math.random() * 1.5, seconds);
        source.stop(now + seconds + 0.01);
      }
      const body = context.createOscillator();
      const envelope = context.createGain();
      body.frequency.setValueAtTime(hertz, now);
      // The pitch drops to 55%, but not under 38 Hz: 520 ends at 286, and 60 would end at 38
      // instead of 33.
      body.frequency.exponentialRampToValueAtTime(Math.max(38, hertz * 0.55), now + seconds);
      // With a noise share of 1 this would be zero, and an exponential ramp can't start from
      // there.
      envelope.gain.setValueAtTime(Math.max(SILENCE, gain * (1 - noiseShare)), now);
      envelope.gain.exponentialRampToValueAtTime(SILENCE, now + seconds);
      body.connect(envelope).connect(output);
      body.start(now);
      // Stops just after the envelope has faded out, so that the cut is not heard as a click.
      body.stop(now + seconds + 0.01);
    },

    tone({ hertz, delay = 0, seconds, peak, wave = 'sine' }: Tone): void {
      // Timed on the audio clock, so a whole melody can be handed over at once and still keep its
      // rhythm.
      const start = context.currentTime + delay;
      const voice = new OscillatorNode(context, { type: wave, frequency: hertz });
      const envelope = context.createGain();
      swell(envelope, start, peak, 0.01, seconds);
      voice.connect(envelope).connect(output);
      voice.start(start);
      voice.stop(start + seconds + 0.02);
    },
  };
}
