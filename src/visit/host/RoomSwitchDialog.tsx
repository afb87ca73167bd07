import { useRoomStore } from '@/core/rooms/roomStore';
import { lazyScreen } from '@/core/ui/lazyPanel';

const SwitchQuestion = lazyScreen(() => import('./SwitchQuestion').then((module) => module.SwitchQuestion));

/** Asks before a room is left for another place. */
export function RoomSwitchDialog() {
  const request = useRoomStore((state) => state.switchRequest);
  return request && <SwitchQuestion {...request} />;
}
