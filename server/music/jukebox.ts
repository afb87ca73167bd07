/** Plays one song after the other and turns it into packets, twenty milliseconds each. */
import OpusScript from 'opusscript';
import { repeatedly } from '../safely';
import type { SoundPacket } from './musicPeer';
import type { Song } from './song';
import { FRAME_SAMPLES, SAMPLE_RATE } from './synthesise';

const FRAME_MS = (FRAME_SAMPLES / SAMPLE_RATE) * 1000;
const BITS_PER_SECOND = 64_000;
/** After a longer stall the music goes on from now instead of hurrying after the clock. */
const MAX_LATE_FRAMES = 10;

interface Listeners {
  onPacket(packet: SoundPacket): void;
  /** The song is over. */
  onEnd(): void;
  /** There is nothing to be heard in it. */
  onFail(song: Song): void;
}

export class Jukebox {
  private readonly encoder = new OpusScript(SAMPLE_RATE, 1, OpusScript.Application.AUDIO);
  private frames: Iterator<Float32Array, void> | null = null;
  private timer: NodeJS.Timeout | undefined;
  private sequenceNumber = 0;
  /** On the clock of the stream, which goes on while nothing plays. */
  private readonly startedAt = performance.now();
  private nextFrame = 0;
  private marker = true;

  constructor(private readonly listeners: Listeners) {
    this.encoder.setBitrate(BITS_PER_SECOND);
  }

  play(song: Song): void {
    this.stop();
    this.frames = song.frames(() => this.listeners.onFail(song));
    this.resume();
  }

  pause(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  resume(): void {
    if (this.timer || !this.frames) return;
    this.skipSilence();
    this.timer = repeatedly(FRAME_MS, () => this.catchUp());
  }

  stop(): void {
    this.pause();
    this.frames?.return?.();
    this.frames = null;
  }

  close(): void {
    this.stop();
    this.encoder.delete();
  }

  private dueFrame = () => Math.floor((performance.now() - this.startedAt) / FRAME_MS);

  private skipSilence(): void {
    this.nextFrame = Math.max(this.nextFrame, this.dueFrame());
    this.marker = true;
  }

  private catchUp(): void {
    if (this.dueFrame() - this.nextFrame > MAX_LATE_FRAMES) this.skipSilence();
    while (this.frames && this.nextFrame <= this.dueFrame()) {
      const { value: frame } = this.frames.next();
      if (!frame) {
        this.stop();
        this.listeners.onEnd();
        return;
      }
      this.listeners.onPacket({
        sequenceNumber: this.sequenceNumber,
        timestamp: (this.nextFrame * FRAME_SAMPLES) % 2 ** 32,
        marker: this.marker,
        payload: this.encoder.encode(toPcm(frame), FRAME_SAMPLES),
      });
      this.marker = false;
      this.sequenceNumber = (this.sequenceNumber + 1) % 2 ** 16;
      this.nextFrame += 1;
    }
  }
}

function toPcm(frame: Float32Array): Buffer {
  const samples = Int16Array.from(frame, (value) => value * 32_767);
  return Buffer.from(samples.buffer);
}
