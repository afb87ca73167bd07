import { getHubConnection } from '@/core/hub/hub';

/** Channels whose messages this page receives. The server forgets them with every connection. */
const joined = new Set<string>();

const ignore = () => undefined;

export const isJoined = (channelId: string): boolean => joined.has(channelId);

export async function joinChannel(channelId: string): Promise<void> {
  joined.add(channelId);
  await getHubConnection().invoke('JoinChannel', channelId).catch(ignore);
}

export async function leaveChannel(channelId: string): Promise<void> {
  joined.delete(channelId);
  await getHubConnection().invoke('LeaveChannel', channelId).catch(ignore);
}

/** Joins them all again after a reconnect. */
export async function rejoinChannels(): Promise<void> {
  await Promise.all([...joined].map(joinChannel));
}
