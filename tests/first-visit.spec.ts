import { openChannel } from './support/channels';
import { expect, test } from './support/test';

test('someone new gets from the address to their first message', async ({ page, server }) => {
  const servers = (await server.call('ada', 'GET', '/api/servers')) as { id: string; name: string }[];
  const home = servers.find(({ name }) => name === 'Sunday Society');
  const invite = (await server.call('ada', 'POST', `/api/servers/${home?.id}/invites`)) as { code: string };
  // An invite to the platform alone: those to a server lead straight into it.
  const { code: welcome } = (await server.call('ada', 'POST', '/api/invites')) as { code: string };
  const field = (label: string) => page.getByLabel(label, { exact: true });

  await page.goto('/');
  await page.getByRole('tab', { name: 'Create account' }).click();
  await field('Invite code').fill(welcome);
  await field('Username').fill('newcomer');
  await page.getByLabel('Display name').fill('Noor');
  await field('Email').fill('noor@example.com');
  await field('Password').fill('a long password');
  await field('Password').press('Enter');
  await expect(field('Verification code')).toBeFocused();
  await page.keyboard.type(server.mailedCode('noor@example.com'));
  await page.keyboard.press('Enter');

  const tour = page.getByRole('dialog', { name: 'Welcome to Velmora' });
  // Another key on the way: the next Enter is not the second half of the last one.
  await page.keyboard.press('Shift');
  for (const step of [1, 2, 3, 4]) {
    await expect(tour).toContainText(`Step ${step} of 5`);
    await page.keyboard.press('Enter');
  }
  // The last button says something new, which a press in the same moment could not have meant.
  await expect(async () => {
    await expect(tour).toContainText('Step 5 of 5');
    await page.keyboard.press('Enter');
    await expect(tour).toBeHidden({ timeout: 300 });
  }).toPass();

  // A place without servers says what to do.
  await expect(page.getByRole('region', { name: 'Live now' })).toContainText('Start a voice room');
  await page.getByRole('button', { name: 'Join a server with an invite' }).click();
  await page.getByRole('textbox', { name: 'Invite code' }).fill(` ${invite.code} `);
  await page.keyboard.press('Enter');
  await openChannel(page, 'general');

  const composer = page.getByRole('textbox', { name: 'Message #general' });
  await composer.fill('Hello, I am new here');
  await composer.press('Enter');
  await expect(page.locator('[data-mid]').filter({ hasText: 'Hello, I am new here' })).toBeVisible();
});

test('a view that crashes gives way to a restart, which leads back', async ({ page, signIn }) => {
  // An answer that no screen can draw.
  await page.route('**/api/servers', (route) => route.fulfill({ json: [{ id: 'broken', name: null }] }), {
    times: 2,
  });
  await signIn(page, 'ada');
  await expect(page.getByRole('heading', { name: 'Something went wrong' })).toBeVisible();
  await expect(page.getByText('Velmora hit a snag and is restarting…')).toBeVisible();
  await page.unroute('**/api/servers');
  await page.getByRole('button', { name: 'Restart now' }).click();
  await expect(page.getByRole('button', { name: 'Sunday Society' }).first()).toBeVisible();
});

test('somebody signs in where the browser keeps nothing', async ({ page, server }) => {
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Not here', 'SecurityError');
    };
    for (const storage of ['localStorage', 'sessionStorage'])
      Object.defineProperty(window, storage, { get: refuse });
    Object.assign(LockManager.prototype, {
      request: async () => refuse(),
      query: async () => refuse(),
    });
  });
  await page.goto('/');
  await page.getByLabel('Username').fill('ada');
  await page.getByLabel('Password', { exact: true }).fill(server.password);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Welcome to Velmora' })).toBeVisible();
});

test('a window whose code is missing says so, and opens once it is there', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  const opener = page.getByRole('button', { name: "What's New" }).first();
  await opener.waitFor();
  // With the pieces that it shares: browsers that remember a failed import remember those as well.
  await page.route('**/assets/*WhatsNew*', (route) => route.fulfill({ status: 404 }));
  await opener.click();
  // Other parts that share some of it, and are fetched ahead, say the same.
  const notes = page.getByRole('alert').filter({ hasText: 'could not be loaded' });
  await expect(notes.getByRole('button', { name: 'Restart app' }).first()).toBeVisible();
  await page.unroute('**/assets/*WhatsNew*');
  await expect(page.getByRole('heading', { name: 'Everything has a place now' })).toBeVisible();
  await expect(notes).toHaveCount(0);
});
