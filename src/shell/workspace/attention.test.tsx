import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { CurrentUser } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { startAttention } from './attention';
import { HomePlace } from './HomePlace';

afterEach(cleanup);

it('a conversation behind a phone’s list is not read, nor is it on the way to another one', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const withPerson = (id: string) => ({ id, user: { id, displayName: id }, lastMessage: '' }) as Conversation;
  const markConvoSeen = vi.fn();
  useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
  useSocialStore.setState({
    conversations: [withPerson('Ben'), withPerson('Theo')],
    // As a call's chat leaves it
    activeConvoId: 'Ben',
    load: async () => {},
    selectConvo: async (activeConvoId) => useSocialStore.setState({ activeConvoId }),
    markConvoSeen,
  });
  const stop = startAttention();
  fireEvent.focus(window);
  render(<HomePlace onWhatsNew={() => {}} />);
  fireEvent.click(await screen.findByRole('button', { name: /^Theo/ }));
  expect(markConvoSeen.mock.calls).toEqual([['Theo']]);
  stop();
});
