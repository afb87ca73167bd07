// These stores follow the hub from the start on.
import './activity/activitySharingStore';
import './buzzStore';

import { ImageLightbox } from '@/chat/media/viewer/lazyLightbox';
import { densAvailable } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { lazyPanel, lazyWindow } from '@/core/ui/lazyPanel';
import { offerProfileParts } from '@/people/profile/profileParts';
import { ProfileCallButtons } from './profile/ProfileCallButtons';
import { ProfileVisitButton } from './profile/ProfileVisitButton';
import { startActivitySharing } from './startActivitySharing';

// What the shell places of friends and direct messages.

// Over every screen. Each decides for itself whether there is anything to see.
export const BuzzToast = lazyPanel(() => import('./BuzzToast').then((module) => module.BuzzToast));
export const GamePingToast = lazyPanel(() =>
  import('./GamePingToast').then((module) => module.GamePingToast),
);

/** The conversation of a running call, beside it. Whoever is muted writes there at once, and "M" would unmute them. */
export const CallChat = lazyWindow(() => import('./conversation/CallChat').then((module) => module.CallChat));

offerProfileParts({
  CallButtons: ProfileCallButtons,
  VisitButton: densAvailable ? ProfileVisitButton : undefined,
  ActivityTab: lazyPanel(() =>
    import('./profile/ProfileActivityTab').then((module) => module.ProfileActivityTab),
  ),
  PictureViewer: ImageLightbox,
});

/** The returned function ends what must not outlive the workspace. */
export function startSocial(): () => void {
  void useSocialStore.getState().load();
  return startActivitySharing();
}
