/*
 * Checks how roles, moderation and channel rights behave on open pages while somebody else changes
 * them. Changes come from two sides: through the settings dialog, as a person makes them, and
 * through API calls, hub messages or the server's own data, as another manager or device would
 * cause them. Roles are looked up by name in that data at the moment of asking, so a check after a
 * save sees what was stored. Steps within a test rely on earlier ones, such as Ben getting his
 * role before he opens the settings.
 */
import type { Page } from '@playwright/test';
import type { Role } from '@/core/wire/servers';
import { channelNamed, openChannel } from './support/channels';
import { expect, type TestServer, test } from './support/test';

/**
 * Gives the API path of the server that owns the general channel, and a lookup for its roles. A
 * role of the same name on another server is passed over, and an unknown name throws, so a
 * misspelling fails at once.
 */
function rolesApi(server: TestServer) {
  const { serverId } = channelNamed(server, 'general');
  const role = (name: string): Role => {
    const found = [...server.world.roles.values()].find(
      (one) => one.serverId === serverId && one.name === name,
    );
    if (!found) throw new Error(`There is no role ${name}`);
    // A copy, so later changes on the server don't show in it; call role again for fresh values.
    // The member count is a filler and not counted.
    return { ...found, memberCount: 0 };
  };
  return { at: `/api/servers/${serverId}`, role };
}

/**
 * Gives undefined for an unknown name, which in a path would become the word "undefined"; callers
 * have to use names that exist.
 */
const personNamed = (server: TestServer, name: string) =>
  [...server.world.users.values()].find(({ userName }) => userName === name)?.id;

/**
 * Settings are reached from an open channel, so the person must be signed in and able to see
 * general.
 */
async function openSettings(page: Page, name: string) {
  await openChannel(page, 'general');
  await page.getByRole('button', { name: 'Server settings' }).first().click();
  const settings = page.getByRole('dialog', { name: 'Server settings' });
  await settings.getByRole('navigation').getByRole('button', { name, exact: true }).click();
  return settings;
}

test('two managers edit one role at once, and neither loses a change', async ({
  page: ada,
  browser,
  signIn,
  server,
}) => {
  const { at, role } = rolesApi(server);
  const hosts = role('Hosts');
  // Adding works as setting a bit only while that bit is clear: 3 + 4 gives 7, but 4 + 4 would
  // carry over to 8.
  await server.call('ada', 'PATCH', `${at}/roles/${hosts.id}`, { permissions: hosts.permissions + 2 ** 2 });
  await server.call('ada', 'POST', `${at}/members/${personNamed(server, 'ben')}/roles/${hosts.id}`);
  const ben = await browser.newPage();
  await signIn(ada, 'ada');
  await signIn(ben, 'ben');
  // Both dialogs are open before either person edits, so Ben's save arrives while Ada's page is
  // already showing the roles.
  const [adas, bens] = [await openSettings(ada, 'Roles'), await openSettings(ben, 'Roles')];

  await adas.getByRole('button', { name: 'Kitchen crew' }).click();
  await adas.getByLabel('Role name').fill('Soup committee');
  await adas.getByRole('radio', { name: 'Permissions' }).click();
  await adas.getByRole('switch', { name: 'Ban Members' }).click();

  await bens.getByRole('button', { name: 'Kitchen crew' }).click();
  await bens.getByRole('radio', { name: 'Permissions' }).click();
  await bens.getByRole('switch', { name: 'Create Polls' }).click();
  await bens.getByRole('button', { name: 'Save Changes' }).click();
  // The notice going away marks Ben's save as done. Ada must not save before that, or the two
  // changes would not overlap as intended.
  await expect(bens.getByText('You have unsaved changes.')).toBeHidden();

  // What Ben did shows beside what Ada has not saved yet. Escape would lose that.
  await expect(adas.getByRole('switch', { name: 'Create Polls' })).not.toBeChecked();
  await ada.keyboard.press('Escape');
  await adas.getByRole('button', { name: 'Save Changes' }).click();
  await expect(adas.getByText('You have unsaved changes.')).toBeHidden();
  // Looked up by the new name, so this also proves that the rename was stored.
  const { permissions } = role('Soup committee');
  // Dividing by a power of two and taking the remainder reads one bit. With 4097, bit 12 gives
  // floor(4097 / 4096) % 2 = 1, and bit 29 gives 0. Ada's bit must be on and Ben's off, though
  // each saved without the other's edit.
  expect(Math.floor(permissions / 2 ** 12) % 2, 'Ban Members').toBe(1);
  expect(Math.floor(permissions / 2 ** 29) % 2, 'Create Polls').toBe(0);

  // Ben may not ban, so he can't touch a role that may.
  await expect(bens.getByRole('heading', { name: 'Soup committee' })).toBeVisible();
  await bens.getByRole('switch', { name: 'Create Polls' }).click();
  await bens.getByRole('button', { name: 'Save Changes' }).click();
  await expect(bens.getByRole('alert')).toContainText('rights that you don’t have');
  // The refused change stays in the switch as Ben set it, so he doesn't lose it with the error.
  await expect(bens.getByRole('switch', { name: 'Create Polls' })).toBeChecked();

  await adas.getByRole('button', { name: 'Back to the roles' }).click();
  await adas.getByRole('button', { name: 'Create Role' }).click();
  await ada.getByRole('button', { name: /^Moderator/ }).click();
  await adas.getByRole('radio', { name: 'Manage Members' }).click();
  await adas.getByRole('button', { name: 'Add: Dan' }).click();
  await expect(adas.getByRole('button', { name: 'Assigned: Dan' })).toBeVisible();
});

