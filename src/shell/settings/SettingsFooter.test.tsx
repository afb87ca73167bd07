import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { type Leave, onLeaveRequest } from '@/den/leaveRequest';
import { openOverlay, useOverlaysStore } from '../workspace/overlaysStore';
import { SettingsFooter } from './SettingsFooter';
import { signOut } from './signOut';

vi.mock('./signOut', () => ({ signOut: vi.fn() }));

it('signs out of a Den once its owner has decided about unsaved changes, with the question in sight', () => {
  useAuthStore.setState({ user: { id: 'ada' } as never });
  openOverlay('settings', {});
  let asked: Leave = {};
  const stop = onLeaveRequest((leave) => {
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
