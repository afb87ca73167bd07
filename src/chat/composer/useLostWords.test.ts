import { renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel, Server } from '@/core/wire/servers';
import { draftFor } from './draft';
import { useLostWords } from './useLostWords';

beforeEach(async () => {
  usePageNotices.setState({ notices: [] });
  useServersStore.setState({ servers: [{ id: 'club' } as Server] });
  useChatStore.getState().registerChannels('club', ['plans']);
  vi.spyOn(api, 'serverChannels').mockResolvedValue([{ id: 'plans' } as Channel]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  await serverLayout.load('club');
});

const place = { channelId: 'plans', channelName: 'plans', draft: 'plans' };
const words = '#plans takes no messages any more: You were writing: “Shall we”';

test.each([
  ['leaves it', () => undefined, []],
  ['sees it deleted', () => serverLayout.edit('club', (all) => ({ ...all, channels: [] })), [words]],
  ['is removed from the server', () => useServersStore.setState({ servers: [] }), [words]],
  ['sees it made a table', (showTable: () => void) => showTable(), [words]],
])(
  'whoever writes in a channel and %s is shown their words unless they are still there',
  (_, happen, told) => {
    draftFor('plans').write('Shall we ');
    const { rerender, unmount } = renderHook((isChat: boolean) => useLostWords({ ...place, isChat }), {
      initialProps: true,
    });
    happen(() => rerender(false));
    unmount();
    expect(usePageNotices.getState().notices.map(({ title, body }) => `${title}: ${body}`)).toEqual(told);
  },
);
