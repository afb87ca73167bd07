/*
 * Checks that a pin item keeps the meaning it had when the menu opened.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ContextMenu } from '@/core/ui/ContextMenu';
import type { MessageRecord } from '@/core/wire/messages';
import { MessageMenuItems } from './MessageMenuItems';
import type { RowActions } from './rowActions';

afterEach(cleanup);

test('“Pin message” pins also what somebody else pins while the menu is open', async () => {
  const onTogglePin = vi.fn();
  // With isDirect left out this is a channel's menu, where pinning is offered because onTogglePin
  // is there.
  const actions = { onTogglePin } as Partial<RowActions> as RowActions;
  const menu = (isPinned: boolean) => (
    <ContextMenu label="Message" x={0} y={0} onClose={() => {}}>
      <MessageMenuItems message={{ id: 1, isPinned } as MessageRecord} own={false} actions={actions} />
    </ContextMenu>
  );
  const { rerender } = render(menu(false));
  const item = await screen.findByRole('menuitem', { name: 'Pin message' });
  // The rerender keeps the mounted component and its state, so the item found before is still the
  // one to click.
  rerender(menu(true));
  fireEvent.click(item);
  expect(onTogglePin).toHaveBeenCalledWith(expect.objectContaining({ isPinned: false }));
});
