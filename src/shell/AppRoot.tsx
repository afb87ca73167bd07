import { useEffect } from 'react';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { PUBLIC_WEB_URL } from '@/core/config';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { useGameDetailsStore } from '@/media/gameDetailsStore';
import { parseWatchLink, useWatchTargetStore } from '@/media/watchTarget';
import { useCallStore } from '@/voice/callStore';
import './AppRoot.css';
import { AuthScreen } from './auth/AuthScreen';
import { SignedInGate } from './gate/SignedInGate';
import { Workspace } from './gate/screens';
import {
  BuzzToast,
  CallPipHost,
  CallRingModal,
  CallView,
  DenHost,
  GameDetailsModal,
  GamePingToast,
  RoomSwitchDialog,
  ScreenSharePicker,
  VoiceInviteToast,
  WatchDialog,
} from './panels';
import { clearCrashCounter } from './start/crashCounter';
import { BootSplash } from './start/LogoStage';
import { MobileUpdateBanner } from './titlebar/MobileUpdateBanner';
import { TitleBar } from './titlebar/TitleBar';

/** A start that lives this long was a good one. */
const STABLE_AFTER_MS = 8000;

// Follows the chat store, which a signed-out person has no use for.
const ReconnectingOverlay = lazyPanel(() =>
  import('./ReconnectingOverlay').then((module) => module.ReconnectingOverlay),
);

export function AppRoot() {
  const status = useAuthStore((state) => state.status);
  const inCall = useCallStore((state) => state.status === 'active' || !!state.endNotice);
  const hasGame = useGameDetailsStore((state) => !!state.game);
  const hasWatchTarget = useWatchTargetStore((state) => !!state.target);
  const signedIn = status === 'authenticated';

  useEffect(() => {
    useSettingsStore.getState().apply();
    void useAuthStore.getState().bootstrap();
    // While the session is being resumed there is time to fetch what comes after it.
    api.hasSession().then(
      (stored) => stored && Workspace.preload(),
      () => {},
    );
    const timer = setTimeout(clearCrashCounter, STABLE_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => {
    if (!signedIn) return;
    const target = parseWatchLink(PUBLIC_WEB_URL + location.pathname + location.search);
    if (target) useWatchTargetStore.getState().open(target);
  }, [signedIn]);

  return (
    <div className="app-root">
      <div className="backdrop" aria-hidden="true">
        <i />
        <i />
        <i />
      </div>
      <TitleBar />
      <MobileUpdateBanner />
      <div className="app-body">
        {status === 'loading' ? <BootSplash /> : signedIn ? <SignedInGate /> : <AuthScreen />}
      </div>
      <ScreenSharePicker />
      {inCall && <CallView />}
      <CallRingModal />
      <CallPipHost />
      <DenHost />
      <RoomSwitchDialog />
      <VoiceInviteToast />
      {hasGame && <GameDetailsModal />}
      {signedIn && hasWatchTarget && <WatchDialog />}
      <section className="activity-toasts" aria-label="Friend activity notifications">
        {signedIn && <BuzzToast />}
        {signedIn && <GamePingToast />}
      </section>
      {signedIn && <ReconnectingOverlay />}
    </div>
  );
}
