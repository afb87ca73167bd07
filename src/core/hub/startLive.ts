import { api } from '@/core/api/api';
import { atMost } from '@/core/state/atMost';
import { once } from '@/core/state/once';
import { getHubConnection, HubLinkState, onHubReconnected, onHubWake, startHub } from './hub';
import { followFeatures, type LiveFeature } from './liveFeatures';
import { startWatchdog } from './watchdog';

const REJOIN_LIMIT_MS = 5000;
const CATCH_UP_LIMIT_MS = 3000;

let features: Iterable<LiveFeature> = [];
let hasConnected = false;
let catchingUp: Promise<void> | undefined;

/** Connects the page, and repeats a failed attempt until one succeeds. Never rejects. */
export async function startLive(): Promise<void> {
  wire();
  // The hub repeats a failed start by itself, and the reconnected listener hears when one succeeds.
  await startHub().catch(() => undefined);
  if (getHubConnection().state === HubLinkState.Connected && !hasConnected) void connectionUp();
}

/** Lets every feature catch up with what a sleeping or disconnected page may have missed. Never rejects. */
export const resync = (): Promise<void> => catchUp(features);

/** Soon after a connect, what was missed is still being loaded: settles once it is there. Undefined at other times. */
export const missedNews = () => catchingUp && atMost(CATCH_UP_LIMIT_MS, catchingUp);

const wire = once(() => {
  features = followFeatures(welcomeLate);
  const hub = getHubConnection();
  inform(features, (feature) => feature.attach?.(hub));

  // Also follows a first connection that came late, when the lists that were asked for meanwhile may have failed.
  onHubReconnected(() => void connectionUp());
  onHubWake(() => inform(features, (feature) => feature.wake?.()));
  hub.onreconnecting(() => {
    announce(false);
    // The server also drops whoever's session has ended, and only a refused request tells that from a bad network.
    api.me().catch(() => undefined);
  });
  hub.onclose(() => announce(false));
  startWatchdog({ setConnected: announce, resync });
});

function welcomeLate(feature: LiveFeature): void {
  const hub = getHubConnection();
  inform([feature], () => feature.attach?.(hub));
  if (!hasConnected || hub.state !== HubLinkState.Connected) return;
  inform([feature], () => feature.connectionChanged?.(true));
  void joinThenLoad([feature]);
}

async function connectionUp(): Promise<void> {
  hasConnected = true;
  announce(true);
  const loading = joinThenLoad(features);
  catchingUp = loading;
  await loading;
  if (catchingUp === loading) catchingUp = undefined;
}

async function joinThenLoad(some: Iterable<LiveFeature>): Promise<void> {
  await atMost(
    REJOIN_LIMIT_MS,
    settle(some, (feature) => feature.rejoin?.()),
  );
  await catchUp(some);
}

const catchUp = (some: Iterable<LiveFeature>) => settle(some, (feature) => feature.catchUp?.());

const announce = (isUp: boolean) => inform(features, (feature) => feature.connectionChanged?.(isUp));

const inform = (some: Iterable<LiveFeature>, tell: (feature: LiveFeature) => void) => void settle(some, tell);

/** One feature's failure is its own: the others still run. */
async function settle(some: Iterable<LiveFeature>, job: (feature: LiveFeature) => unknown): Promise<void> {
  await Promise.all(
    Array.from(some, async (feature) => {
      try {
        await job(feature);
      } catch (error) {
        console.warn('[hub] A feature could not follow the connection', error);
      }
    }),
  );
}
