// @vitest-environment node
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';

interface Shown {
  title: string;
  tag?: string;
  [option: string]: unknown;
}

/** Runs the worker's script against a small browser of its own. */
function startWorker(pages: object[] = []) {
  const listeners = new Map<string, (event: unknown) => void>();
  let shown: Shown[] = [];
  const setAppBadge = vi.fn(async () => undefined);
  const openWindow = vi.fn(async () => null);
  const worker = {
    addEventListener: (name: string, listener: (event: unknown) => void) => listeners.set(name, listener),
    navigator: { setAppBadge },
    clients: { matchAll: async () => pages, openWindow },
    registration: {
      async showNotification(title: string, options: { tag?: string }) {
        shown = shown.filter(({ tag }) => !tag || tag !== options.tag);
        shown.push({ title, ...options });
      },
      getNotifications: async () => shown,
    },
  };
  new Function('self', readFileSync('public/sw.js', 'utf8'))(worker);
  return {
    setAppBadge,
    openWindow,
    shown: () => shown,
    async send(name: string, event: object) {
      let work: unknown;
      listeners.get(name)?.({ ...event, waitUntil: (promise: unknown) => (work = promise) });
      await work;
    },
  };
}

const payload = (text: string) => ({ data: { json: () => JSON.parse(text) } });

test('every push shows a notification, even one without words', async () => {
  const worker = startWorker();
  await worker.send('push', { data: null });
  await worker.send('push', payload('not json'));
  await worker.send('push', payload('null'));
  expect(worker.shown()).toHaveLength(3);
  for (const notification of worker.shown()) {
    expect(notification).toMatchObject({ title: 'Velmora', body: '', tag: undefined, renotify: false });
  }
  expect(worker.setAppBadge).toHaveBeenLastCalledWith(3);
});

test('the newest push of a conversation replaces the one before and alerts again', async () => {
  const worker = startWorker();
  const data = { type: 'dm', conversationId: 'd1' };
  await worker.send('push', payload(JSON.stringify({ title: 'Ada', body: 'Hi', data })));
  await worker.send('push', payload(JSON.stringify({ title: 'Ada', body: 'There?', urgent: true, data })));
  expect(worker.shown()).toEqual([
    expect.objectContaining({ body: 'There?', tag: 'd1', renotify: true, requireInteraction: true, data }),
  ]);
});

test('a click leads to the open page, or opens the app at the target', async () => {
  const data = { type: 'dm', conversationId: 'd1' };
  const notification = { data, close: vi.fn() };
  const page = { focus: vi.fn(async () => undefined), postMessage: vi.fn() };

  await startWorker([page]).send('notificationclick', { notification });
  expect(page.postMessage).toHaveBeenCalledWith({ type: 'velmora:push-nav', data });
  expect(page.focus).toHaveBeenCalled();

  const worker = startWorker();
  await worker.send('notificationclick', { notification });
  const address = `./?push=${encodeURIComponent(JSON.stringify(data))}`;
  expect(worker.openWindow).toHaveBeenCalledWith(address);
  expect(notification.close).toHaveBeenCalledTimes(2);
});
