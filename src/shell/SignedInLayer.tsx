/*
 * Mounts the windows, dialogs and toasts that can lie over any screen. Calls, rings, notices,
 * invites and pings are read from their stores as yes-or-no answers that decide whether a part is
 * mounted; parts without such a condition stay mounted throughout. A watch link in the page's
 * address is handed to the watch store after the first render, and the target set there opens the
 * dialog.
 */
import { useEffect } from 'react';
import { DueReminders } from '@/chat/feature';
import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { useGamePingStore } from '@/core/activity/gamePings';
import { desktopBridge } from '@/core/api/desktopBridge';
import { PUBLIC_WEB_URL } from '@/core/config';
import { parseWatchLink } from '@/core/links/watchLink';
import { hasKeptNotices, usePageNotices } from '@/core/notifications/pageNotices';
import { keepFocus } from '@/core/ui/keepFocus';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { settleMoved } from '@/core/ui/settleMoved';
import { DenHost } from '@/den/feature';
import { GameDetailsModal, WatchDialog } from '@/media/feature';
import { useWatchTargetStore } from '@/media/watchTarget';
import { OpenProfile } from '@/people/OpenProfile';
import { BuzzToast, CallChat, GamePingToast } from '@/social/feature';
import { RoomSwitchDialog } from '@/visit/feature';
import type { CallChatProps } from '@/voice/call/CallView';
import { ringOf } from '@/voice/callState';
import { useCallStore } from '@/voice/callStore';
import {
  CallPipGate,
  CallRingModal,
  CallView,
  MissedTalkCode,
  ScreenSharePicker,
  VoiceInviteToast,
} from '@/voice/feature';
import { useTalkCodeMissed } from '@/voice/loadTalkCode';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { ReconnectingOverlay } from './ReconnectingOverlay';
import styles from './SignedInLayer.module.css';
import { editProfile } from './workspace/homeActions';

const PageNotices = lazyPanel(() => import('./notices/PageNotices').then((module) => module.PageNotices));

/**
 * Read once as the module loads: without a desktop bridge that offers `screen`, the picker is
 * never mounted.
 */
const canPickScreens = !!desktopBridge()?.screen;

/**
 * Defined out here so that `CallView` gets the same component on each render. One made inline
 * would be a new type every time, and the chat would lose its state.
 */
function ChatOfCall(props: CallChatProps) {
  return <CallChat {...props} onOpenSettings={editProfile} />;
}

/** What can show over every screen of a signed-in person. The sign-in screen carries none of its code. */
export function SignedInLayer() {
  // An ended call keeps its view for as long as there is an `endNotice`.
  const inCall = useCallStore((state) => state.status === 'active' || !!state.endNotice);
  const isRinging = useCallStore((state) => !!ringOf(state));
  const hasNotices = usePageNotices((state) => state.notices.length > 0 || hasKeptNotices());
  const isTalkCodeMissed = useTalkCodeMissed();
  const isInvited = useVoiceInviteStore((state) => !!state.incoming);
  const isPinged = useGamePingStore((state) => !!state.ping);
  const { game, appId, image, close: closeGame } = useGameDetailsStore();
  const { target, close: closeTarget } = useWatchTargetStore();

  useEffect(() => {
    // Path and query are put on the public address, so the link reads the same whatever origin the
    // page runs under.
    const linked = parseWatchLink(PUBLIC_WEB_URL + location.pathname + location.search);
    if (linked) useWatchTargetStore.getState().open(linked);
  }, []);

  // A fragment and not a wrapper: `ReconnectingOverlay` makes the direct children of `.app-root`
  // inert, except its own layer. A wrapper would be such a child, and the cover inside it would be
  // inert too.
  return (
    <>
      {canPickScreens && <ScreenSharePicker />}
      {inCall && <CallView Chat={ChatOfCall} />}
      {isRinging && <CallRingModal />}
      {isTalkCodeMissed && <MissedTalkCode />}
      <CallPipGate />
      <DenHost />
      <RoomSwitchDialog />
      {isInvited && <VoiceInviteToast />}
      <OpenProfile />
      {game && <GameDetailsModal {...{ game, appId, image }} onClose={closeGame} />}
      {target && <WatchDialog target={target} onClose={closeTarget} />}
      <section
        ref={settleMoved}
        className={styles.toasts}
        aria-label="Friend activity notifications"
        onMouseDown={keepFocus}
      >
        <DueReminders />
        {hasNotices && <PageNotices />}
        <BuzzToast />
        {isPinged && <GamePingToast />}
      </section>
      <ReconnectingOverlay />
    </>
  );
}
