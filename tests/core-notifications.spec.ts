/*
 * Gives the page a desktop bridge that collects notifications in window.shown, then lets Ben write
 * while the page is blurred and compares the whole collection. The first message of a conversation
 * or channel is shown by itself, further ones are gathered into a count, and a mention is shown on
 * its own. Once the window has the focus again, nothing more may be added.
 */
import type { Page } from '@playwright/test';
import type { DesktopNotification } from '@/core/api/desktopBridge';
import type { Channel, Server } from '@/core/wire/servers';
import type { Conversation } from '@/core/wire/social';
import { expect, test } from './support/test';

declare global {
  interface Window {
    shown: DesktopNotification[];
  }
}

/**
 * Sorted here and in the expected list, since the comparison is about which notifications come,
 * not in which order.
 */
const shown = (page: Page) =>
  page.evaluate(() => window.shown.map(({ title, body }) => `${title}: ${body}`).sort());

test('the desktop hears of a burst once, and of a mention at once', async ({ page, server, signIn }) => {
  await page.addInitScript(() => {
    window.shown = [];
    window.velmora = { notifications: { show: (notification) => window.shown.push(notification) } };
  });
  const [society] = (await server.call('ben', 'GET', '/api/servers')) as Server[];
  const channels = (await server.call('ben', 'GET', `/api/servers/${society?.id}/channels`)) as Channel[];
  const [general, muted] = channels.filter(({ type }) => type === 'Text');
  const ada = (await server.call('ada', 'GET', '/api/me')) as { id: string };
  const { id } = (await server.call('ben', 'POST', '/api/dms', { userId: ada.id })) as Conversation;

  // The page joins the channel, then turns to its conversations.
  await signIn(page, 'ada');
  const places = page.getByRole('navigation', { name: 'Places' });
  await places.getByRole('button', { name: society?.name }).click();
  await page.getByRole('textbox', { name: `Message #${general?.name}` }).waitFor();
  // On another device.
  await server.call('ada', 'PUT', '/api/me/muted', { ids: [muted?.id] });
  // The mute was set outside the page, so the page must have heard of it before Ben writes there.
  await page.getByRole('button', { name: 'Unmute channel' }).waitFor({ state: 'attached' });
  await places.getByRole('button', { name: /^Friends/ }).click();
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));

  const ben = await server.openHub('ben');
  const write = (channelId: string | undefined, text: string) =>
    ben.invoke('SendMessage', channelId, text, null, null);
  const whisper = (text: string) => ben.invoke('SendDirectMessage', id, text, null, null);
  await write(muted?.id, 'Nothing to see');
  // The blank lines have to come out as a single space in the notification's text.
  await whisper('Are you\n\n there?');
  await whisper('Hello?');
  await whisper('Hellooo?');
  await expect.poll(() => shown(page)).toContain('Ben: Are you there?');
  await write(general?.id, 'Cake!');
  await write(general?.id, 'It is getting less.');
  // Of the three texts in this channel, "Cake!" is shown, the second becomes the "1 more", and the
  // mention stands apart without raising that count.
  await write(general?.id, '@ada hurry');

  const place = society?.name;
  await expect
    .poll(() => shown(page))
    .toEqual(
      [
        'Ben: Are you there?',
        `Ben · ${place}: Cake!`,
        `Ben mentioned you · ${place}: @ada hurry`,
        'Ben: 2 more messages',
        `${place}: 1 more messages`,
      ].sort(),
    );
  const mention = await page.evaluate(() => window.shown.find(({ title }) => title.includes('mentioned')));
  expect(mention).toMatchObject({
    silent: true,
    target: { type: 'channel', serverId: society?.id, channelId: general?.id },
  });

  // Whoever is back at the window sees for themselves.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await whisper('Too late');
  await expect(page.getByText('Too late').first()).toBeVisible();
  // The text was visible before this count, so the message had reached the page and added nothing
  // to the five.
  expect(await shown(page)).toHaveLength(5);
});
