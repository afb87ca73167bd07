/*
 * Checks which conversation counts as watched while a drawer opens, closes or stops being one. The
 * stores are filled before startAttention runs, and each step then changes the workspace store or
 * the width and reads the result at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isDmViewVisible, watchedPlace } from '@/core/notifications/coverFlags';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { Channel } from '@/core/wire/servers';
import { startAttention } from './attention';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

let width = 0;
let stop = () => {};

beforeEach(() => {
  // Reads every query as a maximum width: for '(max-width: 1200px)' a width of 1000 matches and
  // 1440 does not.
  vi.stubGlobal('matchMedia', (query: string) => ({ matches: width <= Number(/\d+/.exec(query)) }));
  const channels = [{ id: 'general', type: 'Text' } as Channel];
  const value = { channels, categories: [] };
  vi.spyOn(serverLayout, 'get').mockReturnValue({ state: 'ready', value, reload: async () => {} });
  useServersStore.setState({ currentId: 'home' });
  useSocialStore.setState({ activeConvoId: 'ben' });
  useWorkspaceStore.setState({ selection: { serverId: 'home', channelId: 'general' } });
  window.dispatchEvent(new Event('focus'));
  stop = startAttention();
});

afterEach(() => {
  stop();
  closeDrawers();
  vi.unstubAllGlobals();
});

test.each([
  ['navOpen', 390, 844],
  ['membersOpen', 1000, 1440],
] as const)('what comes below a drawer (%s) is unread until that is closed', (drawer, narrow, wide) => {
  width = narrow;
  for (const [homeShown, place] of [
    [true, 'ben'],
    [false, 'general'],
  ] as const) {
    useWorkspaceStore.setState({ homeShown });
    expect([watchedPlace(), isDmViewVisible()]).toEqual([place, homeShown]);
    useWorkspaceStore.setState({ [drawer]: true });
    // Under an open drawer no place is watched, neither the direct conversation nor the channel.
    expect([watchedPlace(), isDmViewVisible()]).toEqual([null, false]);
    closeDrawers();
    expect(watchedPlace()).toBe(place);
  }

  // In a wider window, the same stands beside the conversation.
  useWorkspaceStore.setState({ [drawer]: true });
  // Changing the variable tells nobody; the resize event makes the width count. The loop ended in
  // the server, so 'general' is expected.
  width = wide;
  window.dispatchEvent(new Event('resize'));
  expect(watchedPlace()).toBe('general');
});
