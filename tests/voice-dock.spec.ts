import { openServer } from './support/channels';
import { expect, test } from './support/test';

test('whoever reads on while talking keeps the controls and the shortcuts', async ({ page, signIn }) => {
  await signIn(page, 'ada');
  await openServer(page);
  const channels = page.getByRole('navigation', { name: 'Channels' });
  await channels.getByRole('button', { name: 'Living room' }).first().click();
  const dock = page.getByRole('region', { name: 'Voice', exact: true });
  await expect(dock).toContainText('Voice Connected');
  // The channel's view has the keyboard.
  const unmute = page.getByRole('button', { name: 'Unmute', exact: true });
  await page.keyboard.press('m');
  await expect(unmute).toBeVisible();
  // Also after another press on the channel, no sooner than a hand gets from the mouse to the key.
  await channels.getByRole('button', { name: 'Living room' }).first().click();
  await page.waitForTimeout(300);
  await page.keyboard.press('m');
  await expect(unmute).toBeHidden();

  await channels.getByRole('button', { name: 'general' }).first().click();
  await dock.getByRole('button', { name: 'Start camera (Ctrl+Shift+V)' }).click();
  await expect(dock).toContainText('Video Connected');
  await page.getByRole('textbox', { name: 'Message #general' }).focus();
  await page.keyboard.press('Control+Shift+KeyM');
  await expect(unmute).toBeVisible();

  // Beside the tools of the chat, which stay.
  await page.getByRole('button', { name: 'Pinned messages' }).click();
  await expect(page.getByRole('dialog', { name: 'Chat tools' })).toBeVisible();
  await page.getByTitle('Unmute', { exact: true }).click({ force: true });
  await expect(page.getByTitle('Mute', { exact: true })).toBeVisible();
  await page.keyboard.press('Escape');

  // A menu closes by that press, which is heard all the same.
  await channels.getByRole('button', { name: 'general' }).first().click({ button: 'right' });
  await expect(page.getByRole('menu')).toBeVisible();
  await page.getByTitle('Mute', { exact: true }).click({ force: true });
  await expect(page.getByRole('menu')).toBeHidden();
  await expect(unmute).toBeVisible();
  await unmute.click();

  // Beside a menu in a window, a press on the window itself is not for what the window covers.
  const disconnect = dock.getByRole('button', { name: /^Disconnect/ });
  const covered = await disconnect.boundingBox();
  if (!covered) throw new Error('There is no "Disconnect"');
  await page.getByRole('button', { name: 'Edit profile' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Online' }).click();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.mouse.click(covered.x + covered.width / 2, covered.y + covered.height / 2);
  await expect(page.getByRole('menu')).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(disconnect).toBeVisible();

  // A window with a half-typed name stays, and so does the keyboard in it.
  await page.getByRole('button', { name: 'Create a server' }).click();
  await expect(page.getByRole('textbox', { name: 'Server name' })).toBeFocused();
  await page.keyboard.type('Night ');
  await page.getByTitle('Mute', { exact: true }).click({ force: true });
  await expect(page.getByTitle('Unmute', { exact: true })).toBeAttached();
  await page.keyboard.type('Owls');
  await expect(page.getByRole('textbox', { name: 'Server name' })).toHaveValue('Night Owls');
  await page.getByRole('button', { name: 'Cancel' }).click();

  await dock.getByTitle('Open voice channel').click();
  await expect(page.getByRole('toolbar', { name: 'Voice controls' })).toBeVisible();
  await page.keyboard.press('Control+Shift+KeyH');
  await expect(dock).toBeHidden();
});
