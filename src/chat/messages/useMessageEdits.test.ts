import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { MessageRecord } from '@/core/wire/messages';
import { useMessageEdits } from './useMessageEdits';

test('an edit replaces what was changed on another device only once its writer knows', async () => {
  const send = vi.fn(async () => undefined);
  const { result } = renderHook(() => useMessageEdits('general', send));
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at seven, with bread'));
  const elsewhere = { ...message, content: 'Soup at eight' };
  await act(() => result.current.save(elsewhere));
  expect(send).not.toHaveBeenCalled();
  expect(result.current.edits[5]).toMatchObject({ text: 'Soup at seven, with bread' });
  await act(() => result.current.save(elsewhere));
  expect(send).toHaveBeenCalledWith(5, 'Soup at seven, with bread');
  expect(result.current.edits[5]).toBeUndefined();
});
