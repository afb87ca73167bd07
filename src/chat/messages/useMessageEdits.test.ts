/*
 * Checks how edits are kept, sent and given back: when the message was changed elsewhere, when
 * sending fails or is still under way, and when the page ends. The tests go through `start`,
 * `write` and `save`, then look at `edits` by message id and mostly at the calls to `send`.
 * Several leave `send` unanswered, so that more can happen while an edit is on its way. Each test
 * gives the hook a different first argument.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import type { MessageRecord } from '@/core/wire/messages';
import { useMessageEdits } from './useMessageEdits';

test('an edit replaces what was changed on another device only once its writer knows', async () => {
  const send = vi.fn(async () => undefined);
  const { result } = renderHook(() => useMessageEdits('general', send));
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at seven, with bread'));
  // The edit began from 'Soup at seven', so this message was changed meanwhile. The first save is
  // held back for that; the second, with the same arguments, goes through because the writer has
  // been told.
  const elsewhere = { ...message, content: 'Soup at eight' };
  const onClose = vi.fn();
  await act(() => result.current.save(elsewhere, onClose));
  expect(send).not.toHaveBeenCalled();
  // Its writer goes on in it.
  expect(onClose).not.toHaveBeenCalled();
  expect(result.current.edits[5]).toMatchObject({ text: 'Soup at seven, with bread' });
  await act(() => result.current.save(elsewhere, onClose));
  expect(send).toHaveBeenCalledWith(5, 'Soup at seven, with bread');
  expect(onClose).toHaveBeenCalledOnce();
  expect(result.current.edits[5]).toBeUndefined();
});

test('an edit that is too long never leaves its writer', async () => {
  const [send, onClose] = [vi.fn(), vi.fn()];
  const { result } = renderHook(() => useMessageEdits('pantry', send));
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  act(() => result.current.start(message));
  // 5 characters taken 1000 times make 5000, which is over the limit.
  act(() => result.current.write(5, 'Soup '.repeat(1000)));
  await act(() => result.current.save(message, onClose));
  expect(result.current.edits[5]?.error).toContain('at most');
  expect(send).not.toHaveBeenCalled();
  expect(onClose).not.toHaveBeenCalled();
});

test('an edit that is opened again while it is on its way goes on with its words', async () => {
  // Settles the latest call of `send`: with an error it rejects, without one it resolves. Each new
  // call replaces it.
  let answer: (refusal?: Error) => void = () => undefined;
  const send = vi.fn(
    () =>
      new Promise<void>((resolve, reject) => (answer = (refusal) => (refusal ? reject(refusal) : resolve()))),
  );
  const { result } = renderHook(() => useMessageEdits('kitchen', send));
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at eight'));
  // Not awaited, as the save cannot finish before `answer` is called.
  act(() => void result.current.save(message));
  // A reload would lose it.
  expect(holdsUnsavedWork()).toBe(true);
  act(() => result.current.start(message));
  expect(result.current.edits[5]?.text).toBe('Soup at eight');
  // It may also be taken back.
  act(() => result.current.write(5, 'Soup at seven'));
  act(() => void result.current.save(message));
  // These are the words the message still shows, yet they must be sent, because 'Soup at eight' is
  // already on its way and would otherwise win.
  expect(send).toHaveBeenLastCalledWith(5, 'Soup at seven');
  await act(async () => answer());

  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at nine'));
  act(() => void result.current.save(message));
  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at nine, with bread'));
  // The refusal is for 'Soup at nine', but the writer has gone on since, and the newer text must
  // not be replaced by the one that failed.
  await act(async () => answer(new Error('No line.')));
  expect(result.current.edits[5]).toMatchObject({
    text: 'Soup at nine, with bread',
    original: message.content,
  });
});

test('an edit that is lost after its writer has saved another one does not come back', async () => {
  // Holds one function per call, so that an earlier save can fail after a later one has begun.
  const lose: (() => void)[] = [];
  const send = () => new Promise<void>((_, reject) => lose.push(() => reject(new Error('No line.'))));
  const { result } = renderHook(() => useMessageEdits('larder', send));
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  for (const text of ['Soup at eight', 'Soup at nine']) {
    act(() => result.current.start(message));
    act(() => result.current.write(5, text));
    act(() => void result.current.save(message));
  }
  // The second save has overtaken this one, so its failure must not reopen the edit. Only the loss
  // of the last save brings words back.
  await act(async () => lose[0]?.());
  expect(result.current.edits[5]).toBeUndefined();
  await act(async () => lose[1]?.());
  expect(result.current.edits[5]?.text).toBe('Soup at nine');
  // Nobody else has changed it.
  act(() => void result.current.save(message));
  // A third call means that the save went out at once, without being held back as it is after a
  // change from elsewhere.
  expect(lose).toHaveLength(3);
});

test('an edit outlives the page, which a phone may end out of sight, until the message says the same', async () => {
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  // Plays the end of one page and the start of the next. `pagehide` announces the end, and
  // resetting the modules drops what they held in memory, so an edit can only come back from
  // storage. The auth store is new as well, so its user is set before the hook runs.
  const openPage = async () => {
    window.dispatchEvent(new Event('pagehide'));
    vi.resetModules();
    const { useAuthStore } = await import('@/core/auth/authStore');
    useAuthStore.setState({ user: { id: 'ada' } as never });
    const page = await import('./useMessageEdits');
    // Never settles, so a save is still on its way when the page ends.
    return renderHook(() => page.useMessageEdits('cellar', () => new Promise(() => undefined))).result;
  };
  const first = await openPage();
  act(() => first.current.start(message));
  act(() => first.current.write(5, 'Soup at eight'));
  const second = await openPage();
  expect(second.current.edits[5]?.text).toBe('Soup at eight');
  act(() => second.current.write(5, 'Soup at nine'));
  const third = await openPage();
  expect(third.current.edits[5]?.text).toBe('Soup at nine');
  act(() => void third.current.save(message));
  const fourth = await openPage();
  expect(fourth.current.edits[5]?.text).toBe('Soup at nine');
  // The message still has its old words, so the edit sent from the page before has not arrived.
  expect(fourth.current.hasArrived(message)).toBe(false);
  const changed = { ...message, content: 'Soup at nine' };
  expect(fourth.current.hasArrived(changed)).toBe(true);
  // Whoever has written on in it since goes on.
  act(() => fourth.current.write(5, 'Soup at nine, with bread'));
  act(() => fourth.current.write(5, 'Soup at nine'));
  // The text equals the message again, but it was written after the save and so is no longer just
  // an edit waiting to arrive.
  expect(fourth.current.hasArrived(changed)).toBe(false);
  // Cancelling has to clear the stored copy too, or the next page would bring the edit back.
  act(() => fourth.current.cancel(5));
  // What a copy of this tab begins with.
  expect(sessionStorage.getItem('velmora:drafts')).not.toContain('Soup');
  expect((await openPage()).current.edits).toEqual({});
});
