/*
 * Builds one audio graph for a room, in which the sounds meet at a master gain before the
 * speakers. A looped bed, the fire or low-passed noise, runs underneath, while footsteps, seat
 * thumps and table cues are short sounds laid over it. The short ones are dropped rather than
 * queued unless the sound is enabled, the room is not disposed and the context is running. Files
 * load in the background, so the returned methods can be called before they arrive.
 */
import { roomFile } from '@/core/roomFile';
import { playOnChosenOutput } from '@/core/sounds/chosenOutput';
import { type RoomSounds, SILENT_ROOM } from '../roomSounds';
import type { SceneTheme } from '../sceneState';
import { createSynth, lowPass, noiseBuffer } from './synth';
import { TABLE_CUES } from './tableCues';

const ROOM_SOUND_LEVEL = 0.34;
const STEPS = [1, 2, 3, 4];

const RETRY = 'Close and reopen the room to retry; voice is still connected.';

/** How loud the fire is from so many metres away. */
export const fireGain = (distance: number): number => 0.05 + Math.max(0, 1 - distance / 42) ** 1.7 * 1.6;

/** Footsteps, the fire or the hum of a room, and the table games. All of it is played here and nothing is sent. */
export function createRoomSounds(theme: SceneTheme, onError: (text: string) => void): RoomSounds {
  if (!('AudioContext' in globalThis)) return SILENT_ROOM;
  const context = new AudioContext();
  void playOnChosenOutput(context);
  const master = new GainNode(context, { gain: ROOM_SOUND_LEVEL });
  master.connect(context.destination);
  const noise = noiseBuffer(context);
  const synth = createSynth(context, master, noise);
  // Both lists stay empty until their files are decoded, and `step` has to cope with that.
  const steps: { soft: AudioBuffer[]; hard: AudioBuffer[] } = { soft: [], hard: [] };
  const loops: AudioBufferSourceNode[] = [];
  // One signal carries the three listeners below, so a single abort in `dispose` removes them
  // together.
  const listening = new AbortController();
  let stepsTaken = 0;
  let enabled = true;
  let disposed = false;

  async function load(name: string): Promise<AudioBuffer> {
    const response = await fetch(roomFile(`audio/${name}.ogg`));
    // A fetch resolves even on a 404, so the status has to be turned into a failure by hand.
    if (!response.ok) throw new Error(`${name} is missing.`);
    return context.decodeAudioData(await response.arrayBuffer());
  }
  // Returns the handler rather than running it. Loads that fail after the room has closed stay
  // quiet.
  const fail = (what: string) => () => {
    if (!disposed) onError(`${what} audio could not load. ${RETRY}`);
  };
  const loadSteps = async (kind: 'soft' | 'hard') => {
    // The list is replaced in one go and in file order. One missing file therefore leaves that
    // whole kind silent, while the other kind can still load.
    steps[kind] = await Promise.all(STEPS.map((n) => load(`${kind}-${n}`)));
  };
  // Joined into one promise so that two failing kinds give one message, not two.
  Promise.all([loadSteps('soft'), loadSteps('hard')]).catch(fail('Footstep'));

  function loop(buffer: AudioBuffer, through: AudioNode, from = 0) {
    const source = new AudioBufferSourceNode(context, { buffer, loop: true });
    source.connect(through);
    source.start(0, from);
    loops.push(source);
  }
  const fire = theme === 'Campfire' ? new GainNode(context, { gain: 0.2 }) : null;
  if (fire) {
    fire.connect(lowPass(context, 3200, 0.5)).connect(master);
    load('fire-loop').then((buffer) => {
      // The room may have closed during the load, and `dispose` only stops loops that are already
      // listed. The random start keeps the fire from opening at the same crackle.
      if (!disposed) loop(buffer, fire, Math.random() * buffer.duration);
    }, fail('Campfire'));
  } else {
    // The hum is the shared noise with little above 220 Hz left. After both gains it is at 0.025 *
    // 0.34, about 0.0085.
    const hum = lowPass(context, 220);
    hum.connect(new GainNode(context, { gain: 0.025 })).connect(master);
    loop(noise, hum);
  }

  /** Browsers refuse until somebody has clicked or pressed a key; the next time may do. */
  function resume() {
    if (enabled && !disposed && context.state !== 'running') context.resume().catch(() => undefined);
  }
  const { signal } = listening;
  window.addEventListener('pointerdown', resume, { signal });
  window.addEventListener('keydown', resume, { signal });
  const followVisibility = () => {
    // Suspending also makes `canPlay` false, so short sounds are dropped while the page is hidden.
    if (document.hidden) context.suspend().catch(() => undefined);
    else resume();
  };
  document.addEventListener('visibilitychange', followVisibility, { signal });

  const canPlay = () => enabled && !disposed && context.state === 'running';

  return {
    resume,
    setEnabled(on) {
      enabled = on;
      // Clears earlier fades first, then glides with a time constant of 0.08 s, about 95% of the
      // way after 0.24 s. The `resume` below does nothing when `on` is false.
      master.gain.cancelScheduledValues(context.currentTime);
      master.gain.setTargetAtTime(on ? ROOM_SOUND_LEVEL : 0, context.currentTime, 0.08);
      resume();
    },
    step(strength = 1, soft = false) {
      const set = steps[soft ? 'soft' : 'hard'];
      // With an empty list the remainder is NaN and the buffer undefined, so the next line
      // returns.
      const buffer = set[stepsTaken % set.length];
      if (!buffer || !canPlay()) return;
      // Counted only for steps that are heard, so the samples come round in order: 1, 2, 3, 4, 1.
      stepsTaken++;
      const source = new AudioBufferSourceNode(context, {
        buffer,
        playbackRate: 0.96 + Math.random() * 0.08,
      });
      const filter = lowPass(context, soft ? 1400 : 2800);
      const gain = new GainNode(context, { gain: (soft ? 1.2 : 1.8) * strength });
      source.connect(filter).connect(gain).connect(master);
      // Each step builds its own three nodes, and they leave the graph once the sample has ended.
      source.onended = () => {
        for (const node of [source, filter, gain]) node.disconnect();
      };
      source.start();
    },
    sit() {
      if (canPlay()) synth.thump({ hertz: 72, seconds: 0.24, gain: 0.12, noiseShare: 0.56 });
    },
    stand() {
      if (canPlay()) synth.thump({ hertz: 110, seconds: 0.18, gain: 0.09, noiseShare: 0.78 });
    },
    table(kind) {
      if (!canPlay()) return;
      const { thump, tones = [] } = TABLE_CUES[kind];
      if (thump) synth.thump(thump);
      for (const tone of tones) synth.tone(tone);
    },
    fireDistance(distance) {
      // The glide hides the jumps between two reported distances. At 21 metres the target is 0.05
      // + 0.5 ** 1.7 * 1.6, about 0.54.
      if (fire && !disposed) fire.gain.setTargetAtTime(fireGain(distance), context.currentTime, 0.15);
    },
    dispose() {
      if (disposed) return;
      // Set before the rest, so that a load still under way neither starts a loop nor reports an
      // error.
      disposed = true;
      listening.abort();
      for (const source of loops) source.stop();
      context.close().catch(() => undefined);
    },
  };
}
