import { isWindowFocused } from '@/core/notifications/windowFocus';
import { useRoomStore } from '@/core/rooms/roomStore';
import { ringOf } from '@/voice/callState';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';

type Rooms = ReturnType<typeof useRoomStore.getState>;
type Call = ReturnType<typeof useCallStore.getState>;

const isAway = ({ tabletOpen, switchRequest }: Rooms) => tabletOpen || !!switchRequest;
const isCalled = (call: Call) => !!ringOf(call) || callFillsWindow(call);

/** Something lies over the room that needs the person: the tablet, a question, a call. */
export function useIsBlocked(): boolean {
  const away = useRoomStore(isAway);
  const called = useCallStore(isCalled);
  return away || called;
}

/** Whether the person sees what happens in the room just now. */
export const isWatchingRoom = (): boolean =>
  isWindowFocused() && !isAway(useRoomStore.getState()) && !isCalled(useCallStore.getState());
