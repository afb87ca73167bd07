/*
 * Checks that a slow answer takes people somewhere only if they have stayed where they were and
 * written nothing. The first table calls staysDuring itself; the others go through openDmWithUser,
 * with openDm replaced by a promise that the test settles. The order is the same throughout: ask,
 * let the person act, then answer.
 */
import { fireEvent } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { HomeSection } from '@/social/Home';
import { openDmWithUser } from './navigation';
import { staysDuring } from './staysDuring';
import { openChannel, useWorkspaceStore } from './workspaceStore';

const goHome = (homeSection: HomeSection) => useWorkspaceStore.setState({ homeShown: true, homeSection });
/**
 * Starts with the tablet in hand, so that closing it changes the place to the room.
 */
const takeTablet = () =>
  useRoomStore.setState({ room: { id: 'sofa', name: 'Sofa', close() {} }, tabletOpen: true });

// The stores are shared by the cases, and a room left open could decide the place in the next one.
afterEach(() => useRoomStore.setState({ room: null }));

// The optional last column prepares a place other than the channel "general", from which the act
// then leads away.
test.each<[string, () => void, boolean, start?: () => void]>([
  ['waits', () => {}, true],
  ['writes', () => fireEvent.input(document.body), false],
  ['goes to another channel', () => openChannel('games'), false],
  ['follows another link', () => void staysDuring(new Promise(() => {})), false],
  ['takes a call', () => sendPageEvent('velmora:talk-begins', 'call'), false],
  ['goes Home', () => goHome('hub'), false],
  ['goes to another page of Home', () => goHome('games'), false, () => goHome('hub')],
  ['puts the tablet away', () => useRoomStore.getState().closeTablet(), false, takeTablet],
])('a slow answer that would lead elsewhere finds whoever %s', async (_what, act, isHere, start) => {
  useServersStore.setState({ currentId: 'cabin' });
  useSocialStore.setState({ activeConvoId: null });
  openChannel('general');
  start?.();
  let answer = () => {};
  // Both the executor and staysDuring run at once up to their first wait. So answer is the real
  // resolve, and the place is noted, before act changes anything.
  const staying = staysDuring(new Promise<void>((resolve) => (answer = resolve)));
  act();
  answer();
  expect(await staying).toBe(isHere);
});

// Each row breaks one condition: in the first the menu is still open but the channel has changed,
// in the second the place is the same but the menu is closed.
test.each<[string, () => void, isMenuOpen: boolean]>([
  ['gone to another channel', () => openChannel('games'), true],
  ['closed the menu with "Message"', () => {}, false],
])('a new conversation on a slow line leads nobody away who has %s', async (_what, act, isMenuOpen) => {
  let answer = (_id: string) => {};
  useSocialStore.setState({ openDm: () => new Promise((resolve) => (answer = resolve)) });
  useWorkspaceStore.setState({ homeShown: false });
  openChannel('general');
  const opening = openDmWithUser('june', () => isMenuOpen);
  act();
  answer('with june');
  await opening;
  expect(useWorkspaceStore.getState().homeShown).toBe(false);
});

test.each([
  ['an alert', () => {}, 1],
  ['a notice, while they write', () => fireEvent.input(document.body), 0],
])('whoever can have no conversation with somebody learns it by %s', async (_how, act, alerts) => {
  // The spy outlasts a case, so without the reset the calls of the first row would count in the
  // second.
  const alert = vi.spyOn(window, 'alert').mockReset().mockReturnValue();
  usePageNotices.setState({ notices: [] });
  let answer = (_none: null) => {};
  useSocialStore.setState({ openDm: () => new Promise((resolve) => (answer = resolve)) });
  const opening = openDmWithUser('june');
  act();
  answer(null);
  expect(await opening).toBe(false);
  expect(alert).toHaveBeenCalledTimes(alerts);
  // Exactly one of the two tells them: 1 alert leaves 0 notices, and 0 alerts leave 1.
  expect(usePageNotices.getState().notices).toHaveLength(1 - alerts);
});
