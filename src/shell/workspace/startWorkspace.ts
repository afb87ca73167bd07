// This store follows the hub from the start on.
import '@/core/settings/mutedChannels';

import { ChannelView, startChat } from '@/chat/feature';
import { startAwayTracker } from '@/core/presence/awayTracker';
import { startReloadingBrokenMedia } from '@/core/ui/reloadBrokenMedia';
import { startMedia } from '@/media/feature';
import { ProfileOverlay } from '@/people/profilePieces';
import { EventsModal, InviteCodeDialog, ServerSettings } from '@/servers/feature';
import { startSocial } from '@/social/feature';
import { startVoice } from '@/voice/feature';
import { Prompt, SettingsModal } from '../panels';
import { SwitcherDialog } from '../quickSwitcher/QuickSwitcher';
import { startBackgroundPowerSave } from '../start/backgroundPowerSave';
import { startAppBadge } from './appBadge';
import { startAttention } from './attention';
import { MembersPanel } from './members/lazyMembersPanel';
import { startNavigation } from './navigation';
import { openLinkedEvents } from './openLinkedEvents';
import { startServerSync } from './serverSync';
import { startSwipes } from './swipes';
import { startTabletNews } from './tabletNews';
import { startTitleBar } from './titleBar';
import { startVoicePlaces } from './voicePlaces';

/**
 * By then the workspace has settled, and the first opening of these windows need not wait. What people begin to write in
 * one before it is there would be lost.
 */
const PRELOAD_AFTER_MS = 5000;
/** All at once, they would hold up the letter that somebody types just then. */
const PRELOAD_EVERY_MS = 100;

function preloadWindows(): () => void {
  // The next thing most people open.
  ChannelView.preload();
  MembersPanel.preload();
  // Presses are safe from what others move; Home can be shown without it.
  import('@/core/ui/settleTurned').catch(() => undefined);
  import('@/core/ui/tellCutPaste').catch(() => undefined);
  const windows = [
    SwitcherDialog,
    ProfileOverlay,
    Prompt,
    SettingsModal,
    ServerSettings,
    EventsModal,
    // Without a connection it says so, and not later over what people write by then.
    InviteCodeDialog,
  ].map(({ preload }) => preload);
  for (const name of ['CreatePollDialog', 'MediaPicker', 'ThreadView'] as const)
    windows.push(() => {
      import('@/chat/lazyPieces').then((pieces) => pieces[name].preload()).catch(() => undefined);
    });
  const timers = windows.map((preload, place) =>
    setTimeout(preload, PRELOAD_AFTER_MS + place * PRELOAD_EVERY_MS),
  );
  return () => timers.forEach(clearTimeout);
}

/** Everything that runs while the workspace is there. The returned function ends it. */
export function startWorkspace(showWhatsNew: () => void): () => void {
  startChat();
  startVoice();
  startMedia();
  const stops = [
    startSocial(),
    startAwayTracker(),
    startBackgroundPowerSave(),
    startReloadingBrokenMedia(),
    preloadWindows(),
    startServerSync(),
    startNavigation(),
    openLinkedEvents(),
    startVoicePlaces(),
    startSwipes(),
    startAttention(),
    startTitleBar(showWhatsNew),
    startAppBadge(),
    startTabletNews(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
