/*
 * Turns the updater's status into the one sentence shown to the user, filling in for details it
 * lacks.
 */
import type { DesktopUpdateStatus } from '@/core/api/desktopBridge';

/** Takes null before the updater has said anything, and nothing where there is no updater. */
export function updateStatusText(status: DesktopUpdateStatus | null | undefined): string {
  // Has to come before the switch, where undefined and null would both end in the default case.
  if (status === undefined) return 'Updates are only available in the installed desktop app.';
  switch (status?.state) {
    case 'checking':
      return 'Checking for updates…';
    case 'up-to-date':
      return "You're on the latest version.";
    case 'downloading':
      // Reads 0% until a percentage is known.
      return `Downloading update… ${status.percent ?? 0}%`;
    case 'downloaded':
      return `Version ${status.version ?? ''} is ready — restart to finish updating.`;
    case 'error':
      // An empty message falls back as well, which ?? would not do.
      return status.message || 'Update check failed. Try again later.';
    default:
      return 'Check whether a newer version of Velmora is available.';
  }
}
