/*
 * Gives a like twice through the hook, with the API's answers replaced, and checks which of the
 * two reaches likeDen.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useDen } from './useDen';

test('a like given on another device is not taken back by giving it again', async () => {
  vi.spyOn(api, 'den').mockReturnValue(new Promise(() => undefined));
  vi.spyOn(api, 'memories').mockReturnValue(new Promise(() => undefined));
  const stats = vi.spyOn(api, 'denStats').mockResolvedValue({ likes: 0, visits: 1, liked: false });
  const like = vi.spyOn(api, 'likeDen').mockResolvedValue({ likes: 0, visits: 1, liked: false });
  const { result } = renderHook(() => useDen('ben'));
  await waitFor(() => expect(result.current.stats?.liked).toBe(false));
  // The hook still shows the first answer, so the first like() finds true against a shown false
  // and just takes over what the server says. The second finds both true and sends the toggle.
  stats.mockResolvedValue({ likes: 1, visits: 1, liked: true });
  await act(() => result.current.like());
  expect(result.current.stats).toMatchObject({ likes: 1, liked: true });
  expect(like).not.toHaveBeenCalled();
  await act(() => result.current.like());
  expect(like).toHaveBeenCalledOnce();
});