test('a moderator bans, forgives and removes, and reads why not', async ({ page, signIn, server }) => {
  await signIn(page, 'ada');
  const settings = await openSettings(page, 'Moderation');
  const log = settings.getByRole('listitem');
  await settings.getByLabel('Timeout Kit').selectOption('10 minutes');
  await expect(log.filter({ hasText: 'Ada timed out Kit (10 minutes)' })).toBeVisible();
  await settings.getByRole('button', { name: 'Ban Kit' }).click();
  await settings.getByRole('button', { name: 'Ban Kit' }).click();
  await settings.getByRole('button', { name: 'Unban Kit' }).click();
  await expect(settings.getByText('Nobody is banned.')).toBeVisible();

  await settings.getByRole('navigation').getByRole('button', { name: 'Members', exact: true }).click();
  // Answered in the browser, so the server never hears of this attempt and Dan is still a member
  // for the second one.
  await page.route('**/kick', (route) => route.fulfill({ status: 403, json: { error: 'Not you.' } }));
  const remove = async () => {
    await settings.getByRole('button', { name: 'Remove Dan' }).click();
    // Sooner, it would be the second half of a slow double click.
    await page.waitForTimeout(1000);
    await settings.getByRole('button', { name: 'Remove', exact: true }).click();
  };
  await remove();
  await expect(log.filter({ hasText: 'Dan' }).getByRole('alert')).toHaveText('Not you.');
  await page.unroute('**/kick');
  await remove();
  await expect(log.filter({ hasText: 'Dan' })).toBeHidden();

  // Those who may remove people but not ban them are told so, and not that nobody is banned.
  const theo = server.world.users.get(personNamed(server, 'theo') ?? '');
  const ada = server.world.users.get(personNamed(server, 'ada') ?? '');
  // With Ada's hash, the password that fits her account fits Theo's as well, which lets him sign
  // in below.
  if (theo && ada) theo.passwordHash = ada.passwordHash;
  await signIn(page, 'theo');
  const theirs = await openSettings(page, 'Moderation');
  await expect(theirs.getByRole('alert')).toContainText('could not be loaded');
});

test('the right to see channels, taken and given back, reaches an open page with all that was missed', async ({
  page: ben,
  signIn,
  server,
}) => {
  const { at, role } = rolesApi(server);
  const { id: channelId } = channelNamed(server, 'general');
  const adaHub = await server.openHub('ada');
  const say = (words: string) => adaHub.invoke('SendMessage', channelId, words, null, null);
  // Kept before anything is taken away, as it is the mask that gives the rights back later.
  const { permissions } = role('everyone');
  // Writes one mask to both roles, one after the other. Giving back therefore leaves Regulars with
  // the mask of everyone, not with its former one.
  const allow = async (mask: number) => {
    for (const { id } of [role('everyone'), role('Regulars')])
      await server.call('ada', 'PATCH', `${at}/roles/${id}`, { permissions: mask });
  };
  await signIn(ben, 'ben');
  await openChannel(ben, 'general');

  await allow(0);
  // Ben's page must have lost the channels before the next message is sent, or he might simply
  // receive it live.
  await expect(ben.getByText('No channels yet').first()).toBeVisible();
  await say('Said behind the door');
  await allow(permissions);
  await expect(ben.getByRole('region', { name: 'Messages in #general' })).toContainText(
    'Said behind the door',
  );
  // The earlier message could come from loading the history; this one shows that live delivery
  // works again too.
  await say('Said to his face');
  await expect(ben.getByText('Said to his face').last()).toBeVisible();

  // What he changes about himself on another device shows here as well.
  await server.call('ben', 'PATCH', '/api/me', { displayName: 'Benedict' });
  await expect(ben.getByRole('complementary').getByText('Benedict').first()).toBeVisible();
  await adaHub.stop();
});
