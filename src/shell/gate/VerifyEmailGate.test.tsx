/*
 * Submits a code that is refused although the server already holds the address as verified. The
 * stored user starts unverified and `me` returns the verified one, so the store can match `ada`
 * only if the gate refreshes the user after the refusal.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { VerifyEmailGate } from './VerifyEmailGate';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

it('holds nobody back whose address is proven, when only the answer was lost', async () => {
  const ada = { id: 'ada', email: 'ada@example.com', emailVerified: true } as CurrentUser;
  useAuthStore.setState({ status: 'authenticated', user: { ...ada, emailVerified: false } });
  // The gate asks for a code as soon as it mounts, so this call needs an answer too.
  vi.spyOn(api, 'sendVerification').mockResolvedValue(undefined);
  vi.spyOn(api, 'verifyEmail').mockRejectedValue(new ApiError(400, 'Invalid or expired code.'));
  vi.spyOn(api, 'me').mockResolvedValue(ada);
  render(<VerifyEmailGate />);
  const code = screen.getByLabelText('Verification code');
  fireEvent.change(code, { target: { value: '123456' } });
  await act(async () => void fireEvent.submit(code));
  expect(useAuthStore.getState().user).toEqual(ada);
});
