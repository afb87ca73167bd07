import { fireHubWake, getHubConnection, HubLinkState, probeHub, startHub } from '@/core/hub/hub';
import { onPageEvent } from '@/core/pageEvents';
import { atMost } from '@/core/state/atMost';
import { wait } from '@/core/state/wait';

const WATCH_PERIOD_MS = 10_000;
/** Timers this late mean that the device slept or the page was frozen. */
const SLEEP_GAP_MS = 25_000;
const WAKE_RESYNC_SPACING_MS = 8000;
const RESTART_STEP_MS = 3000;

interface WatchdogHooks {
  setConnected: (connected: boolean) => void;
  resync: () => Promise<void>;
}

/**
 * A closed lid or a lost network can leave a connection that looks alive but is not.
 * Notices such times, asks the server for a sign of life, and restarts the connection when none comes.
 */
export function startWatchdog({ setConnected, resync }: WatchdogHooks): void {
  let lastTickAt = Date.now();
  let lastWakeResyncAt = 0;
  let isRestarting = false;

  const hasSlept = () => {
    const gap = Date.now() - lastTickAt;
    lastTickAt = Date.now();
    return gap > SLEEP_GAP_MS;
  };

  const probeOrRestart = async () => {
    if (await probeHub()) setConnected(true);
    else await restart();
  };

  const restart = async () => {
    if (isRestarting) return;
    isRestarting = true;
    try {
      setConnected(false);
      const hub = getHubConnection();
      const isUp = () => hub.state === HubLinkState.Connected;
      if (hub.state !== HubLinkState.Disconnected) await atMost(RESTART_STEP_MS, hub.stop());
      // A connection that signing out has replaced stays stopped.
      while (hub === getHubConnection() && !isUp()) {
        if (hub.state === HubLinkState.Disconnected) await startHub().catch(() => undefined);
        if (!isUp()) await wait(RESTART_STEP_MS);
      }
    } finally {
      isRestarting = false;
    }
  };

  const wake = () => {
    fireHubWake();
    if (hasSlept()) void probeOrRestart();
    if (Date.now() - lastWakeResyncAt < WAKE_RESYNC_SPACING_MS) return;
    lastWakeResyncAt = Date.now();
    void resync();
  };
  const wakeIfVisible = () => {
    if (!document.hidden) wake();
  };

  setInterval(() => {
    if (hasSlept()) void probeOrRestart();
  }, WATCH_PERIOD_MS);
  window.addEventListener('focus', wakeIfVisible);
  window.addEventListener('pageshow', wakeIfVisible);
  document.addEventListener('visibilitychange', wakeIfVisible);
  // The phone shell resumes before its page counts as visible.
  onPageEvent('velmora:native-wake', wake);
  window.addEventListener('offline', () => setConnected(false));
  window.addEventListener('online', () => {
    fireHubWake();
    void probeOrRestart();
  });
}
