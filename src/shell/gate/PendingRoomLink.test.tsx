import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { sendPageEvent } from '@/core/pageEvents';
import { Dialog } from '@/core/ui/Dialog';
import { useDenVisitStore } from '@/den/denVisitStore';
import { capturePendingRoomLink } from '../start/pendingRoomLink';
import { PendingRoomLink } from './PendingRoomLink';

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
  await vi.waitFor(() => expect(visit).toHaveBeenCalledWith('ben', 'Ben'));
  expect(close).toHaveBeenCalledOnce();
});

test('a room link in a tab that was opened for later leads nowhere before somebody looks at it', async () => {
  const join = vi.spyOn(api, 'joinRoomLink').mockReset().mockRejectedValue(new Error('No line.'));
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  history.replaceState(null, '', '/?room=token');
  capturePendingRoomLink();
  render(<PendingRoomLink />);
  expect(join).not.toHaveBeenCalled();
  hidden.mockRestore();
  await act(async () => document.dispatchEvent(new Event('visibilitychange')));
  expect(join).toHaveBeenCalledExactlyOnceWith('token');
});
