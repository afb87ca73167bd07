import { useRoomStore } from '@/core/rooms/roomStore';
import { ringOf } from '@/voice/callState';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';

/** Something lies over the room that needs the person: the tablet, a question, a call. */
export function useIsBlocked(): boolean {
  const isAway = useRoomStore((state) => state.tabletOpen || !!state.switchRequest);
  const isCalled = useCallStore((call) => !!ringOf(call) || callFillsWindow(call));
  return isAway || isCalled;
}
