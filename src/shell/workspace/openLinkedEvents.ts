import { api } from '@/core/api/api';
import { showOnPage } from '@/core/notifications/pageNotices';
import { onPageEvent } from '@/core/pageEvents';
import { useServersStore } from '@/core/servers/serversStore';
import { openNavigationTarget } from './navigation';
import { staysDuring } from './staysDuring';

async function openEvent(eventId: string): Promise<void> {
  const { servers } = useServersStore.getState();
  const asking = Promise.all(servers.map(({ id }) => api.serverEvents(id).catch(() => null)));
  if (!(await staysDuring(asking))) return;
  const events = await asking;
  const server = servers[events.findIndex((list) => list?.some(({ id }) => id === eventId))];
  if (!server) {
    showOnPage({
      title: 'This event can’t be shown',
      body: events.includes(null)
        ? 'The events could not be loaded. Try again in a moment.'
        : 'It is over, or belongs to a server that you are not in.',
    });
    return;
  }
  openNavigationTarget({ type: 'events', serverId: server.id, eventId });
}

/** Shows the event whose link led to this page, once it is known which servers the person is in. */
function openFromAddress(): () => void {
  const eventId = new URLSearchParams(location.search).get('event');
  if (!eventId) return () => undefined;

  const open = () => {
    // A reload is no second wish to see it.
    history.replaceState(null, '', '/');
    void openEvent(eventId);
  };
  if (useServersStore.getState().loaded) {
    open();
    return () => undefined;
  }
  const stop = useServersStore.subscribe(({ loaded }) => {
    if (!loaded) return;
    stop();
    open();
  });
  return stop;
}

/** Shows events whose links lead to this page or are pressed on it. The returned function ends it. */
export function openLinkedEvents(): () => void {
  const stops = [openFromAddress(), onPageEvent('velmora:open-event', (eventId) => void openEvent(eventId))];
  return () => {
    for (const stop of stops) stop();
  };
}
