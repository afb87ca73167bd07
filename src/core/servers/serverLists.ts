import { useEffect, useMemo } from 'react';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { addOnce } from '@/core/messages/addOnce';
import { sendPageEvent } from '@/core/pageEvents';
import { uiSounds } from '@/core/sounds/uiSounds';
import type { Channel, ChannelCategory, ChannelType, Role, Server, ServerMember } from '@/core/wire/servers';
import { createServerData, type Known, type ServerData } from './serverData';
import { useServersStore } from './serversStore';

export interface ServerLayout {
  /** In the server's order. */
  channels: Channel[];
  categories: ChannelCategory[];
}

// What servers have, in the one place that every view reads it from

/** Without its categories a server can still be used, so only its channels count as a failure. */
export const serverLayout = createServerData<ServerLayout>(
  async (serverId) => {
    const [channels, categories] = await Promise.all([
      api.serverChannels(serverId),
      api.serverCategories(serverId).catch(() => []),
    ]);
    return { channels, categories };
  },
  { channels: [], categories: [] },
  'Could not load server channels.',
);
export const serverMembers = createServerData<ServerMember[]>(
  (serverId) => api.serverMembers(serverId),
  [],
  'Could not load members.',
);
export const serverRoles = createServerData<Role[]>(
  (serverId) => api.serverRoles(serverId),
  [],
  'Could not load roles.',
);

addLiveFeature({
  attach: (hub) => {
    hub.on('ChannelsChanged', serverLayout.outdate);
    hub.on('DirectoryChanged', () => {
      serverMembers.outdate();
      // It may have been this person, on another device.
      void useAuthStore.getState().refreshUser();
    });
    hub.on('MembersChanged', () => {
      serverMembers.outdate();
      uiSounds.notify();
    });
    hub.on('RolesChanged', () => {
      // Whether somebody sees any channels follows from roles.
      serverLayout.outdate();
      serverRoles.outdate();
      serverMembers.outdate();
    });
    hub.on('CharacterChanged', (userId) => {
      serverMembers.outdate();
      if (userId === useAuthStore.getState().user?.id) sendPageEvent('velmora:character-refresh');
    });
  },
  catchUp: () => {
    for (const data of [serverLayout, serverMembers, serverRoles]) data.outdate();
    void useAuthStore.getState().refreshUser();
    sendPageEvent('velmora:character-refresh');
  },
});

// Reading them in views

/** Keeps a server's data true for as long as the view is there. Gives the server's id: by default the current one. */
export function useWatchedServer<T>(data: ServerData<T>, ofServer?: string): string | null {
  const serverId = useServersStore((state) => ofServer ?? state.currentId);
  useEffect(() => (serverId ? data.watch(serverId) : undefined), [data, serverId]);
  return serverId;
}

/** One server's data, by default that of the current server. */
export function useServerData<T>(data: ServerData<T>, ofServer?: string): Known<T> {
  const serverId = useWatchedServer(data, ofServer);
  return data.useStore(() => data.get(serverId));
}

export const useChannels = (serverId?: string) => useServerData(serverLayout, serverId).value.channels;
export const useMembers = (serverId?: string) => useServerData(serverMembers, serverId).value;

/** The channels of every server, in the servers' order; those not loaded yet are still missing. */
export function useAllChannels(): { server: Server; layout: Known<ServerLayout> }[] {
  const servers = useServersStore((state) => state.servers);
  useEffect(() => {
    const stops = servers.map(({ id }) => serverLayout.watch(id));
    return () => {
      for (const stop of stops) stop();
    };
  }, [servers]);
  const known = serverLayout.useStore();
  // What is known has changed when the store has.
  return useMemo(
    () => servers.map((server) => ({ server, layout: serverLayout.get(server.id) })),
    [servers, known],
  );
}

// Asking and changing them elsewhere

/** Whether the server's channels are known, and this one is not among them. */
export function isKnownWithout(serverId: string | null, channelId: string): boolean {
  const { state, value } = serverLayout.get(serverId);
  return state === 'ready' && !value.channels.some(({ id }) => id === channelId);
}

/** Asks all servers for the channel; for the rare case in which nothing here knows it. */
export async function findServerOf(channelId: string): Promise<string | undefined> {
  const { servers } = useServersStore.getState();
  const layouts = await Promise.all(servers.map(({ id }) => serverLayout.fresh(id)));
  return servers[layouts.findIndex(({ channels }) => channels.some(({ id }) => id === channelId))]?.id;
}

/** Rejects when the server refuses. */
export async function createChannel(
  serverId: string,
  name: string,
  type: ChannelType,
  categoryId?: string | null,
): Promise<Channel> {
  const { state, value } = serverLayout.get(serverId);
  const created = await addOnce(() => api.createChannel(serverId, name, type, undefined, categoryId), {
    known: state === 'ready' ? value.channels : undefined,
    load: () => api.serverChannels(serverId),
    isThis: (channel) => channel.name === name && channel.type === type,
  });
  serverLayout.edit(serverId, (layout) =>
    // Everyone is told of a new channel, and the list that follows may have been quicker.
    layout.channels.some(({ id }) => id === created.id)
      ? layout
      : { ...layout, channels: [...layout.channels, created] },
  );
  return created;
}
