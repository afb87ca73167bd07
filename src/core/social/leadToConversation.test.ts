/*
 * Checks when `leadToConversation` calls `go` by itself and when it only gives back the id. The
 * store's `openDm` is replaced, so these tests decide when a new conversation is there.
 */
import { fireEvent } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { Conversation } from '@/core/wire/social';
import { leadToConversation } from './leadToConversation';
import { useSocialStore } from './socialStore';

it('leads nobody away who has begun to write before a new conversation is there', async () => {
  const go = vi.fn();
  useSocialStore.setState({ openDm: async (userId) => `with ${userId}` });
  const leading = leadToConversation('ben', go);
  // Comes before any promise can settle, so it falls within the wait for `openDm`.
  fireEvent.input(document.body);
  expect(await leading).toBe('with ben');
  expect(go).not.toHaveBeenCalled();
  await leadToConversation('ben', go);
  expect(go).toHaveBeenLastCalledWith('with ben');

  useSocialStore.setState({ conversations: [{ id: 'old', user: { id: 'cleo' } } as Conversation] });
  // Needs no await: for a known conversation `go` is called before the function first waits.
  void leadToConversation('cleo', go);
  expect(go).toHaveBeenLastCalledWith('old');
});

it('leads to the person who was chosen last, whoever’s conversation is there first', async () => {
  const answers: Record<string, () => void> = {};
  const openDm = (id: string) => new Promise<string>((resolve) => (answers[id] = () => resolve(id)));
  useSocialStore.setState({ conversations: [], openDm });
  const go = vi.fn();
  const leading = ['ben', 'cleo'].map((id) => leadToConversation(id, go));
  // Ben's answer comes first, but cleo is wanted by then.
  for (const id of ['ben', 'cleo']) answers[id]?.();
  await Promise.all(leading);
  expect(go.mock.calls).toEqual([['cleo']]);
});
