import type { RoomTheme } from '@/core/wire/servers';
import {
  CAMPFIRE_BOUNDS,
  CAMPFIRE_SEATS,
  campfireGroundHeight,
  campfireSeatExits,
  campfireSeatHeading,
  campfireSeatHeight,
  campfireSeatRoof,
} from './campfirePlaces';
import {
  CINEMA_BOUNDS,
  CINEMA_SEATS,
  cinemaCushion,
  cinemaExitSpots,
  cinemaFloorHeight,
  cinemaSeatHeading,
  cinemaSeatHeight,
} from './cinemaPlaces';
import {
  GAME_ROOM_BOUNDS,
  GAME_ROOM_SEATS,
  gameRoomCushion,
  gameRoomSeatExits,
  gameRoomSeatHeading,
  gameRoomSeatHeight,
} from './gameRoomPlaces';
import {
  DEFAULT_LOUNGE_SEATS,
  LOUNGE_BOUNDS,
  loungeCushion,
  loungeSeatExits,
  loungeSeatHeading,
  loungeSeatHeight,
} from './loungePlaces';
import {
  NIGHT_LOUNGE_BOUNDS,
  NIGHT_LOUNGE_SEATS,
  nightLoungeCushion,
  nightLoungeExitSpots,
  nightLoungeSeatHeading,
  nightLoungeSeatHeight,
} from './nightLoungePlaces';
import type { FloorPoint, SeatLayout } from './seatLayout';

/** The rooms that are the same for everybody; a Den's layout comes from its furniture. */
export type WorldTheme = Exclude<RoomTheme, 'None' | 'Den'>;

export interface RoomLayout extends SeatLayout {
  /** Clear floor where people arrive, with room for nine. */
  start: FloorPoint;
}

export const ROOM_LAYOUTS: Readonly<Record<WorldTheme, RoomLayout>> = {
  Lounge: {
    seats: DEFAULT_LOUNGE_SEATS,
    heading: loungeSeatHeading,
    height: loungeSeatHeight,
    cushion: loungeCushion,
    exits: loungeSeatExits,
    bounds: LOUNGE_BOUNDS,
    start: { x: 4, z: 7.5 },
  },
  NightLounge: {
    seats: NIGHT_LOUNGE_SEATS,
    heading: nightLoungeSeatHeading,
    height: nightLoungeSeatHeight,
    cushion: nightLoungeCushion,
    exits: nightLoungeExitSpots,
    bounds: NIGHT_LOUNGE_BOUNDS,
    start: { x: 3, z: 6 },
  },
  GameRoom: {
    seats: GAME_ROOM_SEATS,
    heading: gameRoomSeatHeading,
    height: gameRoomSeatHeight,
    cushion: gameRoomCushion,
    exits: gameRoomSeatExits,
    bounds: GAME_ROOM_BOUNDS,
    start: { x: -2.5, z: 2.5 },
  },
  Campfire: {
    seats: CAMPFIRE_SEATS,
    heading: campfireSeatHeading,
    height: campfireSeatHeight,
    exits: campfireSeatExits,
    bounds: CAMPFIRE_BOUNDS,
    ground: campfireGroundHeight,
    roof: campfireSeatRoof,
    start: { x: 0, z: 8 },
  },
  Cinema: {
    seats: CINEMA_SEATS,
    heading: cinemaSeatHeading,
    height: cinemaSeatHeight,
    cushion: cinemaCushion,
    exits: cinemaExitSpots,
    bounds: CINEMA_BOUNDS,
    ground: cinemaFloorHeight,
    start: { x: -2, z: 9.9 },
  },
};

/** For rooms of a theme that this program doesn't know: the Lounge's chairs in a wide hall. */
export const PLAIN_LAYOUT: RoomLayout = { ...ROOM_LAYOUTS.Lounge, bounds: { x: 34, z: 34 } };

export const isWorldTheme = (theme: RoomTheme): theme is WorldTheme => Object.hasOwn(ROOM_LAYOUTS, theme);
