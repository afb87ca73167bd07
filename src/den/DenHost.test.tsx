/*
 * Checks that opening a Den docks a call that fills the window, and that the Den's room first
 * renders only after the keyboard focus has moved to the field behind. The room is replaced by a
 * spy that records the focused element at each render.
 */
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { DenHost } from './DenHost';
import { useDenVisitStore } from './denVisitStore';

/**
 * Hoisted because `vi.mock` factories run before ordinary declarations of this module.
 */
const open = vi.hoisted(() => vi.fn());
vi.mock('./room/DenRoom', () => ({ DenRoom: () => open(document.activeElement) ?? null }));
vi.mock('./entry/DenEntryRequests', () => ({ DenEntryRequests: () => null }));
vi.mock('@/rooms/fetchRoom', () => ({ fetchRoom: vi.fn() }));

test('a call over the whole window makes room for the door', async () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useCallStore.setState({ status: 'active', docked: false });
  render(<DenHost />);
  await act(() => useDenVisitStore.getState().visit('ben', 'Ben'));
  expect(useCallStore.getState().docked).toBe(true);
  await vi.waitFor(() => expect(open).toHaveBeenCalled());

  // Whoever writes beside the call goes on in the conversation behind, and only then is at the door.
  act(useDenVisitStore.getState().close);
  const field = document.body.appendChild(document.createElement('textarea'));
  useCallStore.subscribe(({ docked }) => {
    // Focus arrives one frame late, so a room rendered straight after docking would record
    // something else.
    if (docked) queueMicrotask(() => requestAnimationFrame(() => field.focus()));
  });
  // The second door is knocked at from inside the first Den.
  for (const owner of ['ben', 'cleo']) {
    // Otherwise the focus left from the previous round would satisfy the check.
    field.blur();
    useCallStore.setState({ docked: false });
    open.mockClear();
    await act(() => useDenVisitStore.getState().visit(owner, owner));
    await vi.waitFor(() => expect(open).toHaveBeenCalled());
    expect(open.mock.calls[0]).toEqual([field]);
  }
});
