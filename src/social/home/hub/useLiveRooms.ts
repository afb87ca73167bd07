import { useMemo } from 'react';
import { useVisitPresence } from '@/core/rooms/visitPresence';
import { useAllChannels } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useBotsStore } from '@/media/botsStore';
import { activeVoiceRooms, type LiveRoom } from '@/voice/activeVoiceRooms';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';

/** Where people talk right now, in all of the person's servers. `known` is false while that is still being found out. */
export function useLiveRooms(): { rooms: LiveRoom[]; known: boolean } {
  const serversLoaded = useServersStore((state) => state.loaded);
  const channels = useAllChannels();
  const presence = useVoiceStore((state) => state.presence);
  const in3d = useVisitPresence((state) => state.byChannel);
  const bots = useBotsStore((state) => state.overview?.bots);
  return useMemo(() => {
    const lists = Object.fromEntries(
      channels.map(({ server, layout }) => [server.id, layout.value.channels]),
    );
    const servers = channels.map(({ server }) => server);
    return {
      rooms: activeVoiceRooms(presence, lists, servers, in3d, bots),
      // A server that does not answer must not hold up what the others said.
      known: serversLoaded && channels.every(({ layout }) => layout.state !== 'loading'),
    };
  }, [serversLoaded, channels, presence, in3d, bots]);
}

export function joinRoom({ server, channel }: LiveRoom): void {
  useVoiceInviteStore.getState().go(server.id, channel.id);
}
