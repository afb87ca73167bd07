/*
 * Turns each ready-made Den into four shots for the stage that draws rooms. Three use the same
 * camera places for all Dens, so that they can be compared; the fourth has its own place, hour and
 * guests. It is all plain data, put together when the module loads.
 */
import { DEN_PRESETS } from '@/core/den/presets';
import type { Guest } from '../pictures/cast';
import type { RoomShot } from './denStage';

/**
 * `satisfies` keeps `from` and `to` as surely present. Annotated as a Partial they would be
 * optional, and the spreads below would no longer make a RoomShot.
 */
const DOOR = { from: [3.7, 1.95, 5.2], to: [-0.9, 1.15, -3.2] } satisfies Partial<RoomShot>;
/**
 * With `above` set, `rooms` hides the overhead parts that would cover the view.
 */
const ABOVE = { from: [3, 25, -19], to: [0, 0.5, 0], lens: 33, above: true } satisfies Partial<RoomShot>;

const sitting = (who: Guest['who'], x: number, z: number, heading = Math.PI): Guest => ({
  who,
  at: [x, 0.5, z],
  heading,
  pose: 'sit',
});

/** Towards the windows, with people in the room. */
const INSIDE: Record<keyof typeof DEN_PRESETS, Pick<RoomShot, 'from' | 'to' | 'hour' | 'guests'>> = {
  readingNook: {
    hour: 17.6,
    from: [-0.7, 1.55, 2.1],
    to: [-3.4, 1.15, 6],
    guests: [sitting('woman', -2.55, 5.4)],
  },
  rainyCabin: {
    hour: 11,
    from: [1.7, 1.5, -0.2],
    to: [-1.7, 1, 5.4],
    guests: [sitting('man', 0.5, 3.45), sitting('fox', -0.5, 3.45)],
  },
  rooftop: {
    hour: 22,
    from: [2.5, 1.5, -2.4],
    to: [-2, 0.95, 3.6],
    guests: [sitting('fox', -1.95, 0.5, Math.PI / 2), sitting('woman', -1.95, -0.5, Math.PI / 2)],
  },
  cafe: {
    hour: 18,
    from: [1.9, 1.5, -2.5],
    to: [-2.4, 0.9, 2.6],
    guests: [sitting('woman', -0.3, -0.5, -Math.PI / 2), sitting('man', -1.5, -1.7, 0)],
  },
  greenhouse: {
    hour: 11,
    from: [1.4, 1.5, -2.6],
    to: [-1.3, 1, 4],
    guests: [sitting('fox', -1.3, 0.95), sitting('man', 1.3, 0.95)],
  },
};

/** Each ready-made Den from the door by day and by night, from above, and towards its windows. */
export const PRESETS: RoomShot[] = (Object.keys(DEN_PRESETS) as (keyof typeof DEN_PRESETS)[]).flatMap(
  (key) => {
    const { label, data } = DEN_PRESETS[key];
    const shot = { den: data, tv: true };
    return [
      { ...shot, ...DOOR, label: `${label}, day`, hour: 11 },
      { ...shot, ...DOOR, label: `${label}, night`, hour: 22 },
      { ...shot, ...ABOVE, label: `${label}, above`, hour: 11, tv: false },
      { ...shot, ...INSIDE[key], label },
    ];
  },
);
