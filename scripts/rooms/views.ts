/*
 * Holds the camera shots and the guests for each room theme. Both tables are keyed by
 * `WorldTheme`, so a new theme does not compile until it has an entry in each. A shot's name
 * serves as a filter on the command line and as part of the picture's file name, so it must be
 * unique within its theme. Guests are written out in full, placed round the middle by `seated`, or
 * put on a room's own seat by `on`; these helpers run while the module loads.
 */
import { CINEMA_SEATS, cinemaSeatHeading, cinemaSeatHeight } from '@/core/rooms/cinemaPlaces';
import { GAME_ROOM_SEATS, gameRoomSeatHeading, gameRoomSeatHeight } from '@/core/rooms/gameRoomPlaces';
import {
  NIGHT_LOUNGE_SEATS,
  nightLoungeSeatHeading,
  nightLoungeSeatHeight,
} from '@/core/rooms/nightLoungePlaces';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import type { Spot } from '@/core/three/vec3';
import type { Guest } from '../pictures/cast';
import type { Shot } from './stage';

/** The views that people really have: standing at 1.55 m, seated, and from above. */
export const VIEWS: Record<WorldTheme, Shot[]> = {
  Lounge: [
    { name: 'stand', from: [3.4, 1.55, 9.2], to: [-1.6, 1.35, 0] },
    { name: 'seat', from: [4.5, 1.12, 2.6], to: [-4, 1.1, -2.5] },
    { name: 'window', from: [5, 1.55, -7], to: [-11, 1.5, 1.5] },
    { name: 'park', from: [-7.4, 1.55, 3], to: [-16, 1.5, -1] },
    { name: 'chair', from: [2.2, 1.3, 1.4], to: [4.5, 0.6, 2.6], lens: 50 },
    { name: 'back', from: [-5.5, 1.55, -8], to: [4, 1.5, 10] },
    { name: 'above', from: [0, 25, 19], to: [0, 0, 0], lens: 43, above: true },
  ],
  Campfire: [
    { name: 'stand', from: [0.4, 1.55, 8.2], to: [-0.3, 1.45, 0] },
    { name: 'seat', from: [-4.58, 1.12, -0.71], to: [0, 1, 0] },
    { name: 'fire', from: [1.5, 1.12, 3.6], to: [0, 0.75, 0] },
    { name: 'tents', from: [-11.6, 1.55, -5.2], to: [-15.8, 0.9, -11] },
    { name: 'hill', from: [1.8, 3.15, -21.3], to: [0, 1.6, 0] },
    { name: 'pavilion', from: [10.6, 1.55, -7.4], to: [14.6, 1.5, -12.5] },
    { name: 'above', from: [0, 38, 26], to: [0, 0, 0], lens: 43, above: true },
  ],
  NightLounge: [
    { name: 'stand', from: [4.4, 1.55, 5.4], to: [-3, 1.5, -3.4] },
    { name: 'seat', from: [-1.35, 1.2, 2.85], to: [0.6, 1.25, -5] },
    { name: 'window', from: [-3.5, 1.55, 5.2], to: [9, 1.7, -1.5] },
    { name: 'bar', from: [3.6, 1.55, -5.6], to: [-0.4, 1.6, 9] },
    { name: 'cards', from: [-2.2, 1.55, -3.4], to: [-7.6, 1.2, -6.6] },
    { name: 'above', from: [0, 25, 19], to: [0, 0, 0], lens: 43, above: true },
  ],
  GameRoom: [
    { name: 'stand', from: [1.2, 1.55, 7.4], to: [-2.2, 1.5, -5] },
    { name: 'seat', from: [6.7, 1.12, 4.4], to: [-6, 1.4, 0.4] },
    { name: 'wall', from: [-7.2, 1.55, -1.2], to: [-12, 2.3, -1.8] },
    { name: 'cards', from: [-6.8, 1.55, -4.6], to: [-11.4, 1.7, -9.2] },
    { name: 'bar', from: [6.9, 1.55, -6.2], to: [12, 1.5, -2.6] },
    { name: 'above', from: [0, 25, 19], to: [0, 0, 0], lens: 43, above: true },
  ],
  Cinema: [
    { name: 'stand', from: [-3.4, 3.65, 5.4], to: [0.4, 3.1, -8] },
    { name: 'seat', from: [0.65, 2.3, -1.4], to: [0, 3.4, -13] },
    { name: 'rows', from: [-7.4, 1.55, -9.6], to: [2, 2.1, 4] },
    { name: 'foyer', from: [-1.4, 3.65, 8.6], to: [7.4, 3.1, 9.6] },
    { name: 'snacks', from: [2.8, 3.65, 11.4], to: [-7.2, 3.2, 8.4] },
    { name: 'above', from: [0, 25, 24], to: [0, 0, 0], lens: 43, above: true },
  ],
};

