import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { useServersStore } from '@/core/servers/serversStore';
import { rememberLists } from '@/core/state/rememberLists';
import type { Channel } from '@/core/wire/servers';

/** Each server is asked once for as long as the page lives, so that opening the switcher again costs nothing. */
const quickSwitchCache = rememberLists(api.serverChannels);

/** The channels of every server, in the servers' order. */
export function useAllChannels(): Channel[] {
  const servers = useServersStore((state) => state.servers);
  const [channels, setChannels] = useState(() =>
    servers.flatMap(({ id }) => quickSwitchCache.known(id) ?? []),
  );
  useEffect(() => {
    let wanted = true;
    Promise.all(servers.map(({ id }) => quickSwitchCache.get(id))).then(
      (lists) => wanted && setChannels(lists.flat()),
    );
    return () => {
      wanted = false;
    };
  }, [servers]);
  return channels;
}
