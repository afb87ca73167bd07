import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useServersStore } from '@/core/servers/serversStore';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame } from '@/core/state/records';
import type { Channel, ChannelCategory, ChannelType, ServerMember } from '@/core/wire/servers';
import { settleSelection, useSelectedChannelId } from './workspaceStore';

/** What is known of one server. */
interface ServerLists {
  /** `loading` only until the first answer; a reload keeps what is there, and so does a failed one. */
  status: 'loading' | 'ready' | 'failed';
  /** In the server's order. */
  channels: Channel[];
  categories: ChannelCategory[];
  members: ServerMember[];
}

const UNKNOWN: ServerLists = { status: 'loading', channels: [], categories: [], members: [] };

/**
 * By server id: an answer can only ever reach its own server, however late it comes,
 * and a server that was open before shows its lists at once.
 */
export const useServerListsStore = create<Record<string, ServerLists>>()(() => ({}));

export function listsOf(serverId: string | null): ServerLists {
  return (serverId && useServerListsStore.getState()[serverId]) || UNKNOWN;
}

/** Reads from the lists of the current server. */
export function useServerLists<T>(read: (lists: ServerLists) => T): T {
  const serverId = useServersStore((state) => state.currentId);
  return useServerListsStore((state) => read((serverId && state[serverId]) || UNKNOWN));
}

function change(serverId: string, edit: (lists: ServerLists) => Partial<ServerLists>): void {
  useServerListsStore.setState((state) => {
    const lists = state[serverId] ?? UNKNOWN;
    return { [serverId]: { ...lists, ...edit(lists) } };
  });
}

function createLoaders(serverId: string) {
  return {
    latestLoad: 0,
    channels: createListLoader(
      () => Promise.all([api.serverChannels(serverId), api.serverCategories(serverId).catch(() => [])]),
      ([channels, categories]) => {
        change(serverId, (lists) => ({
          channels: keepSame(lists.channels, channels),
          categories: keepSame(lists.categories, categories),
        }));
        if (serverId === useServersStore.getState().currentId) settleSelection(channels);
      },
    ),
    members: createListLoader(
      () => api.serverMembers(serverId),
      (members) => change(serverId, (lists) => ({ members: keepSame(lists.members, members) })),
    ),
  };
}

const loaders = new Map<string, ReturnType<typeof createLoaders>>();

function loadersOf(serverId: string) {
  let found = loaders.get(serverId);
  if (!found) {
    found = createLoaders(serverId);
    loaders.set(serverId, found);
  }
  return found;
}

/** Loads everything. Never rejects: the outcome stands in `status`. */
export async function loadServer(serverId: string): Promise<void> {
  const server = loadersOf(serverId);
  const run = ++server.latestLoad;
  const outcomes = await Promise.allSettled([server.channels.load(), server.members.load()]);
  if (run !== server.latestLoad) return;
  const failed = outcomes.some(({ status }) => status === 'rejected');
  change(serverId, () => ({ status: failed ? 'failed' : 'ready' }));
}

// These keep the old lists when the request fails.

export async function refreshMembers(serverId: string): Promise<void> {
  await loadersOf(serverId)
    .members.load()
    .catch(() => undefined);
}

export async function refreshChannels(serverId: string): Promise<void> {
  await loadersOf(serverId)
    .channels.load()
    .catch(() => undefined);
}

/** Rejects when the server refuses. */
export async function createChannel(serverId: string, name: string, type: ChannelType): Promise<Channel> {
  const created = await api.createChannel(serverId, name, type);
  loadersOf(serverId).channels.changedHere();
  change(serverId, ({ channels }) =>
    // Everyone is told of a new channel, and the list that follows may have been quicker.
    channels.some(({ id }) => id === created.id) ? {} : { channels: [...channels, created] },
  );
  return created;
}

export function useSelectedChannel(): Channel | undefined {
  const channelId = useSelectedChannelId();
  return useServerLists((lists) => lists.channels.find(({ id }) => id === channelId));
}

/** Whether the server's channels are known, and this one is not among them. */
export function isKnownWithout(serverId: string | null, channelId: string): boolean {
  const { status, channels } = listsOf(serverId);
  return status === 'ready' && !channels.some(({ id }) => id === channelId);
}

/** Asks all servers for the channel; for the rare case in which nothing here knows it. */
export async function findServerOf(channelId: string): Promise<string | undefined> {
  const { servers } = useServersStore.getState();
  const lists = await Promise.all(servers.map(({ id }) => api.serverChannels(id).catch(() => [])));
  return servers[lists.findIndex((channels) => channels.some(({ id }) => id === channelId))]?.id;
}
