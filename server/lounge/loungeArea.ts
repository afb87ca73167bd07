/** The 3D rooms of voice channels, and Dens: a hub of their own, for the people inside. */
import { loungeCalls } from '@/core/wire/input/lounge';
import { LOUNGE_HUB_PATH, type LoungeHubEvents, type LoungeHubMethods } from '@/core/wire/lounge';
import type { Area } from '../area';
import { ROOM_PACES } from '../callPaces';
import { denRoom } from '../dens/denRoom';
import { denRoomMethods } from '../dens/denRoomMethods';
import { denRoutes } from '../dens/denRoutes';
import { denEntryMethods } from '../dens/entries';
import { forbidden, notFound } from '../refusal';
import type { VoiceChannels } from '../voice/voiceChannels';
import { characterRoutes } from './characterRoutes';
import { memoryRoutes } from './memories';
import { movementMethods } from './movement';
import { roomChatMethods } from './roomChat';
import { channelRoom } from './roomPlace';
import { Rooms } from './rooms';
import { roomTableMethods } from './roomTables';
import { roomTvMethods } from './roomTv';

export function loungeArea(area: Area, voice: VoiceChannels): void {
  const { world, hub: chatHub, openHub, presence } = area;
  const lounge = openHub<LoungeHubMethods, LoungeHubEvents>(LOUNGE_HUB_PATH, loungeCalls, ROOM_PACES);
  // The one register of who is in which room. The method groups and routes below all work on this
  // same object.
  const rooms = new Rooms(world, lounge.connections, chatHub);

  lounge.onDisconnect((connection) => rooms.leave(connection));
  // Being in voice is the condition for being in a channel's room, so leaving voice ends the stay
  // there too.
  voice.onLeft((userId, channelId) => rooms.end(userId, channelId));
  voice.onRightsApplied(() => rooms.refresh());
  presence.onSend((connection) =>
    chatHub.send([connection], 'LoungePresenceState', rooms.presenceFor(connection.userId)),
  );

  lounge.method('Join', ({ connection, user }, id) => {
    const place = channelRoom(world, id);
    if (!place) throw notFound('That room');
    // Being in voice somewhere is not enough: it has to be this very channel. A lack of rights
    // gets the same refusal.
    if (!place.admits(user.id) || voice.channelWith(user.id) !== place.id) {
      throw forbidden('Join the voice channel first.');
    }
    return rooms.enter(connection, place);
  });
  movementMethods(lounge, rooms);
  roomChatMethods(lounge, rooms, world);
  roomTvMethods(lounge, rooms);
  // An id may belong to a Den or to a channel, and the Den is tried first. Tables and memories
  // work in both, whereas Join above takes channels alone.
  const placeOf = (id: string) => denRoom(world, id) ?? channelRoom(world, id);
  roomTableMethods(lounge, rooms, placeOf, area);
  characterRoutes(area, rooms);

  const doors = denEntryMethods(area, rooms, () => voice.applyRights());
  // Possible only now that doors exists: doors needs rooms to be made, and rooms reports back to
  // it when somebody's stay ends.
  rooms.onEnded((userId, roomId) => doors.showOut(userId, roomId));
  denRoomMethods(area, lounge, rooms);
  // The Den routes must be set up before the memory routes, which get hangPhoto from them and call
  // it when a photo is added, reworded, removed or pinned.
  const hangPhoto = denRoutes(area, rooms);
  memoryRoutes(area, rooms, placeOf, hangPhoto);
}
