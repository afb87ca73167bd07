// This store follows the hub from the start on.
import '@/core/rooms/visitPresence';

// What the shell places of the shared 3D rooms.
export { RoomSwitchDialog } from './host/RoomSwitchDialog';
export { RoomTablet } from './host/RoomTablet';
export { ServerRoomHost } from './host/ServerRoomHost';
