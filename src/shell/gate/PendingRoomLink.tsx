import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { friendlyErrorText, useAuthStore } from '@/core/auth/authStore';
import { showOnPage } from '@/core/notifications/pageNotices';
import { onPageEvent } from '@/core/pageEvents';
import { densAvailable } from '@/core/rooms/roomStore';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { leaveWindows } from '@/core/ui/leaveWindows';
import { useDenVisitStore } from '@/den/denVisitStore';
import { takePendingRoomLink } from '../start/pendingRoomLink';
import { staysDuring } from '../workspace/staysDuring';
import type { RoomLinkDialogProps } from './RoomLinkDialog';

const RoomLinkDialog = lazyPanel<RoomLinkDialogProps>(() =>
  import('./RoomLinkDialog').then((module) => module.RoomLinkDialog),
);

type Outcome = Omit<RoomLinkDialogProps, 'onClose'>;

/**
 * Says something only where no room opens. One's own link leads home when it is pressed; opening the page with it only
 * checks it.
 */
async function redeem(token: string, visitsOwn = false): Promise<Outcome | undefined> {
  const joining = api.joinRoomLink(token);
  const isHere = await staysDuring(joining.catch(() => undefined));
  // A late dialog would get the rest of what somebody writes.
  const say = (outcome: Outcome) =>
    isHere ? outcome : void showOnPage({ title: outcome.title, body: outcome.text });
  try {
    const { ownerId, ownerName } = await joining;
    if (ownerId === useAuthStore.getState().user?.id && !visitsOwn) return undefined;
    if (densAvailable) {
      // Their microphone would open in there, and a thread that the link stood in would cover the room.
      if (isHere) leaveWindows(() => void useDenVisitStore.getState().visit(ownerId, ownerName));
      return undefined;
    }
    const text = `You are now friends with ${ownerName}. Open Velmora on a computer to visit their room.`;
    return say({ title: `${ownerName}'s room`, text, isElsewhere: true });
  } catch (error) {
    return say({ title: 'Room link', text: friendlyErrorText(error, 'This room link did not work.') });
  }
}

/** Follows the room link that the page was opened with, once its visitor has arrived, and those pressed later. */
export function PendingRoomLink() {
  const [outcome, setOutcome] = useState<Outcome>();
  const isVisible = useDocumentVisible();
  useEffect(() => {
    // A link pressed by the middle button opens a tab for later, in which nobody expects to be heard yet.
    const token = isVisible && takePendingRoomLink();
    if (token) void redeem(token).then(setOutcome);
  }, [isVisible]);
  useEffect(
    () => onPageEvent('velmora:open-room-link', (pressed) => void redeem(pressed, true).then(setOutcome)),
    [],
  );
  return outcome && <RoomLinkDialog {...outcome} onClose={() => setOutcome(undefined)} />;
}
