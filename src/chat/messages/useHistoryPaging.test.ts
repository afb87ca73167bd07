/*
 * Checks that a page which adds nothing does not end the paging.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useHistoryPaging } from './useHistoryPaging';

it('goes on further up after a page that no longer joined on to the list', async () => {
  // The first call gives 0 and later ones 50, so the second `loadPage` must really ask again.
  const loadOlder = vi.fn(async () => 50).mockResolvedValueOnce(0);
  const { result } = renderHook(() => useHistoryPaging({ complete: false, hasMessages: true, loadOlder }));
  expect(await act(() => result.current.loadPage())).toBe(0);
  expect(result.current.state).toBe('ready');
  expect(await act(() => result.current.loadPage())).toBe(50);
});
