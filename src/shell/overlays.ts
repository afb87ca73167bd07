import { lazyPanel } from '@/core/ui/lazyPanel';

/**
 * What features show over every screen. Each decides for itself whether there is anything to see;
 * those whose feature is not part of this client yet never have.
 */
const nothingToShow = () => null;

export const ScreenSharePicker = nothingToShow;
export const CallRingModal = nothingToShow;
export const CallPipHost = nothingToShow;
export const DenHost = nothingToShow;
export const RoomSwitchDialog = nothingToShow;
export const VoiceInviteToast = nothingToShow;

export const BuzzToast = lazyPanel(() => import('@/social/BuzzToast').then((module) => module.BuzzToast));
export const GamePingToast = lazyPanel(() =>
  import('@/social/GamePingToast').then((module) => module.GamePingToast),
);
