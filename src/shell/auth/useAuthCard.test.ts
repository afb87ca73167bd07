/*
 * Runs the sign-in card's hook without its markup, with API calls replaced by spies. One test
 * holds an answer back until the person has returned to sign in; the other mounts the hook again
 * to see an awaited code step restored from the tab's stored values.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthCard } from './useAuthCard';

test.each([
  ['register', 'register', { pendingToken: 'new', email: 'ravi@example.org' }],
  ['forgot', 'forgotPassword', { message: 'A code is on its way.' }],
] as const)(
  'whoever has gone from “%s” back to sign in types no password into a late code field',
  async (step, call, answer) => {
    let arrive = () => {};
    // Stays open until `arrive` is called, so the answer surely comes after the turn to `login`.
    const answered = new Promise<never>((resolve) => {
      arrive = () => resolve(answer as never);
    });
    vi.spyOn(api, 'googleEnabled').mockResolvedValue(false);
    vi.spyOn(api, call).mockReturnValue(answered);

    const { result } = renderHook(useAuthCard);
    act(() => result.current.turnTo(step));
    act(() => void result.current.submit());
    act(() => result.current.turnTo('login'));
    await act(async () => arrive());
    expect(result.current.view).toBe('login');
  },
);

test('whoever comes back with the code from their mail to a page begun afresh can still enter it', async () => {
  vi.spyOn(api, 'googleEnabled').mockResolvedValue(false);
  vi.spyOn(api, 'register').mockResolvedValue({ pendingToken: 'new', email: 'ravi@example.org' });
  const verify = vi.spyOn(api, 'verifyRegistration').mockRejectedValue(new Error());
  const openPage = () => renderHook(useAuthCard).result;

  const former = openPage();
  act(() => former.current.turnTo('register'));
  await act(async () => former.current.submit());
  const later = openPage();
  expect(later.current.pendingEmail).toBe('ravi@example.org');
  act(() => later.current.setValue('code', '123456'));
  await act(async () => later.current.submit());
  // The refusal is beside the point: the token kept by the former page has to go out with the
  // code.
  expect(verify).toHaveBeenCalledWith('new', '123456');
  act(() => later.current.turnTo('login'));
  // Leaving the step cleared the stored value, so a third page starts at `login`.
  expect(openPage().current.view).toBe('login');
});
