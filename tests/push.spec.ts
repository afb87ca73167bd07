import { expect, test } from './support/test';

interface RegistrationEvent {
  registrations: { registrationId: string }[];
}

test('the background worker shows pushes, one for each conversation', async ({ page, server }) => {
  // The program registers the worker on secure pages only; this machine's own address may do it by hand.
  await page.goto(`${server.url}/manifest.webmanifest`);
  await page.evaluate(async () => {
    await navigator.serviceWorker.register('./sw.js');
    const { active } = await navigator.serviceWorker.ready;
    // A push to a worker that is still activating is lost.
    while (active?.state !== 'activated') await new Promise((resolve) => setTimeout(resolve, 10));
  });

  const browser = await page.context().newCDPSession(page);
  const registered = new Promise<string>((resolve) => {
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }: RegistrationEvent) => {
      if (registrations[0]) resolve(registrations[0].registrationId);
    });
  });
  await browser.send('ServiceWorker.enable');
  const registrationId = await registered;
  const push = (data: string) =>
    browser.send('ServiceWorker.deliverPushMessage', { origin: server.url, registrationId, data });

  const target = { type: 'dm', conversationId: 'd1' };
  await push(JSON.stringify({ title: 'Ada', body: 'Hi', data: target }));
  await push(JSON.stringify({ title: 'Ada', body: 'Are you there?', data: target }));
  await push('');

  const shown = () =>
    page.evaluate(async () => {
      const notifications = await (await navigator.serviceWorker.ready).getNotifications();
      return notifications.map(({ title, body, tag }) => [title, body, tag].join('|')).sort();
    });
  // Asked at leisure, because asking disturbs a notification that is just being put up.
  await expect.poll(shown, { intervals: [1000] }).toEqual(['Ada|Are you there?|d1', 'Velmora||']);
});
