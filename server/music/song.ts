import { synthesise } from './synthesise';
import { secondsOf, type Tune } from './tunes';

/** Anything that the music bot can play. */
export interface Song {
  title: string;
  /** Null when nobody knows before its end. */
  seconds: number | null;
  /** Its sound in pieces of twenty milliseconds. `onFail` runs when there is none. */
  frames(onFail: () => void): Iterator<Float32Array, void>;
}

export const songOf = (tune: Tune): Song => ({
  title: tune.title,
  seconds: secondsOf(tune),
  frames: () => synthesise(tune),
});
