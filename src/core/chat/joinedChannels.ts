import { getHubConnection } from '@/core/hub/hub';

/**
 * Channels whose messages this page receives, or is about to: false until the server has heard of it. The server
 * forgets them with every connection.
 */
const joined = new Map<string, boolean>();

const ignore = () => undefined;

export const isJoined = (channelId: string): boolean => joined.has(channelId);
export const isReceived = (channelId: string): boolean => !!joined.get(channelId);

/** Tells whether this is what made the channel's messages come. */
export async function joinChannel(channelId: string): Promise<boolean> {
  const isNew = !isJoined(channelId);
  if (isNew) joined.set(channelId, false);
  await getHubConnection()
    .invoke('JoinChannel', channelId)
    .then(() => isJoined(channelId) && joined.set(channelId, true), ignore);
  return isNew && isReceived(channelId);
}

export async function leaveChannel(channelId: string): Promise<void> {
  joined.delete(channelId);
  await getHubConnection().invoke('LeaveChannel', channelId).catch(ignore);
}

/** Joins them all again after a reconnect. */
export async function rejoinChannels(): Promise<void> {
  await Promise.all([...joined.keys()].map(joinChannel));
}
