import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import './ScheduledMessageItem';
import { ScheduledMessagesBar } from './ScheduledMessagesBar';

afterEach(cleanup);

test('a scheduled message that is half changed is still so after leaving the channel, and takes no focus', async () => {
  const items = ['Soup', 'Bread', 'Tea'].map((content) => ({ id: content, content, sendAt: '2030-01-01' }));
  const open = () => render(<ScheduledMessagesBar items={items} onChanged={vi.fn()} />);
  const field = () => screen.findByRole('textbox');
  const { unmount } = open();
  fireEvent.click(screen.getByText(/Show/));
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Bread' }));
  fireEvent.change(await field(), { target: { value: 'Bread and butter' } });
  unmount();

  const again = open();
  expect(await field()).toHaveProperty('value', 'Bread and butter');
  expect(document.activeElement).toBe(document.body);
  fireEvent.keyDown(await field(), { key: 'Escape' });
  again.unmount();
  open();
  expect(screen.queryByRole('textbox')).toBeNull();
});
