import { desktopBridge } from '@/core/api/desktopBridge';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { useActivitySharingStore } from './activity/activitySharingStore';

const AUDIENCE_FAILED = 'Could not refresh activity visibility. Retry to refresh your audience.';

/** Follows what others let this person see, and tells them what is played here, which only the desktop shell knows. */
export function startActivitySharing(): () => void {
  const stopAudience = followAudience();
  const detector = desktopBridge()?.activity;
  let isOver = false;
  let stopDetecting: (() => void) | undefined;
  if (detector)
    import('./shareDetected').then(
      ({ shareDetected }) => {
        if (!isOver) stopDetecting = shareDetected(detector);
      },
      (error) => console.warn('[activity] Detection could not be loaded', error),
    );
  return () => {
    isOver = true;
    stopAudience();
    stopDetecting?.();
  };
}

/** Several lists often change at once. */
const AUDIENCE_WINDOW_MS = 500;

/** New friends and members bring what they share, and those who go take it with them. */
function followAudience(): () => void {
  const hub = getHubConnection();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const ask = () => {
    timer = undefined;
    // Every new connection is told anyway.
    if (hub.state !== HubLinkState.Connected) return;
    const { report, settle } = useActivitySharingStore.getState();
    hub.invoke('RequestPresence').then(
      () => settle(AUDIENCE_FAILED),
      (error) => {
        console.warn('[activity] Activity audience could not be refreshed', error);
        report(AUDIENCE_FAILED);
      },
    );
  };
  const refresh = () => {
    timer ??= setTimeout(ask, AUDIENCE_WINDOW_MS);
  };
  const events = ['FriendsChanged', 'MembersChanged', 'ServersChanged'] as const;
  for (const event of events) hub.on(event, refresh);
  return () => {
    clearTimeout(timer);
    for (const event of events) hub.off(event, refresh);
  };
}
