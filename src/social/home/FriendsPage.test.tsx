import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import { FriendsPage } from './FriendsPage';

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
