/*
 * Checks when the member menu closes, stays open or blocks an entry, mostly around answers that
 * arrive late. The tests render the real menu and steer it through the real stores, replacing
 * single actions or state by setState. Promises that a test resolves by hand stand in for a slow
 * server, so that it can look at the menu before and after the answer.
 */
import { act, cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { MemberMenu } from './MemberMenu';

// This only unmounts; the stores live outside the components and keep what a test has set.
afterEach(cleanup);

it('closes once two people are friends, before a second press of "Accept" would call', async () => {
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  useSocialStore.setState({ friends: [], pending: [{ user: person, direction: 'incoming' } as never] });
  const onClose = vi.fn();
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu person={person} x={0} y={0} onClose={onClose} onProfile={nothing} onMessage={nothing} />,
  );
  await menu.findByRole('menuitem', { name: 'Accept friend request' });
  expect(onClose).not.toHaveBeenCalled();
  // The friendship arrives through the store, without a press, so it is the change itself that has
  // to close the menu.
  act(() => useSocialStore.setState({ friends: [person as never], pending: [] }));
  expect(onClose).toHaveBeenCalled();
});

// Only the action of the call store is replaced, so the test fails if the menu refreshes the voice
// store alone.
it.each(['Mute', 'Disable Video'])('"%s" is heard at once in a direct call as well', async (name) => {
  const refreshUserAudio = vi.fn();
  useCallStore.setState({ refreshUserAudio });
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu person={person} x={0} y={0} onClose={nothing} onProfile={nothing} onMessage={nothing} />,
  );
  fireEvent.click(await menu.findByRole('menuitemcheckbox', { name }));
  expect(refreshUserAudio).toHaveBeenCalledWith('june');
});

it('offers no call beside another one, which would never begin', async () => {
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  useSocialStore.setState({ friends: [person as never] });
  useCallStore.setState({ status: 'active' });
  // Registered before anything can fail, so a failed expectation does not leave the active call to
  // later tests.
  onTestFinished(() => useCallStore.setState({ status: 'idle' }));
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu person={person} x={0} y={0} onClose={nothing} onProfile={nothing} onMessage={nothing} />,
  );
  const call = await menu.findByRole('menuitem', { name: 'Call' });
  expect(call.getAttribute('aria-disabled')).toBe('true');
});

it('leaves the next menu open when a slow invitation has arrived', async () => {
  // A Promise runs its callback at once, so answer is already the real resolver when it is called
  // further down.
  let answer = () => {};
  const arrival = new Promise<void>((resolve) => {
    answer = resolve;
  });
  useVoiceInviteStore.setState({ invite: async () => arrival });
  // The invitation is offered only to somebody in a channel, for a person who is not listed there.
  useVoiceStore.setState({ channelId: 'lounge', presence: {} });
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  const onClose = vi.fn();
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu person={person} x={0} y={0} onClose={onClose} onProfile={nothing} onMessage={nothing} />,
  );
  fireEvent.click(await menu.findByRole('menuitem', { name: 'Invite to voice' }));
  // The order matters: the menu goes first and the answer comes after it, as when another menu has
  // been opened meanwhile.
  menu.unmount();
  await act(async () => answer());
  expect(onClose).not.toHaveBeenCalled();
});

it('keeps the keyboard until a new conversation is there, which the channel below would get', async () => {
  let open = () => {};
  const opening = new Promise<void>((resolve) => {
    open = resolve;
  });
  const person = { id: 'june', userName: 'june', displayName: 'June' } as PersonSummary;
  const onClose = vi.fn();
  const nothing = () => undefined;
  const menu = render(
    <MemberMenu
      person={person}
      x={0}
      y={0}
      onClose={onClose}
      onProfile={nothing}
      onMessage={() => opening}
    />,
  );
  fireEvent.click(await menu.findByRole('menuitem', { name: 'Message' }));
  expect(onClose).not.toHaveBeenCalled();
  // The async act lets the code after the await in the menu run before the next check.
  await act(async () => open());
  expect(onClose).toHaveBeenCalled();
});
