import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useSuggestionsStore } from './suggestionsStore';
import { useNewIdea } from './useNewIdea';

test('what is typed while an idea is being posted is not lost', async () => {
  let answer = () => {};
  const create = () =>
    new Promise<void>((resolve) => {
      answer = resolve;
    });
  useSuggestionsStore.setState({ create });
  const onPosted = vi.fn();
  const { result } = renderHook(() => useNewIdea(onPosted));
  for (const typed of ['', ' And also soup.']) {
    act(() => result.current.edit({ title: 'Warmer rooms', body: 'They are cold.' }));
    act(() => result.current.post());
    if (typed) act(() => result.current.edit({ body: `They are cold.${typed}` }));
    await act(async () => answer());
    expect(result.current.draft.body).toBe(typed && `They are cold.${typed}`);
  }
  // It closes the form.
  expect(onPosted).toHaveBeenCalledTimes(1);
});
