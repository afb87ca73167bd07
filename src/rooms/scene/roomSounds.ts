import type { TableSound } from './visitScene';

/** What one hears of a room itself. Voices have their own way. */
export interface RoomSounds {
  /** Browsers stay silent until somebody has clicked or pressed a key. */
  resume(): void;
  setEnabled(on: boolean): void;
  step(strength?: number, soft?: boolean): void;
  sit(): void;
  stand(): void;
  table(kind: TableSound): void;
  /** Metres from the fire, which is louder near by. */
  fireDistance(distance: number): void;
  dispose(): void;
}

const nothing = () => {};

/** For devices that can't play sounds. */
export const SILENT_ROOM: RoomSounds = {
  resume: nothing,
  setEnabled: nothing,
  step: nothing,
  sit: nothing,
  stand: nothing,
  table: nothing,
  fireDistance: nothing,
  dispose: nothing,
};
