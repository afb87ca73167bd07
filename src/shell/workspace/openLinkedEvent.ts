import { api } from '@/core/api/api';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useServersStore } from '@/core/servers/serversStore';
import { openOverlay } from './overlaysStore';
import { openServer } from './workspaceStore';

/** Shows the event whose link led to this page, once it is known which servers the person is in. */
export function openLinkedEvent(): () => void {
  const eventId = new URLSearchParams(location.search).get('event');
  if (!eventId) return () => undefined;

  const open = async () => {
    // A reload is no second wish to see it.
    history.replaceState(null, '', '/');
    const { servers } = useServersStore.getState();
    const events = await Promise.all(servers.map(({ id }) => api.serverEvents(id).catch(() => [])));
    const server = servers[events.findIndex((list) => list.some(({ id }) => id === eventId))];
    if (!server) {
      showOnPage({
        title: 'This event can’t be shown',
        body: 'It is over, or belongs to a server that you are not in.',
      });
      return;
    }
    openServer(server.id);
    openOverlay('events', { eventId });
  };

  if (useServersStore.getState().loaded) {
    void open();
    return () => undefined;
  }
  const stop = useServersStore.subscribe(({ loaded }) => {
    if (!loaded) return;
    stop();
    void open();
  });
  return stop;
}
