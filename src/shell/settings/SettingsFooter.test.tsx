/*
 * Checks which presses of "Log out" in the settings footer reach signOut, which is mocked so that
 * its calls can be counted. A press has to pass a pause on phones, then a question about unsaved
 * work, then a Den's own say. Each test starts with a wide screen, a signed-in user and a cleared
 * mock, and those about phones stub the media query again before they render.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { Dialog } from '@/core/ui/Dialog';
import { SettingsNav } from '@/core/ui/settings/SettingsNav';
import { guardWork } from '@/core/ui/unsavedWork';
import { type Leave, onLeaveRequest } from '@/den/leaveRequest';
import { openOverlay, useOverlaysStore } from '../workspace/overlaysStore';
import { SettingsFooter } from './SettingsFooter';
import { signOut } from './signOut';

vi.mock('./signOut', () => ({ signOut: vi.fn() }));
/**
 * Gives the same answer to every media query, and the listeners do nothing, as the answer does not
 * change while a test renders.
 */
const stubPhone = (matches: boolean) =>
  vi.stubGlobal('matchMedia', () => ({ matches, addEventListener() {}, removeEventListener() {} }));
beforeEach(() => {
  stubPhone(false);
  vi.mocked(signOut).mockClear();
  // Without a user the button is disabled and clicks on it would do nothing.
  useAuthStore.setState({ user: { id: 'ada' } as never });
});
afterEach(cleanup);

it('signs out of a Den once its owner has decided about unsaved changes, with the question in sight', () => {
  openOverlay('settings', {});
  let asked: Leave = {};
  const stop = onLeaveRequest((leave) => {
    // Keeping the request without calling proceed leaves isAsking true in logOut, which then
    // closes the settings.
    asked = leave;
    return true;
  });
  render(<SettingsFooter />);
  fireEvent.click(screen.getByText('Log out'));
  expect(signOut).not.toHaveBeenCalled();
  expect(useOverlaysStore.getState().settings).toBeUndefined();
  asked.proceed?.();
  expect(signOut).toHaveBeenCalledOnce();
  stop();
});

it('asks before signing out while files are on their way elsewhere', () => {
  const stop = guardWork(() => true);
  render(
    <Dialog title="Settings" mark="settings-overlay" onClose={() => undefined}>
      <SettingsFooter />
    </Dialog>,
  );
  fireEvent.click(screen.getByText('Log out'));
  expect(signOut).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Discard'));
  expect(signOut).toHaveBeenCalledOnce();
  stop();
});

it('signs nobody out by another tap on the button that has opened the settings', async () => {
  stubPhone(true);
  render(<SettingsFooter />);
  const tap = () => fireEvent.click(screen.getByText('Log out'));
  tap();
  // The first tap comes before two animation frames have passed, when shownAt is still infinite.
  // This one comes at about 500 ms, below the 1000 ms limit, and the last at about 1500 ms, above
  // it.
  await new Promise((resolve) => setTimeout(resolve, 500));
  tap();
  expect(signOut).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  tap();
  expect(signOut).toHaveBeenCalledOnce();
});

it('signs out whoever comes back from a page of the settings, without a pause', async () => {
  stubPhone(true);
  const nav = { items: [], active: '', onSelect: vi.fn(), onBack: vi.fn() };
  render(<SettingsNav {...nav} startOnPage footer={<SettingsFooter />} />);
  await new Promise((resolve) => setTimeout(resolve, 1500));
  // The footer has to stay mounted behind the page: mounted anew, it would start its pause again
  // and refuse the next click.
  fireEvent.click(screen.getByLabelText('Back to settings list'));
  fireEvent.click(screen.getByText('Log out'));
  expect(signOut).toHaveBeenCalledOnce();
});
