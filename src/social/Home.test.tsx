/*
 * Checks that Home does nothing behind the back of somebody who has left a page while an answer
 * was on its way. Each slow case presses a button, changes the navigation or unmounts Home, and
 * only then lets the held promise resolve. The last test covers the reverse, where focus within
 * the main column has to mark it as the one to show.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import type { WatchCollection } from '@/core/wire/watch';
import { watchApi } from '@/media/watch/watchApi';
import { useCallStore } from '@/voice/callStore';
import { Home, type HomeProps } from './Home';

afterEach(cleanup);

/**
 * The cast lets a test give only the props that the pages it shows make use of.
 */
const home = (navigation: HomeProps['navigation']) => (
  <Home
    {...({ currentUser: { id: 'ben' }, usersById: new Map(), hub: {} } as unknown as HomeProps)}
    navigation={navigation}
  />
);
/**
 * The starting point on a phone: the main column stands in place of the list.
 */
const phone = { section: 'friends', mobileDetail: true, setSection() {}, setMobileDetail() {} } as const;

// The last column is the navigation after leaving, and null stands for Home being gone altogether.
it.each([
  ['begins no call that a phone’s "Back" has left', 'Call Ada', { ...phone, mobileDetail: false }],
  ['opens no conversation that a phone’s "Back" has left', 'Message Ada', { ...phone, mobileDetail: false }],
  ['opens no conversation over another page', 'Message Ada', { ...phone, section: 'bots' as const }],
  ['opens no conversation for those who went to a server', 'Message Ada', null],
])('%s on a slow line', async (_, button, left) => {
  // Every media query matches, so Home takes its phone layout.
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const ada = { id: 'ada', userName: 'ada', displayName: 'Ada' } as PersonSummary;
  let open = (_id: string) => {};
  const [startCall, selectConvo] = [vi.fn(), vi.fn()];
  usePresenceStore.setState({ online: ['ada'] });
  useCallStore.setState({ startCall });
  useSocialStore.setState({
    friends: [ada],
    // Home loads friends as it mounts; the empty stub keeps the list given above.
    load: async () => {},
    openDm: () => new Promise((resolve) => (open = resolve)),
    selectConvo,
  });
  const { rerender, unmount } = render(home(phone));
  fireEvent.click(await screen.findByRole('button', { name: button }));
  // A rerender moves the shown page from 'friends' to null or 'bots', which no longer equals the
  // page the press came from. After an unmount that value stays 'friends', so there only the check
  // for being open can stop the answer.
  if (left) rerender(home(left));
  else unmount();
  await act(async () => open('dm'));
  expect(startCall).not.toHaveBeenCalled();
  expect(selectConvo).not.toHaveBeenCalled();
});

it('opens no tracker that a phone’s "Back" has left, and keeps the page', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const entry = {
    id: 'e',
    kind: 'movie',
    tmdbId: null,
    title: 'Night Train',
    status: 'watching',
    genres: [],
  };
  const trips = { id: 'c', name: 'Trips', description: '', entries: [entry] } as unknown as WatchCollection;
  vi.spyOn(watchApi, 'configured').mockResolvedValue({ configured: false });
  vi.spyOn(watchApi, 'library').mockResolvedValue([trips]);
  vi.spyOn(watchApi, 'lists').mockResolvedValue([]);
  let answer = () => {};
  const list = vi.spyOn(watchApi, 'list');
  // The detail request hangs until `answer` is called, which resolves it with the collection.
  list.mockReturnValue(new Promise((resolve) => (answer = () => resolve(trips))));
  const watch = { ...phone, section: 'watch' } as const;
  const { rerender } = render(home(watch));
  fireEvent.click(await screen.findByRole('button', { name: 'Track progress' }));
  // The request has to be under way before the page is left, else the test would pass without a
  // late answer.
  await vi.waitFor(() => expect(list).toHaveBeenCalled());
  // The section stays 'watch', so its page is hidden and not unmounted.
  rerender(home({ ...watch, mobileDetail: false }));
  await act(async () => answer());
  expect(screen.queryByRole('dialog')).toBeNull();
  // Coming back shows that the collection is still open, and that the late answer has not left a
  // dialog waiting behind the list.
  rerender(home(watch));
  expect(await screen.findByRole('heading', { name: 'Trips' })).toBeTruthy();
  expect(screen.queryByRole('dialog')).toBeNull();
});

it('keeps whoever writes in a window of Watch there while they turn their phone upright', async () => {
  // No media query matches, so this is the wide layout, in which focus sets the detail flag.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  vi.spyOn(watchApi, 'library').mockResolvedValue([]);
  const setMobileDetail = vi.fn();
  render(home({ ...phone, section: 'watch', setMobileDetail }));
  fireEvent.click(await screen.findByRole('radio', { name: 'My collections' }));
  fireEvent.click(await screen.findByRole('button', { name: 'New collection' }));
  await screen.findByRole('dialog');
  // `fireEvent.click` moves no focus by itself, so the call comes from focus landing in the
  // dialog. React passes that up the component tree to the main column's handler.
  expect(setMobileDetail).toHaveBeenCalledWith(true);
});
