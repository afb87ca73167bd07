import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { DenHost } from './DenHost';
import { useDenVisitStore } from './denVisitStore';

vi.mock('./room/DenRoom', () => ({ DenRoom: () => null }));
vi.mock('./entry/DenEntryRequests', () => ({ DenEntryRequests: () => null }));
vi.mock('@/rooms/fetchRoom', () => ({ fetchRoom: vi.fn() }));

test('a call over the whole window makes room for the door', async () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useCallStore.setState({ status: 'active', docked: false });
  render(<DenHost />);
  await act(() => useDenVisitStore.getState().visit('ben', 'Ben'));
  expect(useCallStore.getState().docked).toBe(true);
});
