/*
 * Drives the hook with promises that are mostly settled by hand, so that the state in the middle
 * of a task can be looked at. Running places and page notices live in stores outside the
 * components, so they outlast an unmount. The last test relies on no notice having been shown
 * before it.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useAction } from './useAction';

it('runs one task at a time, says why one failed, and tries it again', async () => {
  const { result } = renderHook(useAction);
  let refuse = (_reason: Error) => {};
  const task = vi.fn(() => new Promise<void>((_, reject) => (refuse = reject)));

  await act(async () => {
    // Not awaited, because this promise stays pending until `refuse` is called below.
    void result.current.run(task, 'No luck.');
    expect(await result.current.run(task, 'No luck.')).toBe(false);
  });
  expect(task).toHaveBeenCalledOnce();
  expect(result.current.busy).toBe(true);

  await act(async () => refuse(new Error('The server is full.')));
  expect(result.current).toMatchObject({ busy: false, error: 'The server is full.' });

  // For one call only: the mock's usual promise would leave the retry pending.
  task.mockResolvedValueOnce();
  await act(async () => result.current.retry?.());
  expect(task).toHaveBeenCalledTimes(2);
  expect(result.current).toMatchObject({ busy: false, error: null });

  task.mockRejectedValueOnce(new Error('The server is full.'));
  await act(async () => void result.current.run(task, 'No luck.'));
  // What is said of another wish is no reason to try this one again.
  act(() => result.current.setError('Choose a picture.'));
  // Retry is offered only while the shown error equals the stored failure, "The server is full."
  expect(result.current.retry).toBeUndefined();
});

it('goes on in a card that was closed and opened again meanwhile', async () => {
  let answer = () => {};
  const task = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  // Both cards name the same place, which is how the second learns of the first one's task.
  const open = () => renderHook(() => useAction('message ben'));
  const first = open();
  act(() => void first.result.current.run(task, 'No luck.'));
  first.unmount();

  const { result } = open();
  expect(result.current.busy).toBe(true);
  await act(async () => expect(await result.current.run(task, 'No luck.')).toBe(false));
  expect(task).toHaveBeenCalledOnce();
  // Ends the first card's run, which clears the shared flag although that card is gone.
  await act(async () => answer());
  expect(result.current.busy).toBe(false);
});

it('says on the page why something made here failed, only once its card is closed', async () => {
  const told = () => usePageNotices.getState().notices.map(({ title, body }) => `${title}: ${body}`);
  const { result, unmount } = renderHook(useAction);
  const fail = async () => Promise.reject(new Error('Too long.'));
  await act(() => result.current.run(fail, 'No luck.', 'Your note was not added'));
  expect(told()).toEqual([]);
  // Left unawaited so that the card closes before the rejection is handled.
  const late = result.current.run(fail, 'No luck.', 'Your note was not added');
  unmount();
  await late;
  expect(told()).toEqual(['Your note was not added: Too long.']);
});
