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
  const pressedAt = useRef({ x: 0, y: 0 });
  const { setUserVolume, refreshUserAudio } = useVoiceStore.getState();

  function open(x: number, y: number) {
    const id = useVisitStore.getState().scene?.pickAvatar(x, y);
    if (id && id !== userId) {
      setTarget({ x, y, userId: id, name: usersById.get(id)?.displayName ?? 'Member' });
    }
  }
  const { handlers } = useLongPress(open);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the people are in the picture, and the list of people has the rest
    <div
      {...handlers}
      onPointerDown={(event: PointerEvent) => {
        if (event.button === 2) pressedAt.current = { x: event.clientX, y: event.clientY };
        handlers?.onPointerDown(event);
      }}
      onContextMenu={(event: MouseEvent) => {
        const { clientX: x, clientY: y } = event;
        event.preventDefault();
        if (Math.hypot(x - pressedAt.current.x, y - pressedAt.current.y) <= STILL) open(x, y);
      }}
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
