// Follows the hub, though nothing here asks it for anything.
import './loungePresence';

import type { ReactNode } from 'react';
import { absent } from '@/core/ui/absent';
import type { PersonSummary } from '@/core/wire/people';

// What the shell places of the shared 3D rooms.

type ById = ReadonlyMap<string, PersonSummary>;

export const RoomSwitchDialog = absent();
export const ServerRoomHost = absent<{ onRequestLeave: () => void; usersById: ById }>();

/** The frame that a room's personal tablet puts around the workspace. */
export function RoomTablet(props: {
  className: string;
  onHome: () => void;
  onServers: () => void;
  onSettings: () => void;
  children: ReactNode;
}) {
  return <div className={props.className}>{props.children}</div>;
}
