import { type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { cx } from '@/core/ui/cx';
import { returnPaths } from '@/core/ui/keepFocus';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTheme } from '@/core/wire/servers';
import { useIdleHide } from '@/voice/controls/useIdleHide';
import { AvatarMenu } from './controls/AvatarMenu';
import { OpeningVeil } from './controls/OpeningVeil';
import { Prompts } from './controls/Prompts';
import { RoomLines } from './controls/RoomLines';
import { ViewControls } from './controls/ViewControls';
import { VisitHeader } from './controls/VisitHeader';
import { VisitToolbar } from './controls/VisitToolbar';
import type { DenVisit } from './denVisit';
import { useIsBlocked } from './stage/useIsBlocked';
import { useOverlayKeys } from './stage/useOverlayKeys';
import { useRoomShortcuts } from './stage/useRoomShortcuts';
import { useSceneFeeds } from './stage/useSceneFeeds';
import { useSceneSwitches } from './stage/useSceneSwitches';
import { useRunningVisit } from './useRunningVisit';
import styles from './Visit.module.css';
import { VisitPanels } from './VisitPanels';
import { useVisitStore } from './visitStore';

export interface VisitProps {
  /** The voice channel, or the owner of the Den. */
  channelId: string;
  channelName: string;
  roomTheme: RoomTheme;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  onClose: () => void;
  /** Leaves voice as well. */
  onRequestLeave?: () => void;
  /** For the theme `Den`. */
  den?: DenVisit;
  headerExtras?: ReactNode;
  /** Panels of the owner's, over the room. */
  children?: ReactNode;
}

/**
 * While it matches something, the controls stay. The room's picture has the focus nearly always, so that it doesn't
 * count; an open form of a panel carries the attribute.
 */
const KEEPS_CONTROLS = '.lounge-ui:hover, .lounge-ui :focus-visible, [data-keeps-controls]';

/** A visit to a 3D room, over the whole window. */
export function Visit(props: VisitProps) {
  const { channelName, roomTheme, userId, usersById, den, onClose } = props;
  const stage = useRef<HTMLDivElement>(null);
  const tvControls = useRef<HTMLDivElement>(null);
  const visit = useRunningVisit(stage, tvControls, props);
  const isBlocked = useIsBlocked();
  const hasMenu = useVisitStore((state) => state.menu !== null);
  const isDrawn = useVisitStore((state) => state.isDrawn);
  const isIdle = useIdleHide(isDrawn && !isBlocked && !hasMenu, KEEPS_CONTROLS);
  const { ref: overlay, ...hearing } = useOverlayKeys(onClose);
  useRoomShortcuts(overlay, isBlocked);
  useSceneSwitches(overlay, isBlocked, den);
  useSceneFeeds(userId, usersById);

  useEffect(() => {
    const room = overlay.current;
    // Whoever writes in a window above goes on there, and is in the room once that closes.
    const layer = document.activeElement?.closest('.scrim [data-layer]');
    if (layer && room) returnPaths.get(layer)?.unshift(room);
    else room?.focus({ preventScroll: true });
  }, [overlay]);

  return createPortal(
    <div
      ref={overlay}
      role="dialog"
      aria-label={`3D Lounge in ${channelName}`}
      aria-modal={!isBlocked}
      inert={isBlocked}
      tabIndex={-1}
      className={cx(
        // By this mark, the tablet and a call over the whole window know the room.
        'lounge-overlay',
        !den?.decorating && 'on-picture',
        styles.room,
        den && 'den-overlay',
        isIdle && 'lounge-ui-idle',
        den?.decorating && styles.decorating,
      )}
      {...hearing}
    >
      <AvatarMenu usersById={usersById} userId={userId}>
        <div ref={stage} className={styles.stage} />
      </AvatarMenu>
      <OpeningVeil roomTheme={roomTheme} />
      <Prompts />
      <VisitPanels
        {...props}
        tvControls={tvControls}
        onWatchRoomVideo={() => visit.current?.screens.stop()}
      />
      <VisitHeader {...props} />
      <RoomLines />
      <ViewControls visit={visit} userId={userId} usersById={usersById} />
      <VisitToolbar {...props} />
      {props.children}
    </div>,
    document.body,
  );
}
