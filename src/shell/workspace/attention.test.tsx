/*
 * Checks, against the real stores, which place counts as watched or read while something lies over
 * it. Both tests start the watcher, focus the window, change store state or render a cover, and
 * then look at the calls to markConvoSeen or at the flags behind watchedPlace and isDmViewVisible.
 * The stores are shared by the tests, so each one sets the state it relies on and stops its
 * watcher at the end.
 */
import { cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { isDmViewVisible, watchedPlace } from '@/core/notifications/coverFlags';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { useCoversPage, useHidesPage } from '@/core/ui/hooks/useCoversPage';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import type { Conversation } from '@/core/wire/social';
import { useDenVisitStore } from '@/den/denVisitStore';
import { GameMediaViewer } from '@/media/games/details/GameMediaViewer';
import { ProfileOverlay } from '@/people/profile/ProfileOverlay';
import { DmPinsPanel } from '@/social/conversation/DmPinsPanel';
import { startAttention } from './attention';
import { HomePlace } from './HomePlace';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

afterEach(cleanup);

/**
 * Every media query matches, so look() takes its phone branches. The listener methods do nothing,
 * which is enough because the layout does not change during a test.
 */
const stubPhone = () =>
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));

it('a conversation behind a phone’s list is not read, nor is it on the way to another one', async () => {
  stubPhone();
  const withPerson = (id: string) => ({ id, user: { id, displayName: id }, lastMessage: '' }) as Conversation;
  const markConvoSeen = vi.fn();
  useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
  useSocialStore.setState({
    conversations: [withPerson('Ben'), withPerson('Theo')],
    // As a call's chat leaves it
    activeConvoId: 'Ben',
    // Does nothing, so the two conversations above stay as they are if the list is loaded.
    load: async () => {},
    // Sets the id and nothing else; the change of activeConvoId is what makes the watcher look
    // again.
    selectConvo: async (activeConvoId) => useSocialStore.setState({ activeConvoId }),
    markConvoSeen,
  });
  const stop = startAttention();
  // Without focus no conversation counts as read, and the test could not tell the two apart.
  fireEvent.focus(window);
  render(<HomePlace onWhatsNew={() => {}} />);
  fireEvent.click(await screen.findByRole('button', { name: /^Theo/ }));
  // Exactly one call, for Theo. Ben is active until the click, so a call for him would mean that
  // he counted as read behind the list, or in the moment between opening the detail and switching.
  expect(markConvoSeen.mock.calls).toEqual([['Theo']]);
  stop();
});

const BEN = { id: 'ben', displayName: 'Ben' } as PersonSummary;
// Each row holds a name for the title, a function that puts the cover up and one that takes it
// away. What was rendered, hooks included, is taken away by unmounting it with cleanup.
it.each([
  ['a phone’s list', () => useWorkspaceStore.setState({ navOpen: true }), closeDrawers],
  ['a phone’s members', () => useWorkspaceStore.setState({ membersOpen: true }), closeDrawers],
  [
    'the door of a Den',
    () => useDenVisitStore.setState({ open: { id: 'ben', name: 'Ben' } }),
    useDenVisitStore.getState().close,
  ],
  ['the settings', () => void renderHook(useCoversPage), cleanup],
  ['a photo or a film’s page', () => void renderHook(() => useHidesPage('all')), cleanup],
  [
    'a conversation’s pins',
    () =>
      void render(
        <DmPinsPanel
          anchor={{ current: document.body }}
          conversationId="ben"
          other={BEN}
          onClose={() => {}}
          onJump={() => {}}
        />,
      ),
    cleanup,
  ],
  [
    'a game’s pictures',
    () =>
      void render(
        <GameMediaViewer
          name="Deepline"
          items={[{ kind: 'shot', url: '/deepline.jpg', label: 'Screenshot 1' }]}
          position={0}
          onMove={() => {}}
          onClose={() => {}}
          onYouTube={() => {}}
        />,
      ),
    cleanup,
  ],
  [
    'a profile',
    () => void render(<ProfileOverlay person={BEN} isSelf={false} onClose={() => {}} />),
    cleanup,
  ],
])('what comes below %s is unread until that is closed', (_, open, close) => {
  stubPhone();
  // The selected id has to be in the layout as a text channel, or the watched place would be null
  // even with nothing above it.
  const value = { channels: [{ id: 'general', type: 'Text' } as Channel], categories: [] };
  vi.spyOn(serverLayout, 'get').mockReturnValue({ state: 'ready', value, reload: async () => {} });
  useServersStore.setState({ currentId: 'home' });
  useSocialStore.setState({ activeConvoId: 'ben' });
  // On a phone homeDetail has to be true, since otherwise Home's list hides the conversation and
  // 'ben' could not be the watched place.
  useWorkspaceStore.setState({ homeDetail: true, selection: { serverId: 'home', channelId: 'general' } });
  const stop = startAttention();
  fireEvent.focus(window);
  // With homeShown true the watched place is the conversation 'ben', with false it is the channel
  // 'general'. The DM view is visible only in the first case, so homeShown doubles as the expected
  // second value.
  for (const [homeShown, place] of [
    [true, 'ben'],
    [false, 'general'],
  ] as const) {
    useWorkspaceStore.setState({ homeShown });
    expect([watchedPlace(), isDmViewVisible()]).toEqual([place, homeShown]);
    open();
    expect([watchedPlace(), isDmViewVisible()]).toEqual([null, false]);
    close();
    expect(watchedPlace()).toBe(place);
  }
  stop();
});
