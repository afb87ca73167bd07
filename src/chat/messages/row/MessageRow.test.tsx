import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { MessageRecord } from '@/core/wire/messages';
import { MessageRowMemo } from './MessageRow';
import type { RowActions } from './rowActions';

test('a film between two people plays on while its words are changed', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const message = {
    ...{ id: 1, authorId: 'ada', content: 'The lake', createdAt: '2020-01-01T20:00:00Z' },
    ...{ replyToId: null, reactions: [], attachmentUrl: '/lake.mp4', attachmentType: 'video/mp4' },
  } as unknown as MessageRecord;
  const row = (edit?: { text: string }) => (
    <MessageRowMemo
      message={message}
      usersById={new Map()}
      repliedWords={null}
      selfNames={null}
      currentUserId="ada"
      edit={edit as never}
      actions={{ isDirect: true } as RowActions<MessageRecord>}
      grouped
      pickerOpen={false}
    />
  );
  const { container, rerender, getByRole } = render(row());
  const film = await vi.waitUntil(() => container.querySelector('video'));
  rerender(row({ text: 'The lake at dusk' }));
  getByRole('textbox');
  expect(container.querySelector('video')).toBe(film);
});
