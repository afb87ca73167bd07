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

  // The tools beside the chat close by a press on what they leave in view, which is heard all the same.
  await page.getByRole('button', { name: 'Pinned messages' }).click();
  await expect(page.getByRole('dialog', { name: 'Chat tools' })).toBeVisible();
  await page.getByTitle('Unmute', { exact: true }).click({ force: true });
  await expect(page.getByRole('button', { name: 'Mute', exact: true })).toBeVisible();

  // So does a menu.
  await channels.getByRole('button', { name: 'general' }).first().click({ button: 'right' });
  await expect(page.getByRole('menu')).toBeVisible();
  await page.getByTitle('Mute', { exact: true }).click({ force: true });
  await expect(page.getByRole('menu')).toBeHidden();
  await expect(unmute).toBeVisible();
  await unmute.click();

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
