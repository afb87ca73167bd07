import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import { ProfileQuickMessage } from './ProfileQuickMessage';

afterEach(cleanup);

test('whoever reloads before the answer comes is not offered the words again that have arrived', async () => {
  useAuthStore.setState({ user: { id: 'ann' } as CurrentUser });
  const underway = (content: string) => ({
    [`profile message ${content}`]: content,
    [`sent as profile message ${content}`]: JSON.stringify({
      conversationId: 'c1',
      content,
      sending: { after: 4, at: 0 },
    }),
  });
  const left = { ann: { ...underway('arrived'), ...underway('lost') } };
  sessionStorage.setItem('velmora:drafts', JSON.stringify(left));
  vi.spyOn(api, 'dmHistory').mockResolvedValue([
    { id: 4, authorId: 'ann', content: 'lost' },
    { id: 5, authorId: 'ann', content: 'arrived' },
  ] as DirectMessage[]);
  for (const userId of ['arrived', 'lost'])
    render(<ProfileQuickMessage userId={userId} name={userId} onSent={() => {}} />);
  const field = (name: string) => screen.getByLabelText<HTMLInputElement>(`Message ${name}`);
  // Until it is known, nothing can be sent.
  expect(field('lost').readOnly).toBe(true);
  for (const name of ['arrived', 'lost']) await vi.waitFor(() => expect(field(name).readOnly).toBe(false));
  expect([field('arrived').value, field('lost').value]).toEqual(['', 'lost']);
});
