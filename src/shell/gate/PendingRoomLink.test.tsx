/*
 * Checks what a room link does when it is pressed on the page and when the page was opened with
 * it. The join request is a spy that succeeds, fails or stays open as each test needs, and the
 * outcome is read from the visit call, the dialog or the page notices.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { sendPageEvent } from '@/core/pageEvents';
import { Dialog } from '@/core/ui/Dialog';
import { useDenVisitStore } from '@/den/denVisitStore';
import { capturePendingRoomLink } from '../start/pendingRoomLink';
import { PendingRoomLink } from './PendingRoomLink';

// Unmounting also ends the component's subscription, which would otherwise hear the next test's
// page event.
afterEach(cleanup);

test('a room link that is pressed in a thread opens no room behind it', async () => {
  vi.spyOn(api, 'joinRoomLink').mockResolvedValue({ ownerId: 'ben', ownerName: 'Ben' } as never);
  const close = vi.fn();
  const visit = vi.fn(async () => undefined);
  useDenVisitStore.setState({ visit });
  render(
    <>
      <PendingRoomLink />
      <Dialog title="Thread" mark="pins-overlay" onClose={close}>
        Come over
      </Dialog>
    </>,
  );
  sendPageEvent('velmora:open-room-link', 'token');
  // The visit comes only after several promises have settled, and sending the event returns none
  // to await.
  await vi.waitFor(() => expect(visit).toHaveBeenCalledWith('ben', 'Ben'));
  expect(close).toHaveBeenCalledOnce();
});

test('a room link in a tab that was opened for later leads nowhere before somebody looks at it', async () => {
  // Drops calls that an earlier test left on the same spy, so the counts below begin at zero.
  const join = vi.spyOn(api, 'joinRoomLink').mockReset().mockRejectedValue(new Error('No line.'));
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  history.replaceState(null, '', '/?room=token');
  capturePendingRoomLink();
  render(<PendingRoomLink />);
  expect(join).not.toHaveBeenCalled();
  hidden.mockRestore();
  // Restoring the getter fires no event, so the change has to be announced by hand.
  await act(async () => document.dispatchEvent(new Event('visibilitychange')));
  expect(join).toHaveBeenCalledExactlyOnceWith('token');
});

test('whoever writes on while a room link fails is told so beside that, and keeps the keyboard', async () => {
  let fail = (_reason: Error) => {};
  vi.spyOn(api, 'joinRoomLink').mockReturnValue(
    new Promise((_, reject) => {
      fail = reject;
    }),
  );
  render(<PendingRoomLink />);
  sendPageEvent('velmora:open-room-link', 'old');
  // Input while the request is open counts as writing on, which turns the outcome from a dialog
  // into a notice.
  fireEvent.input(document.body);
  await act(async () => fail(new Error('No line.')));
  const { notices } = usePageNotices.getState();
  expect(notices).toMatchObject([{ title: 'Room link' }]);
  expect(screen.queryByRole('dialog')).toBeNull();
});
