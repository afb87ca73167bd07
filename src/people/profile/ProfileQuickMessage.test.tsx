/*
 * Checks what the quick message field holds, and whether its sender is led on, when the answer to
 * a message comes late. The first test starts from deliveries that a reload left in
 * sessionStorage, with a mocked history to compare them with. The second holds back the answer of
 * sendDm, acts in between and then lets it through.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { CurrentUser } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import { ProfileQuickMessage } from './ProfileQuickMessage';

afterEach(cleanup);

test('whoever reloads before the answer comes is not offered the words again that have arrived', async () => {
  useAuthStore.setState({ user: { id: 'ann' } as CurrentUser });
  // Each person gets two drafts, under the keys that the component builds from the user id: the
  // text in the field and the record of its delivery.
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
  // Only id 5 comes after the mark of 4, so "lost" here is an earlier message with the same words
  // and does not count as arrived.
  vi.spyOn(api, 'dmHistory').mockResolvedValue([
    { id: 4, authorId: 'ann', content: 'lost' },
    { id: 5, authorId: 'ann', content: 'arrived' },
  ] as DirectMessage[]);
  for (const userId of ['arrived', 'lost'])
    render(<ProfileQuickMessage userId={userId} name={userId} onSent={() => {}} />);
  const field = (name: string) => screen.getByLabelText<HTMLInputElement>(`Message ${name}`);
  const send = screen.getByLabelText<HTMLButtonElement>('Send message to lost');
  // Until it is known, nothing can be sent.
  expect(send.disabled).toBe(true);
  await vi.waitFor(() => expect([send.disabled, field('arrived').value]).toEqual([false, '']));
  expect([field('arrived').value, field('lost').value]).toEqual(['', 'lost']);
});

/**
 * The new value begins with the message sent, so taking out "At eight?" and the space after it
 * leaves "Or nine".
 */
const typeOn = () =>
  fireEvent.input(screen.getByLabelText('Message Ben'), { target: { value: 'At eight? Or nine' } });

// The columns are the name, what happens during the wait, the expected calls of onSent and the
// text left in the field.
test.each([
  ['waits', () => {}, 1, ''],
  ['has begun a sticky note', () => fireEvent.input(document.body), 0, ''],
  ['types on', typeOn, 0, 'Or nine'],
])('once a message has gone on a slow line, whoever %s is led to it %i times', async (_, then, led, left) => {
  let answer = () => {};
  const sendDm = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  useSocialStore.setState({ openDm: async () => 'c1', sendDm, dmMessages: { c1: [] } });
  const onSent = vi.fn();
  render(<ProfileQuickMessage userId="ben" name="Ben" onSent={onSent} />);
  const field = screen.getByLabelText<HTMLInputElement>('Message Ben');
  fireEvent.change(field, { target: { value: 'At eight?' } });
  fireEvent.submit(field);
  // The conversation is opened asynchronously first; before sendDm runs, `answer` is still the
  // empty function and would release nothing.
  await vi.waitFor(() => expect(sendDm).toHaveBeenCalled());
  then();
  await act(async () => answer());
  expect(field.value).toBe(left);
  expect(onSent).toHaveBeenCalledTimes(led);
});
