import { useRoomStore } from '@/core/rooms/roomStore';
import { lazyPanel } from '@/core/ui/lazyPanel';

const SwitchQuestion = lazyPanel(() => import('./SwitchQuestion').then((module) => module.SwitchQuestion));

/** Asks before a room is left for another place. */
export function RoomSwitchDialog() {
  const request = useRoomStore((state) => state.switchRequest);
  return request && <SwitchQuestion {...request} />;
}
