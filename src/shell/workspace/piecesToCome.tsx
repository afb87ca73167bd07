/*
 * Gives the workspace components to mount for voice, calls and 3D rooms. Those made by absent or
 * windowToCome carry their props as a type parameter, so the places that mount them are already
 * checked against what each one takes. RoomTablet is a real component that passes its children
 * through.
 */
import type { ReactNode } from 'react';
import { absent, windowToCome } from '@/core/ui/toCome';
import type { PersonSummary } from '@/core/wire/people';
import type { Channel, RoomTheme, ServerMember } from '@/core/wire/servers';

/**
 * Read-only, as the components look people up by user id and have no business changing the
 * caller's map.
 */
type ById = ReadonlyMap<string, PersonSummary>;

// The places inside the workspace of features that are not part of this client yet.

// Voice and calls
export const VoiceDock = absent<{
  onOpen: (channelId: string) => void;
  onLeave: () => void;
  onRequestLeave: () => void;
  loungeUserId: string;
  loungeUsersById: ById;
}>();
export const DirectCallDock = absent<object>();
export const CallElsewhereGate = absent<{ serverId: string; channels: Channel[] }>();
export const ChannelHeaderSignal = absent<{ channelId: string }>();
export const EnterRoomButton = absent<{
  buttonClass: string;
  label: string;
  channelId: string;
  channelName: string;
  roomTheme?: RoomTheme;
  userId: string;
  usersById: ById;
  onRequestLeave: () => void;
}>();
/**
 * Made by windowToCome, which also takes a title, and so it needs onClose from whoever opens it.
 */
export const InviteToVoiceModal = windowToCome<{
  channelId: string;
  channelName: string;
  serverId: string;
  members: ServerMember[];
  currentUserId: string;
  onClose: () => void;
}>('Voice invitations');
export const UserMenu = absent<{
  target: { x: number; y: number; userId: string; name: string };
  onClose: () => void;
  setUserVolume: (userKey: string, volume: number) => void;
  refreshUserAudio: (userId: string) => void;
  maxVolume: number;
}>();

// 3D rooms
export const ServerRoomHost = absent<{ onRequestLeave: () => void; usersById: ById }>();

/** The frame that a 3D room's personal tablet puts around the workspace. */
export function RoomTablet(props: {
  className: string;
  onHome: () => void;
  onServers: () => void;
  onSettings: () => void;
  children: ReactNode;
}) {
  // One plain div with the caller's class, so the workspace inside is rendered as it is given.
  return <div className={props.className}>{props.children}</div>;
}
