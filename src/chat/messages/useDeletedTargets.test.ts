/*
 * Checks that words outlive the message they were meant for: a reply or an edit whose message was
 * deleted stays in the draft, no longer tied to it. Both tests pass `complete` as true, so a
 * message missing from the list counts as deleted.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { MessageRecord } from '@/core/wire/messages';
import { createDraft } from '../composer/draft';
import { useDeletedTargets } from './useDeletedTargets';
import { useMessageEdits } from './useMessageEdits';

test('words that come back because the message they answer was deleted can be sent again', async () => {
  const draft = createDraft();
  const edits = { edits: {} } as never;
  renderHook(() => useDeletedTargets({ messages: [], complete: true, edits, draft, say: vi.fn() }));
  // It is deleted while a file with them is on its way.
  draft.write('This one');
  draft.reply({ id: 5 } as MessageRecord);
  // The refused send brings the words back together with their reply, which the hook then has to
  // drop.
  await act(() => draft.send(vi.fn().mockRejectedValue(new Error('The message you reply to is gone.'))));
  expect(draft.getState()).toMatchObject({ text: 'This one', replyTo: null });
  draft.reply({ id: 5 } as MessageRecord);
  await act(() => draft.sendVoice(new File(['la'], 'voice.webm'), vi.fn()));
  expect(draft.getState().unsentVoice).toMatchObject({ replyTo: null });
});

test('a change to a deleted message comes back once, also beside a call that shows the same conversation', () => {
  const draft = createDraft();
  const message = { id: 5, content: 'Soup at seven' } as MessageRecord;
  const { result, rerender } = renderHook(
    (messages) => {
      const edits = useMessageEdits('ben', vi.fn());
      const view = { messages, complete: true, edits, draft, say: vi.fn() };
      // Both calls share one `edits` and one draft. The first cancels the edit and moves its text;
      // the second must find it closed, or the words would appear twice.
      useDeletedTargets(view);
      useDeletedTargets(view);
      return edits;
    },
    { initialProps: [message] },
  );
  act(() => result.current.start(message));
  act(() => result.current.write(5, 'Soup at eight'));
  rerender([]);
  expect(draft.getState().text).toBe('Soup at eight');
});
