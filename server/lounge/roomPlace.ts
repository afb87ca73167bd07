/** A place with a 3D room, as the rules for being in it see it. */
import { isWorldTheme, ROOM_LAYOUTS, type WorldTheme } from '@/core/rooms/roomLayouts';
import type { FloorPoint, RoomTableLayout, SeatLayout } from '@/core/rooms/seatLayout';
import { startingPlace } from '@/core/rooms/startingPlace';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import type { RoomAvatar } from '@/core/wire/lounge';
import { Permission } from '@/core/wire/permissions';
import type { World } from '../state';
import { findVenue } from '../voice/venue';

/** Where somebody stands or sits. */
export type Pose = Pick<RoomAvatar, 'x' | 'z' | 'heading' | 'seat'>;

export interface RoomPlace {
  id: string;
  /** Changes when people may have to be placed anew, because walls or seats moved. */
  plan: string;
  /** Whose Den it is. */
  ownerId?: string;
  seats: Pick<SeatLayout, 'seats' | 'bounds' | 'heading'>;
  tables: readonly RoomTableLayout[];
  startingPlace(others: readonly FloorPoint[]): FloorPoint & { heading: number };
  /** Where somebody goes on who was inside as the room changed. Without an answer they come in anew. */
  stay?(pose: Pose, others: readonly FloorPoint[]): Pose | undefined;
  /** Asked again and again while the person is inside. */
  admits(userId: string): boolean;
  /** May play at the tables. */
  letsPlay(userId: string): boolean;
  /** May take away what others left in there. */
  moderates(userId: string): boolean;
  /** Who may see that people are in there. */
  viewerIds(): string[];
  /** The place as it is now, or undefined when it is gone. */
  renewed(): RoomPlace | undefined;
}

/** The room of a voice channel, unless it has none. */
export function channelRoom(world: World, channelId: string): RoomPlace | undefined {
  const venue = findVenue(world, channelId);
  const theme = world.channels.get(channelId)?.roomTheme;
  if (!venue || !theme || !isWorldTheme(theme)) return undefined;
  return {
    id: channelId,
    plan: theme,
    seats: ROOM_LAYOUTS[theme as WorldTheme],
    tables: tableLayoutsForTheme(theme),
    startingPlace: (others) => startingPlace(theme, others),
    admits: (userId) => venue.allows(userId, Permission.Connect),
    letsPlay: (userId) => venue.allows(userId, Permission.UseActivities),
    moderates: (userId) => venue.allows(userId, Permission.ManageMessages),
    viewerIds: venue.viewerIds,
    renewed: () => channelRoom(world, channelId),
  };
}
