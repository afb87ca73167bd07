import type { Channel, Server } from '@/core/wire/servers';

/** A voice channel with people in it. */
export interface LiveRoom {
  channel: Channel;
  server: Server;
  userIds: readonly string[];
  /** How many of them are inside its 3D room. */
  in3d: number;
}

/** The liveliest first. A server whose channels are not known yet has none. */
export function activeVoiceRooms(
  presence: Readonly<Record<string, readonly string[]>>,
  channelsByServer: Readonly<Record<string, readonly Channel[]>>,
  servers: readonly Server[],
  in3dByChannel: Readonly<Record<string, ReadonlySet<string>>> = {},
  bots: readonly { id: string }[] = [],
): LiveRoom[] {
  const botIds = new Set(bots.map(({ id }) => id));
  return servers
    .flatMap((server) =>
      (channelsByServer[server.id] ?? []).map((channel) => ({
        channel,
        server,
        userIds: (presence[channel.id] ?? []).filter((id) => !botIds.has(id)),
        in3d: in3dByChannel[channel.id]?.size ?? 0,
      })),
    )
    .filter(({ channel, userIds }) => channel.type === 'Voice' && userIds.length > 0)
    .sort((a, b) => b.userIds.length - a.userIds.length || a.channel.name.localeCompare(b.channel.name));
}
