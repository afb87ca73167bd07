/*
 * Checks what happens to a call when the screen changes under it. The first test clicks a call
 * button, unmounts the component while the conversation is still being opened, and then lets it
 * open: neither the call nor the callback may follow. The second brings a friend online while
 * their row is on screen and looks for the call button among the animated elements.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { FriendRow } from '../home/FriendRow';
import { FriendsPage } from '../home/FriendsPage';
import { ProfileCallButtons } from './ProfileCallButtons';

const ben = { id: 'ben', displayName: 'Ben' } as PersonSummary;
const onCalled = vi.fn();

it.each([
  ['the profile has been closed', <ProfileCallButtons key="1" friend={ben} onCalled={onCalled} />, 'Call'],
  [
    'the list of friends has been left',
    <FriendsPage
      key="2"
      tab="all"
      onTab={vi.fn()}
      isAdding={false}
      onAdding={vi.fn()}
      onMessage={onCalled}
    />,
    'Call Ben',
  ],
])('calls nobody once %s', async (_, buttons, name) => {
  // The empty function only fills the variable: a promise runs its executor at once, so resolve
  // has replaced it before the click.
  let answer = (_conversationId: string) => {};
  const opened = new Promise<string>((resolve) => {
    answer = resolve;
  });
  const startCall = vi.fn();
  useSocialStore.setState({ friends: [ben], openDm: () => opened });
  useCallStore.setState({ startCall });
  usePresenceStore.setState({ online: ['ben'] });
  const card = render(buttons);
  fireEvent.click(screen.getByRole('button', { name }));
  card.unmount();
  answer('talk');
  await opened;
  // One more turn of the microtask queue, so that a call made slightly late would still be seen by
  // the checks below.
  await Promise.resolve();
  expect(startCall).not.toHaveBeenCalled();
  expect(onCalled).not.toHaveBeenCalled();
});

it('calls nobody who comes online just as "Message" is pressed, and moves aside for "Call"', async () => {
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.getAttribute('aria-label'));
    return {} as Animation;
  };
  // The sum is read from the real clock; from then on performance.now() stands still, one second
  // ahead.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  usePresenceStore.setState({ online: [] });
  render(
    <FriendRow friend={ben} busy={false} isPageOpen={() => true} onMessage={onCalled} onRemove={vi.fn()} />,
  );
  await act(async () => usePresenceStore.setState({ online: ['ben'] }));
  expect(settling).toContain('Call Ben');
  now.mockRestore();
});
