import { lazyPanel } from '@/core/ui/lazyPanel';
import { absent, windowToCome } from '@/core/ui/toCome';
import type { Channel, ServerMember } from '@/core/wire/servers';
import { useCallStore } from './callStore';
import { loadTalkCode } from './loadTalkCode';
import { useMusicStore } from './musicStore';
import type { VoiceMenuTarget } from './view/useStage';
import { useVoiceInviteStore } from './voiceInviteStore';
import { useVoiceStore } from './voiceStore';

// What the shell places of voice channels and calls, with the properties it passes. A view takes its place by
// `lazyPanel(() => import('./VoiceView').then((module) => module.VoiceView))` in this file, and nowhere else.

// Over every screen, once somebody is signed in. Each decides for itself whether there is anything to see.
/** Asked for only while the call store's `status` is `active` or it has an `endNotice`. */
export const CallView = lazyPanel(() => import('./call/CallView').then((module) => module.CallView));
/** Asked for only while the call store's `status` is `incoming` or `outgoing`. */
export const CallRingModal = lazyPanel(() =>
  import('./ring/CallRingModal').then((module) => module.CallRingModal),
);
export const CallPipHost = absent();
export const ScreenSharePicker = absent();
export const VoiceInviteToast = absent();
/** Draws nothing: listens for the voice shortcuts as long as the workspace is there. */
export { VoiceKeybinds } from './keybinds/VoiceKeybinds';

// In the main column
export const VoiceView = lazyPanel(() => import('./view/VoiceView').then((module) => module.VoiceView));
export const CallElsewhereGate = absent<{ serverId: string; channels: Channel[] }>();

// In the header of a voice channel
export { EnterRoomButton } from './controls/EnterRoomButton';
// At the foot of the sidebar, and in that header
export { ChannelHeaderSignal, DirectCallDock, VoiceDock } from './dock/lazyDocks';

// Over the workspace
export const InviteToVoiceModal = windowToCome<{
  channelId: string;
  channelName: string;
  serverId: string;
  members: ServerMember[];
  currentUserId: string;
  onClose: () => void;
}>('Voice invitations');
export const UserMenu = absent<{
  target: VoiceMenuTarget;
  onClose: () => void;
  setUserVolume: (userKey: string, volume: number) => void;
  refreshUserAudio: (userId: string) => void;
  maxVolume: number;
}>();

/** By then the workspace has settled, and the first click on a voice channel need not wait for code. */
const LOAD_TALK_AFTER_MS = 5000;

/** Each store attaches its hub handlers once per page, so a workspace that comes back attaches none twice. */
export function startVoice(): void {
  useVoiceStore.getState().initEvents();
  useCallStore.getState().init();
  useVoiceInviteStore.getState().wire();
  useMusicStore.getState().initEvents();
  setTimeout(() => {
    void loadTalkCode().catch(() => undefined);
    VoiceView.preload();
    CallRingModal.preload();
    CallView.preload();
  }, LOAD_TALK_AFTER_MS);
}
