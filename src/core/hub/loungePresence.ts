import type { ChannelRoomPresence } from '@/core/wire/rooms';

/** Keeps who is inside each voice channel's 3D room. */
interface LoungePresenceKeeper {
  setPresence(channelId: string, userIds: ReadonlySet<string>): void;
  clearPresence(channelId: string): void;
  clearAll(): void;
}

let keeper: LoungePresenceKeeper | undefined;

/** The rooms feature hands in its store here: the events arrive whether or not a room is open. */
export function keepLoungePresence(store: LoungePresenceKeeper): void {
  keeper = store;
}

export function loungePresenceState(channels: ChannelRoomPresence[]): void {
  keeper?.clearAll();
  for (const { channelId, userIds } of channels) keeper?.setPresence(channelId, new Set(userIds));
}

export function loungePresenceChanged({ channelId, userIds }: ChannelRoomPresence): void {
  if (userIds.length) keeper?.setPresence(channelId, new Set(userIds));
  else keeper?.clearPresence(channelId);
}
