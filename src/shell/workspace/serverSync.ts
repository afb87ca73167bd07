import { useChatStore } from '@/core/chat/chatStore';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel } from '@/core/wire/servers';
import { useEventsStore } from '@/servers/eventsStore';
import { follow } from './follow';
import { closeOverlay } from './overlaysStore';
import { listsOf, loadServer, refreshMembers, useServerListsStore } from './serverLists';
import { selectedChannelId, setChannelSearch, settleSelection } from './workspaceStore';

const currentId = () => useServersStore.getState().currentId;

const textChannelIds = (channels: Channel[]) =>
  channels.filter(({ type }) => type === 'Text').map(({ id }) => id);

/** Keeps the list of servers, and what is known of the current one, up to date. */
export function startServerSync(): () => void {
  const stops = [
    // Once at the start, and again when the hub is there for whatever changed in between.
    follow(
      [useChatStore],
      () => useChatStore.getState().ready,
      () => {
        useServersStore
          .getState()
          .load()
          .catch(() => undefined);
      },
    ),
    follow([useServersStore], currentId, (serverId) => {
      closeOverlay('events');
      setChannelSearch('');
      const { channels } = listsOf(serverId);
      // Known from an earlier visit, unless the way here led to a channel of its own.
      if (channels.length && !selectedChannelId()) settleSelection(channels);
    }),
    follow(
      [useServersStore, useChatStore],
      () => [currentId(), useChatStore.getState().channelsVersion] as const,
      ([serverId]) => {
        if (!serverId) return;
        void useEventsStore.getState().load(serverId);
        void loadServer(serverId);
      },
    ),
    followMembers(),
    follow(
      [useServersStore, useServerListsStore, useChatStore],
      () => [listsOf(currentId()).channels, useChatStore.getState().ready] as const,
      ([channels, ready]) => {
        const serverId = currentId();
        const ids = textChannelIds(channels);
        if (!serverId || ids.length === 0) return;
        const chat = useChatStore.getState();
        chat.registerChannels(serverId, ids);
        // Never left again: their messages keep unread counts right while another server is open.
        if (ready) for (const id of ids) void chat.join(id);
      },
    ),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

function followMembers(): () => void {
  const versions = () => {
    const { directoryVersion, membersVersion } = useChatStore.getState();
    return [directoryVersion, membersVersion] as const;
  };
  let started = false;
  const stop = follow([useChatStore], versions, () => {
    const serverId = currentId();
    // The first load brings the members along.
    if (started && serverId) void refreshMembers(serverId);
  });
  started = true;
  return stop;
}
