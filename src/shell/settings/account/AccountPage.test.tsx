/*
 * Plays the account page against a stubbed API whose answers come late, fail or get lost, and
 * checks that the user ends up knowing where they stand. Answers are held back in promises where
 * the test has to act before they arrive. The window stores wrap the page from outside, so they
 * stay mounted when a test takes the page away and brings it back.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { clearWindows, leaveWindows } from '@/core/ui/leaveWindows';
import { SettingsWindow } from '@/core/ui/settings/SettingsWindow';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import type { CurrentUser } from '@/core/wire/people';
import { AccountPage } from './AccountPage';

afterEach(cleanup);

// Each row names the field that has the focus while the request runs, and the one that must have
// it afterwards.
test.each([
  ['whoever waits for it', 'Email', 'Email confirmation code'],
  ['nobody who types a password by then', 'Current password', 'Current password'],
])('the code for a new address gets the keyboard of %s', async (_, typingIn, afterwards) => {
  let answer = () => {};
  vi.spyOn(api, 'getMfaSettings').mockResolvedValue({ enabled: false, recoveryCodesRemaining: 0 });
  vi.spyOn(api, 'requestEmailChange').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve(undefined as never);
    }),
  );
  useAuthStore.setState({ user: { id: 'ada', email: 'ada@old.example' } as CurrentUser });
  render(<AccountPage />, { wrapper: WindowStoresProvider });
  const address = screen.getByLabelText('Email');
  fireEvent.change(address, { target: { value: 'ada@new.example' } });
  fireEvent.submit(address);
  // Corrected now, it would look as if the code had gone there.
  expect(address).toHaveProperty('readOnly', true);
  screen.getByLabelText(typingIn).focus();
  await act(async () => answer());
  expect(screen.getByLabelText('Email confirmation code')).toBeTruthy();
  expect(document.activeElement).toBe(screen.getByLabelText(afterwards));
});

test.each([
  ['new recovery codes are there', false],
  ['the answer with new recovery codes is lost', true],
])('whoever leaves the page before %s hears that they have none', async (_when, isLost) => {
  // This store outlives a rendered page, and the check at the end expects exactly one notice.
  usePageNotices.setState({ notices: [] });
  let answer = () => {};
  vi.spyOn(api, 'getMfaSettings').mockResolvedValue({ enabled: true, recoveryCodesRemaining: 3 });
  vi.spyOn(api, 'regenerateMfaRecoveryCodes').mockReturnValue(
    new Promise((resolve, reject) => {
      // A TypeError is what fetch rejects with when no response arrives. The old codes may be
      // replaced by then, so both rows expect the same notice.
      answer = () =>
        isLost ? reject(new TypeError('Failed to fetch')) : resolve({ recoveryCodes: ['one', 'two'] });
    }),
  );
  const { unmount } = render(<AccountPage />, { wrapper: WindowStoresProvider });
  fireEvent.change(await screen.findByLabelText('Authenticator code'), { target: { value: '123456' } });
  fireEvent.click(screen.getByRole('button', { name: /recovery codes/i }));
  // With the page gone before the answer, only the notice can still tell its owner.
  unmount();
  await act(async () => answer());
  expect(usePageNotices.getState().notices).toMatchObject([
    { title: 'You have not seen your recovery codes' },
  ]);
});

test('whoever turns MFA on, and loses the answer, hears that it is on and that the recovery codes are unknown', async () => {
  // The first answer describes the time before the setup, every later one says that MFA is on.
  // Together with the rejected completion below, this plays a setup that succeeded although its
  // answer never came.
  vi.spyOn(api, 'getMfaSettings')
    .mockResolvedValueOnce({ enabled: false, recoveryCodesRemaining: 0 })
    .mockResolvedValue({ enabled: true, recoveryCodesRemaining: 10 });
  vi.spyOn(api, 'beginMfaSetup').mockResolvedValue({ otpauthUri: 'otpauth://totp/ada', secret: 'ABC' });
  vi.spyOn(api, 'completeMfaSetup').mockRejectedValue(new TypeError('Failed to fetch'));
  render(<AccountPage />, { wrapper: WindowStoresProvider });
  fireEvent.click(await screen.findByRole('button', { name: 'Set up authenticator' }));
  const code = await screen.findByLabelText(/6-digit code/);
  fireEvent.change(code, { target: { value: '123456' } });
  fireEvent.submit(code);
  expect((await screen.findByRole('alert')).textContent).toContain('replace your recovery codes');
  expect(screen.getByRole('button', { name: 'Replace recovery codes' })).toBeTruthy();
});

test('neither an accepted call nor an invitation closes new recovery codes or a half-typed password unasked, nor Escape or a reload the codes', async () => {
  vi.spyOn(api, 'getMfaSettings').mockResolvedValue({ enabled: true, recoveryCodesRemaining: 3 });
  vi.spyOn(api, 'regenerateMfaRecoveryCodes').mockResolvedValue({ recoveryCodes: ['one', 'two'] });
  const close = vi.fn();
  const settings = (page: ReactNode) => (
    <SettingsWindow label="Settings" mark="settings-overlay" onClose={close} nav={null}>
      {page}
    </SettingsWindow>
  );
  const { rerender } = render(settings(<AccountPage />), { wrapper: WindowStoresProvider });
  fireEvent.change(screen.getByLabelText('New password'), { target: { value: 'half' } });
  clearWindows();
  // It waits there during a look at another page.
  rerender(settings(null));
  clearWindows();
  expect(close).not.toHaveBeenCalled();
  rerender(settings(<AccountPage />));
  // The page was taken away and rendered again, so the field is a new element.
  const password = screen.getByLabelText('New password');
  // Closing it oneself is meant.
  fireEvent.keyDown(password, { key: 'Escape' });
  expect(close).toHaveBeenCalledOnce();
  // The window is still rendered, as close is only a mock. From here on, the checks must not count
  // the Escape above.
  close.mockClear();
  // With the password emptied, only the recovery codes are left to hold the window open.
  fireEvent.change(password, { target: { value: '' } });
  fireEvent.change(await screen.findByLabelText('Authenticator code'), { target: { value: '123456' } });
  fireEvent.click(screen.getByRole('button', { name: /recovery codes/i }));
  await screen.findByText('one');
  expect(holdsUnsavedWork()).toBe(true);
  clearWindows();
  const join = vi.fn();
  // The action is held back while a question is shown, which "Keep editing" then answers.
  act(() => leaveWindows(join));
  expect(join).not.toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button', { name: 'Keep editing' }));
  // The same key closed the window over a half-typed password, but unsaved codes withstand it.
  fireEvent.keyDown(password, { key: 'Escape' });
  expect(close).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button', { name: /I saved them/ }));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('a password that was changed signs out, also when only the answer was lost', async () => {
  vi.spyOn(api, 'getMfaSettings').mockResolvedValue({ enabled: false, recoveryCodesRemaining: 0 });
  let password = 'old password';
  // Acts as a server that remembers its password. Changing "old password" to "new password" is
  // stored and then fails as if the line had dropped. After that, the old password gets a 400,
  // while the new one sent as both current and next goes through without an error.
  vi.spyOn(api, 'changePassword').mockImplementation(async (current, next) => {
    if (current !== password) throw new ApiError(400, 'The current password is wrong.');
    const isLost = next !== password;
    password = next;
    if (isLost) throw new TypeError('Failed to fetch');
  });
  const logout = vi.fn(async () => {});
  useAuthStore.setState({ logout });
  render(<AccountPage />, { wrapper: WindowStoresProvider });
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } });
  // The variable is read here, before the change, so the field receives "old password".
  type('Current password', password);
  type('New password', 'new password');
  type('Confirm new password', 'new password');
  await act(async () => void fireEvent.submit(screen.getByLabelText('New password')));
  // The lost answer alone does not tell whether the change took place, so logout may come some
  // steps later and is polled for.
  await vi.waitFor(() => expect(logout).toHaveBeenCalled());
});
