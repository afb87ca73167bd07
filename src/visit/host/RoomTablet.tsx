import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { cx } from '@/core/ui/cx';
import { hasLostField } from '@/core/ui/focusReturn';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { useLastFocus } from '../useLastFocus';

interface RoomTabletProps {
  className: string;
  onHome: () => void;
  onServers: () => void;
  onSettings: () => void;
  children: ReactNode;
}

const TabletBar = lazyPanel(() => import('./TabletBar').then((module) => module.TabletBar));

/**
 * Around the whole workspace, which people in a room hold in their hands as a tablet. The element stays the same in
 * and out of rooms, or everything in it would start anew.
 */
export function RoomTablet({ className, children, ...actions }: RoomTabletProps) {
  const frame = useRef<HTMLDivElement>(null);
  const lastFocus = useLastFocus(frame);
  const inRoom = useRoomStore((state) => state.room !== null);
  const isOpen = useRoomStore((state) => state.room !== null && state.tabletOpen);
  const isAway = inRoom && !isOpen;

  // Before the fields and buttons in it ask for the focus: what is hidden gets none.
  useLayoutEffect(() => {
    document.body.classList.toggle('room-workspace-active', inRoom);
    document.body.classList.toggle('room-tablet-visible', isOpen);
  }, [inRoom, isOpen]);
  // Whoever has left the room goes on where they were, such as in a message begun on the tablet. A room can also close
  // under somebody who writes in it: the rest of their words must not go to another chat, nor turn on the camera.
  useLayoutEffect(() => {
    if (!inRoom && document.activeElement === document.body && !hasLostField())
      lastFocus.current?.focus({ preventScroll: true });
  }, [inRoom]);
  useEffect(() => {
    if (inRoom) TabletBar.preload();
  }, [inRoom]);
  // Nobody sees a voice message that is being recorded there.
  useEffect(() => {
    if (isAway) sendPageEvent('velmora:talk-begins', 'left');
  }, [isAway]);

  return (
    <div
      ref={frame}
      className={cx(className, isOpen && 'room-tablet')}
      inert={isAway}
      {...(isOpen && { role: 'dialog', 'aria-modal': true, 'aria-label': 'Personal tablet' })}
    >
      {isOpen && <TabletBar {...actions} frame={frame} lastFocus={lastFocus} />}
      {children}
    </div>
  );
}
