/**
 * Shows pushed notifications and leads a click on one back into the app.
 * It has no fetch handler and no cache: every page comes from the network.
 */
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

/** Browsers lose a notification that is put up while the others are being counted, so pushes take turns. */
let lastShown = Promise.resolve();
self.addEventListener('push', (event) => {
  const shown = lastShown.then(() => show(readMessage(event)));
  lastShown = shown.catch(() => undefined);
  event.waitUntil(shown);
});

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(openApp(event.notification.data ?? {}));
});

/** A push that cannot be read still shows: browsers take the subscription from workers that stay silent. */
function readMessage(event) {
  try {
    return event.data?.json() ?? {};
  } catch {
    return {};
  }
}

async function show({ title, body, urgent, data }) {
  const target = data ?? {};
  const tag = target.conversationId || target.channelId || undefined;
  await self.registration.showNotification(title || 'Velmora', {
    body: body || '',
    icon: './logo.png',
    badge: './logo.png',
    data: target,
    tag,
    // The newer push of a conversation takes the older one's place; without this it would do so unheard.
    renotify: Boolean(tag),
    requireInteraction: urgent === true,
  });
  try {
    const waiting = await self.registration.getNotifications();
    await self.navigator.setAppBadge?.(Math.max(waiting.length, 1));
  } catch {
    // Badges are an extra.
  }
}

async function openApp(data) {
  const [page] = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  if (!page) return self.clients.openWindow(`./?push=${encodeURIComponent(JSON.stringify(data))}`);
  page.postMessage({ type: 'velmora:push-nav', data });
  // Focusing can be refused; the app then still stands at the right place.
  return page.focus().catch(() => undefined);
}
