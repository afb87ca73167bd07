import { type MouseEvent, type PointerEvent, type ReactNode, useRef, useState } from 'react';
import { useLongPress } from '@/core/ui/hooks/useLongPress';
import type { PersonSummary } from '@/core/wire/people';
import { UserMenu, type UserMenuTarget } from '@/voice/userMenu/UserMenu';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';

const LOUDEST = 2;
/** Pixels; who moved further has turned the camera. */
const STILL = 6;

interface AvatarMenuProps {
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  /** The room's picture. */
  children: ReactNode;
}

/** How one hears and sees somebody, on a right click or a long press on their figure. */
export function AvatarMenu({ userId, usersById, children }: AvatarMenuProps) {
  const [target, setTarget] = useState<UserMenuTarget>();
  const pressedAt = useRef<{ x: number; y: number } | null>(null);
  const { setUserVolume, refreshUserAudio } = useVoiceStore.getState();

  function open(x: number, y: number) {
    const id = useVisitStore.getState().scene?.pickAvatar(x, y);
    if (!id || id === userId) return;
    setTarget({ x, y, userId: id, name: usersById.get(id)?.displayName ?? 'Member' });
    if (document.pointerLockElement) document.exitPointerLock();
  }
  function onRightPress({ clientX: x, clientY: y }: PointerEvent) {
    pressedAt.current = document.pointerLockElement ? null : { x, y };
  }
  function onContextMenu(event: MouseEvent) {
    event.preventDefault();
    const { clientX: x, clientY: y } = event;
    const from = pressedAt.current;
    if (from && Math.hypot(x - from.x, y - from.y) <= STILL) open(x, y);
  }
  /**
   * While the mouse turns the view, there is no event for menus, and what is meant is in the middle of the picture, as
   * for clicks.
   */
  function onRightRelease() {
    const picture = document.pointerLockElement?.getBoundingClientRect();
    if (picture) open(picture.x + picture.width / 2, picture.y + picture.height / 2);
  }
  const { handlers } = useLongPress(open);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the people are in the picture, and the list of people has the rest
    <div
      {...handlers}
      // On the way down: the picture keeps presses to itself while the mouse turns the view.
      onPointerDownCapture={(event) => event.button === 2 && onRightPress(event)}
      onPointerUp={(event) => {
        if (event.button === 2) onRightRelease();
        handlers?.onPointerUp();
      }}
      onContextMenu={onContextMenu}
    >
      {children}
      {target && (
        <UserMenu
          target={target}
          onClose={() => setTarget(undefined)}
          setUserVolume={setUserVolume}
          refreshUserAudio={refreshUserAudio}
          maxVolume={LOUDEST}
        />
      )}
    </div>
  );
}
