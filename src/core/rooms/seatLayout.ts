export interface FloorPoint {
  x: number;
  z: number;
}

/** A piece of furniture on which its owner's pet may rest, in a Den. */
export interface PetSurface extends FloorPoint {
  heading: number;
  width: number;
  depth: number;
  /** Larger pets don't fit. */
  maxPetScale?: number;
  spots: readonly { seat: number; x: number; y: number; z: number; heading: number }[];
}

/** The soft part of a seat. */
export interface Cushion {
  /** How far ahead of the seat's point it ends. */
  front: number;
  /** Its top, above the seat's height. */
  top: number;
}

/** Where people sit in a room. A seat's number is its place in `seats`, for everybody and on the server too. */
export interface SeatLayout {
  seats: readonly (readonly [x: number, z: number])[];
  /** The way a sitting person faces, in radians; 0 faces +z. */
  heading(seat: number): number;
  height(seat: number): number;
  /** Nothing for stools, benches and whatever else is no deeper than a thigh is long. */
  cushion?(seat: number): Cushion | undefined;
  /** Where somebody who stands up may land, best first; the scene tries places further round after these. */
  exits(x: number, z: number, heading: number, seat: number): FloorPoint[];
  /** People stay within these distances from the middle. */
  bounds: FloorPoint;
  /** Height of the floor; 0 everywhere when left out. */
  ground?(x: number, z: number): number;
  /** Whether people lie on this seat. */
  lying?(seat: number): boolean;
  /** Height of the lowest beam over a seat, where there is a roof to look under. */
  roof?(seat: number): number | undefined;
  petSurface?(seat: number): PetSurface | undefined;
}

/** A table for games. Its number is its place in the room's list. */
export interface RoomTableLayout {
  centre: FloorPoint;
  /** Side of the square top. */
  size: number;
  feltY: number;
  /** All seats of the room, not only the table's. */
  roomSeats: SeatLayout['seats'];
  /** The players' seats. */
  armchairs: readonly number[];
  /** The onlookers' seats. */
  stools: readonly number[];
}
