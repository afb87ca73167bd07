import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useServersStore } from '@/core/servers/serversStore';
import type { ChannelChoice } from './destinations';

/** The text channels of every server. One that does not answer only shortens the list. */
export function useShareChannels(onFailure?: (text: string) => void): ChannelChoice[] {
  const servers = useServersStore((state) => state.servers);
  const [channels, setChannels] = useState<ChannelChoice[]>([]);
  const tells = !!onFailure;

  // Only whether failures are told matters, not by whom.
  useEffect(() => {
    let gone = false;
    const lists = servers.map(async ({ id: serverId, name: serverName }) => {
      try {
        const found = await api.serverChannels(serverId);
        return found.filter(({ type }) => type === 'Text').map(({ id, name }) => ({ id, name, serverName }));
      } catch (error) {
        if (!gone) onFailure?.(failureText(error, 'Could not load server channels.'));
        return [];
      }
    });
    void Promise.all(lists).then((all) => gone || setChannels(all.flat()));
    return () => {
      gone = true;
    };
  }, [servers, tells]);

  return channels;
}
