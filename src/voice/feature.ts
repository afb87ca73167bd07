// These stores follow the hub from the start on.
import './callStore';
import './musicStore';
import './voiceInviteStore';
import './voiceStore';

import { lazyPanel, lazyScreen, lazyWindow } from '@/core/ui/lazyPanel';
import { preloadTalkCode } from './loadTalkCode';

// What the shell places of voice channels and calls. Large views load when they are first shown, or when
// `startVoice` fetches them ahead.

// Over every screen, once somebody is signed in. Each decides for itself whether there is anything to see.
/** Asked for only while the call store's `status` is `active` or it has an `endNotice`. */
export const CallView = lazyScreen(() => import('./call/CallView').then((module) => module.CallView));
/** Asked for only while `ringOf` the call store finds a ring. */
export const CallRingModal = lazyScreen(() =>
  import('./ring/CallRingModal').then((module) => module.CallRingModal),
);
/** Asked for only where the desktop shell can share screens. */
export const ScreenSharePicker = lazyScreen(() =>
  import('./ring/ScreenSharePicker').then((module) => module.ScreenSharePicker),
);
/** Asked for only while there is an invitation. */
export const VoiceInviteToast = lazyPanel(() =>
  import('./invites/VoiceInviteToast').then((module) => module.VoiceInviteToast),
);
/** Asked for only once a talk missed its code: fetches that, and offers a restart for as long as it isn't there. */
export const MissedTalkCode = lazyScreen(async () => {
  await preloadTalkCode();
  return () => null;
});
/** Draws nothing: listens for the voice shortcuts as long as the workspace is there. */
export { VoiceKeybinds } from './keybinds/VoiceKeybinds';
/** From the first talk on, holds what picture-in-picture shows. */
export { CallPipGate } from './pip/CallPipGate';

// In the main column
export const VoiceView = lazyPanel(() => import('./view/VoiceView').then((module) => module.VoiceView));

// In the header of a voice channel
export { EnterRoomButton } from './controls/EnterRoomButton';
// At the foot of the sidebar, and in that header
export { ChannelHeaderSignal, DirectCallDock, VoiceDock } from './dock/lazyDocks';
/** A talk of the same person on another device. */
export { CallElsewhereGate } from './ring/CallElsewhereGate';

// Over the workspace
export const InviteToVoiceModal = lazyWindow(() =>
  import('./invites/InviteToVoiceModal').then((module) => module.InviteToVoiceModal),
);
export const UserMenu = lazyPanel(() => import('./userMenu/UserMenu').then((module) => module.UserMenu));

/** By then the workspace has settled, and the first click on a voice channel need not wait for code. */
const LOAD_TALK_AFTER_MS = 5000;

export function startVoice(): void {
  setTimeout(() => {
    void preloadTalkCode().catch(() => undefined);
    VoiceView.preload();
    CallRingModal.preload();
    CallView.preload();
  }, LOAD_TALK_AFTER_MS);
}
