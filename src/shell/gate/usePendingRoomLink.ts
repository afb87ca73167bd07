import { useEffect } from 'react';
import { api } from '@/core/api/api';
import { friendlyErrorText, useAuthStore } from '@/core/auth/authStore';
import { onPageEvent } from '@/core/pageEvents';
import { densAvailable } from '@/core/rooms/roomStore';
import { useDenVisitStore } from '@/den/denVisitStore';
import { takePendingRoomLink } from '../start/pendingRoomLink';

/** Redeems the invitation that this page was opened with, once its visitor has arrived, and those pressed later. */
export function usePendingRoomLink(enabled: boolean): void {
  useEffect(() => {
    const token = enabled ? takePendingRoomLink() : null;
    if (token) void redeem(token);
    if (enabled) return onPageEvent('velmora:open-room-link', (pressed) => void redeem(pressed, true));
  }, [enabled]);
}

/** One's own link leads home when it is pressed; opening the page with it only checks it. */
async function redeem(token: string, visitsOwn = false): Promise<void> {
  try {
    const { ownerId, ownerName } = await api.joinRoomLink(token);
    if (ownerId === useAuthStore.getState().user?.id && !visitsOwn) return;
    if (densAvailable) useDenVisitStore.getState().visit(ownerId, ownerName);
    else alert(`You are now friends with ${ownerName}. Open Velmora on a computer to visit their room.`);
  } catch (error) {
    alert(friendlyErrorText(error, 'This room link did not work.'));
  }
}
