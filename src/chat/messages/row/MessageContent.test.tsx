/*
 * Checks that a double click on the words replies only when both of its clicks fell on them.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import '@/core/ui/secondPress';
import type { MessageRecord } from '@/core/wire/messages';
import { MessageContent } from './MessageContent';

test('a double click answers a message, unless its first half was for a menu that lay over it', () => {
  const reply = vi.fn();
  const message = { content: 'Soup?', createdAt: '2020-01-01T20:00:00Z' } as MessageRecord;
  render(
    <>
      <div role="menuitem" tabIndex={-1} />
      <MessageContent
        message={message}
        people={new Map()}
        selfNames={null}
        currentUserId="ada"
        shownUrls={[]}
        onReply={reply}
      />
    </>,
  );
  const text = screen.getByText('Soup?');
  // fireEvent sends just the one event it is asked for, so the whole sequence of a double click is
  // spelled out.
  const doubleClick = (first: Element) => {
    fireEvent.click(first, { detail: 1 });
    fireEvent.click(text, { detail: 2 });
    fireEvent.doubleClick(text, { detail: 2 });
  };
  // This case goes first: the mock is not cleared, and the last check counts every call.
  doubleClick(screen.getByRole('menuitem'));
  expect(reply).not.toHaveBeenCalled();
  doubleClick(text);
  expect(reply).toHaveBeenCalledOnce();
});
