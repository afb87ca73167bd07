import { useEffect, useMemo } from 'react';
import { api } from '@/core/api/api';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { createServerData } from '@/core/servers/serverData';
import { useServersStore } from '@/core/servers/serversStore';
import { createLatest } from '@/core/state/latest';
import type { ServerEvent } from '@/core/wire/events';
import type { Server } from '@/core/wire/servers';

/** Everybody hears of every click on "Interested", and a popular event gets many at once. */
const RELOAD_EVERY_MS = 2000;

const serverEvents = createServerData<ServerEvent[]>(
  (serverId) => api.serverEvents(serverId),
  [],
  'Could not load events.',
);

const outdateSoon = createLatest<void>(RELOAD_EVERY_MS, serverEvents.outdate);
addLiveFeature({
  attach: (hub) => hub.on('EventsChanged', () => outdateSoon()),
  catchUp: serverEvents.outdate,
});

export interface LiveEvent {
  server: Server;
  event: ServerEvent;
}

/** What takes place right now in all of the person's servers. */
export function useLiveEvents(): LiveEvent[] {
  const servers = useServersStore((state) => state.servers);
  useEffect(() => {
    const stops = servers.map(({ id }) => serverEvents.watch(id));
    return () => {
      for (const stop of stops) stop();
    };
  }, [servers]);
  const known = serverEvents.useStore();
  // What is known has changed when the store has.
  return useMemo(
    () =>
      servers.flatMap((server) =>
        serverEvents
          .get(server.id)
          .value.filter(({ status }) => status === 'Active')
          .map((event) => ({ server, event })),
      ),
    [servers, known],
  );
}
