import { useRoomStore } from '@/core/rooms/roomStore';
import { useCallStore } from '@/voice/callStore';

/** Something lies over the room that needs the person: the tablet, a question, a call. */
export function useIsBlocked(): boolean {
  const isAway = useRoomStore((state) => state.tabletOpen || !!state.switchRequest);
  const isCalled = useCallStore(
    ({ status, docked, minimized }) =>
      status === 'incoming' || status === 'outgoing' || (status === 'active' && !docked && !minimized),
  );
  return isAway || isCalled;
}
