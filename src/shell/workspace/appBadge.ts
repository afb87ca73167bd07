/*
 * Follows the chat, social and settings stores and passes each new unread total to the browser's
 * badge and, in the desktop client, to the application and tray icons.
 */
import { desktopBridge } from '@/core/api/desktopBridge';
import { useChatStore } from '@/core/chat/chatStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { drawCountBadge, drawTrayIcon } from '@/core/ui/badgeImages';
import { follow } from './follow';
import { badgeCount } from './unread';

/** Shows the unread total on the application's icon, wherever this device has one. */
export function startAppBadge(): () => void {
  let latest = 0;
  return follow([useChatStore, useSocialStore, useSettingsStore], badgeCount, (count) => {
    latest = count;
    showPlatformBadge(count);
    const app = desktopBridge()?.app;
    app?.setBadge?.(count, drawCountBadge(count));
    if (!app?.setTrayBadge) return;
    // Drawing takes time, and a newer count may overtake it: if 3 is followed by 5, the image for
    // 3 finds `latest` at 5 and is dropped.
    void drawTrayIcon(count).then((image) => {
      if (count === latest) app.setTrayBadge?.(count, image);
    });
  });
}

function showPlatformBadge(count: number): void {
  // Not every browser has these.
  const badge: Partial<Pick<Navigator, 'setAppBadge' | 'clearAppBadge'>> = navigator;
  const shown = count > 0 ? badge.setAppBadge?.(count) : badge.clearAppBadge?.();
  // A refused badge is no reason for an unhandled rejection.
  shown?.catch(() => undefined);
}
