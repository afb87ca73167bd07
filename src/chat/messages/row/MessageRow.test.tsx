/*
 * Checks that opening the edit box keeps the film and the link card of a message mounted, in
 * direct chats and in channels alike.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { MessageRecord } from '@/core/wire/messages';
import { MessageRowMemo } from './MessageRow';
import type { RowActions } from './rowActions';

afterEach(cleanup);

test.each([
  ['between two people', true],
  ['in a channel', false],
])('a film and a link %s play on while the words are changed', async (_where, isDirect) => {
  // The preview request fails, so the card awaited below has to appear without its answer.
  vi.spyOn(api, 'unfurl').mockRejectedValue(new Error('404'));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      /**
       * Reports no sizes; it only lets components create and use an observer.
       */
      observe() {}
      disconnect() {}
    },
  );
  const message = {
    ...{ id: 1, authorId: 'ada', content: 'https://youtu.be/aqz-KE-bpKQ', createdAt: '2020-01-01T20:00:00Z' },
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
      actions={{ isDirect } as RowActions<MessageRecord>}
      grouped
      pickerOpen={false}
    />
  );
  const { container, rerender, getByRole } = render(row());
  // The players and cards are loaded lazily and appear some time after the first render.
  const find = (what: string) => vi.waitUntil(() => container.querySelector(what), { timeout: 10_000 });
  const film = await find('video');
  const linked = await find('.link-embeds section');
  rerender(row({ text: 'The lake at dusk' }));
  getByRole('textbox');
  // toBe compares the nodes themselves: a new element that looked the same would play from the
  // start.
  expect(container.querySelector('video')).toBe(film);
  expect(container.querySelector('.link-embeds section')).toBe(linked);
  // Between two people LinkEmbeds is told to hide; in a channel the whole body is hidden.
  expect(linked.closest('[hidden]')).not.toBeNull();
});
