import { useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { friendlyErrorText, useAuthStore } from '@/core/auth/authStore';
import { onPageEvent } from '@/core/pageEvents';
import { densAvailable } from '@/core/rooms/roomStore';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { useDenVisitStore } from '@/den/denVisitStore';
import { takePendingRoomLink } from '../start/pendingRoomLink';

interface Outcome {
  title: string;
  text: string;
  /** The room is there, though not for this device. */
  isElsewhere?: boolean;
}

/**
 * Says something only where no room opens. One's own link leads home when it is pressed; opening the page with it only
 * checks it.
 */
async function redeem(token: string, visitsOwn = false): Promise<Outcome | undefined> {
  try {
    const { ownerId, ownerName } = await api.joinRoomLink(token);
    if (ownerId === useAuthStore.getState().user?.id && !visitsOwn) return undefined;
    if (densAvailable) {
      void useDenVisitStore.getState().visit(ownerId, ownerName);
      return undefined;
    }
    const text = `You are now friends with ${ownerName}. Open Velmora on a computer to visit their room.`;
    return { title: `${ownerName}'s room`, text, isElsewhere: true };
  } catch (error) {
    return { title: 'Room link', text: friendlyErrorText(error, 'This room link did not work.') };
  }
}

/** Follows the room link that the page was opened with, once its visitor has arrived, and those pressed later. */
export function PendingRoomLink() {
  const [outcome, setOutcome] = useState<Outcome>();
  const close = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    const token = takePendingRoomLink();
    if (token) void redeem(token).then(setOutcome);
    return onPageEvent('velmora:open-room-link', (pressed) => void redeem(pressed, true).then(setOutcome));
  }, []);
  if (!outcome) return null;
  const leave = () => setOutcome(undefined);
  return (
    <Dialog title={outcome.title} mark="prompt-overlay" onClose={leave} initialFocus={close}>
      <p role="alert">{outcome.text}</p>
      <DialogActions>
        <Button ref={close} onClick={leave}>
          Close
        </Button>
        {outcome.isElsewhere && (
          <Button variant="primary" disabled title="Rooms are available on the desktop app">
            Open on desktop
          </Button>
        )}
      </DialogActions>
    </Dialog>
  );
}
