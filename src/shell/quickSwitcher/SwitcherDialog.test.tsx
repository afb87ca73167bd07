import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { Conversation } from '@/core/wire/social';
import { SwitcherDialog } from './SwitcherDialog';

afterEach(cleanup);

it('opens the place that was looked at, though news has moved another one up just before Enter', () => {
  const conversations = ['Ben', 'Cleo'].map((displayName) => ({ id: displayName, user: { displayName } }));
  useSocialStore.setState({ conversations: conversations as Conversation[], unread: {} });
  Element.prototype.scrollIntoView = () => undefined;
  const onOpen = vi.fn();
  render(<SwitcherDialog onOpen={onOpen} onClose={() => undefined} />);
  act(() => useSocialStore.setState({ unread: { Cleo: 1 } }));
  expect(screen.getAllByRole('option')[0]?.textContent).toContain('Cleo');
  const field = screen.getByRole('combobox');
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onOpen).toHaveBeenLastCalledWith({ type: 'dm', conversationId: 'Ben' });

  fireEvent.change(field, { target: { value: 'cl' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onOpen).toHaveBeenLastCalledWith({ type: 'dm', conversationId: 'Cleo' });
});
