// Follows the hub, though nothing here asks it for anything.
import '@/core/rooms/visitPresence';

// What the shell places of the shared 3D rooms.
export { RoomSwitchDialog } from './host/RoomSwitchDialog';
export { RoomTablet } from './host/RoomTablet';
export { ServerRoomHost } from './host/ServerRoomHost';
