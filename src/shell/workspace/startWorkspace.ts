// Nobody asks these for anything yet, but they follow the hub.
import '@/core/settings/mutedChannels';
import '@/rooms/loungePresence';

import { useChatStore } from '@/core/chat/chatStore';
import { startAwayTracker } from '@/core/presence/awayTracker';
import { useSocialStore } from '@/core/social/socialStore';
import { useBotsStore } from '@/media/botsStore';
import { ProfileOverlay } from '@/people/profilePieces';
import { useEventsStore } from '@/servers/eventsStore';
import { useSuggestionsStore } from '@/servers/suggestionsStore';
import { useBuzzStore } from '@/social/buzzStore';
import { startActivitySharing } from '@/social/startActivitySharing';
import { useCallStore } from '@/voice/callStore';
import { useMusicStore } from '@/voice/musicStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { EventsModal, ServerSettings, SettingsModal } from '../panels';
import { SwitcherDialog } from '../quickSwitcher/QuickSwitcher';
import { startBackgroundPowerSave } from '../start/backgroundPowerSave';
import { startAppBadge } from './appBadge';
import { startAttention } from './attention';
import { ChannelView, Prompt } from './lazyPieces';
import { startNavigation } from './navigation';
import { startServerSync } from './serverSync';
import { startSwipes } from './swipes';
import { startTitleBar } from './titleBar';
import { startVoicePlaces } from './voicePlaces';

/** By then the workspace has settled, and the first opening of these windows need not wait. */
const PRELOAD_AFTER_MS = 5000;

/** Each store attaches its hub handlers once per page, so a workspace that comes back attaches none twice. */
function wireStores(): void {
  void useChatStore.getState().init();
  useVoiceStore.getState().initEvents();
  useCallStore.getState().init();
  useVoiceInviteStore.getState().wire();
  useBuzzStore.getState().wire();
  useMusicStore.getState().initEvents();
  useSuggestionsStore.getState().wire();
  useSocialStore.getState().wire();
  void useSocialStore.getState().load();
  useEventsStore.getState().wire();
  void useBotsStore.getState().load();
}

function preloadWindows(): () => void {
  // The next thing most people open.
  ChannelView.preload();
  const timer = setTimeout(() => {
    for (const window of [SwitcherDialog, ProfileOverlay, Prompt, SettingsModal, ServerSettings, EventsModal])
      window.preload();
  }, PRELOAD_AFTER_MS);
  return () => clearTimeout(timer);
}

/** Everything that runs while the workspace is there. The returned function ends it. */
export function startWorkspace(showWhatsNew: () => void): () => void {
  wireStores();
  const stops = [
    startAwayTracker(),
    startActivitySharing(),
    startBackgroundPowerSave(),
    preloadWindows(),
    startServerSync(),
    startNavigation(),
    startVoicePlaces(),
    startSwipes(),
    startAttention(),
    startTitleBar(showWhatsNew),
    startAppBadge(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
