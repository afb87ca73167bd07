import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useSocialStore } from '@/core/social/socialStore';
import { FriendsPage } from './FriendsPage';

afterEach(cleanup);

it('keeps the next name that is typed while a request is on its way', async () => {
  let answer = (_refusal: null) => {};
  useSocialStore.setState({ sendRequest: () => new Promise((resolve) => (answer = resolve)) });
  render(<FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />);
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: "Friend's username" });
  for (const next of ['finn', '']) {
    fireEvent.change(field, { target: { value: 'dan' } });
    fireEvent.click(screen.getByRole('button', { name: 'Send request' }));
    if (next) fireEvent.change(field, { target: { value: next } });
    await act(async () => answer(null));
    expect(field.value).toBe(next);
  }
});

it('says on the page that nobody has the name, when its writer has gone elsewhere', async () => {
  let answer = (_refusal: string) => {};
  useSocialStore.setState({ sendRequest: () => new Promise((resolve) => (answer = resolve)) });
  const { unmount } = render(
    <FriendsPage tab="all" onTab={vi.fn()} isAdding={false} onAdding={vi.fn()} onMessage={vi.fn()} />,
  );
  fireEvent.change(screen.getByLabelText("Friend's username"), { target: { value: 'bne' } });
  fireEvent.click(screen.getByRole('button', { name: 'Send request' }));
  unmount();
  await act(async () => answer('Nobody is called bne.'));
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Nobody is called bne.' }]);
});