/**
 * Seats a guest near a point on the floor, facing the room's origin. `pull` moves the guest that
 * many metres inwards from the point; the Campfire guests pass 0 and sit exactly on theirs. The
 * point must not be the origin itself, since its distance is divided by below.
 */
const seated = (who: Guest['who'], x: number, z: number, pull = 0.16): Guest => {
  const far = Math.hypot(x, z);
  // Scaling x and z by the same factor shortens the distance and keeps the direction. For the
  // Lounge's fox at (-4.5, -2.6), far is 5.197 and k is 0.969, which puts it at (-4.36, -2.52).
  const k = (far - pull) / far;
  // The angle is measured from +z towards +x and points back at the origin: a guest at x = 0, z =
  // -5 gets 0, and the fox at (-4.5, -2.6) gets about 1.05 radians. The point before the pull will
  // do here, as both lie on one line through the origin.
  return { who, at: [x * k, 0.55, z * k], heading: Math.atan2(-x, -z), pose: 'sit' };
};

/** Somebody on one of a room's own seats. */
const on = (
  who: Guest['who'],
  seats: readonly Spot[],
  seat: number,
  heading: (seat: number) => number,
  high: (seat: number) => number,
): Guest => {
  // The cast hides a missing seat from the compiler. A number past the end of `seats` gives
  // undefined, and taking that apart throws while the module loads. `heading` and `high` receive
  // the same number rather than the spot, so all three arguments must belong to the same room.
  const [x, z] = seats[seat] as Spot;
  return { who, at: [x, high(seat), z], heading: heading(seat), pose: 'sit' };
};

/**
 * `stage.ts` lays a foot shadow at the `at` of each guest who is not sitting, so the height there
 * has to be that of the floor underfoot: 0.04 in the Lounge, 2.1 and 0.3 for the two who stand in
 * the Cinema. A run with `race` opens its room without these guests.
 */
export const GUESTS: Record<WorldTheme, Guest[]> = {
  Lounge: [
    seated('fox', -4.5, -2.6),
    seated('frog', -2.6, -4.5),
    seated('witch', 2.6, -4.5),
    { who: 'tv', at: [-1.4, 0.04, 6.6], heading: 2.6, pose: 'wave' },
    { who: 'shiro', at: [-6.9, 0.04, 1.6], heading: 1.2, pose: 'idle' },
  ],
  Campfire: [
    seated('fox', 2.65, -3.8, 0),
    seated('frog', -2.65, -3.8, 0),
    seated('witch', 4.25, 1.82, 0),
    { who: 'tv', at: [-3.2, 0, 2.6], heading: 2.3, pose: 'wave' },
    { who: 'shiro', at: [2.6, 0, 1.2], heading: -1.4, pose: 'idle' },
  ],
  NightLounge: [
    on('witch', NIGHT_LOUNGE_SEATS, 0, nightLoungeSeatHeading, nightLoungeSeatHeight),
    on('fox', NIGHT_LOUNGE_SEATS, 6, nightLoungeSeatHeading, nightLoungeSeatHeight),
    on('kate', NIGHT_LOUNGE_SEATS, 13, nightLoungeSeatHeading, nightLoungeSeatHeight),
    on('frog', NIGHT_LOUNGE_SEATS, 12, nightLoungeSeatHeading, nightLoungeSeatHeight),
    { who: 'shiro', at: [1.6, 0, 6.4], heading: 0.5, pose: 'idle' },
  ],
  GameRoom: [
    on('witch', GAME_ROOM_SEATS, 13, gameRoomSeatHeading, gameRoomSeatHeight),
    on('fox', GAME_ROOM_SEATS, 1, gameRoomSeatHeading, gameRoomSeatHeight),
    on('frog', GAME_ROOM_SEATS, 5, gameRoomSeatHeading, gameRoomSeatHeight),
    on('kate', GAME_ROOM_SEATS, 19, gameRoomSeatHeading, gameRoomSeatHeight),
    { who: 'tv', at: [-3.4, 0, 2.2], heading: 0.9, pose: 'wave' },
    { who: 'shiro', at: [-9.2, 0, -3.9], heading: -1.9, pose: 'idle' },
  ],
  Cinema: [
    on('witch', CINEMA_SEATS, 1, cinemaSeatHeading, cinemaSeatHeight),
    on('fox', CINEMA_SEATS, 13, cinemaSeatHeading, cinemaSeatHeight),
    on('frog', CINEMA_SEATS, 14, cinemaSeatHeading, cinemaSeatHeight),
    on('kate', CINEMA_SEATS, 50, cinemaSeatHeading, cinemaSeatHeight),
    { who: 'tv', at: [-5.6, 2.1, 8.6], heading: 1.2, pose: 'wave' },
    { who: 'shiro', at: [-6.7, 0.3, -6.4], heading: 0.6, pose: 'idle' },
  ],
};
