import { voiceApi } from '@/core/api/voiceApi';
import { STUN_URLS } from '@/core/config';
import { wait } from '@/core/state/wait';

const ICE_CACHE_MS = 30 * 60_000;
const ICE_FETCH_TIMEOUT_MS = 4000;

// Shared by all meshes of the page.
let servers: RTCIceServer[] = STUN_URLS.map((urls) => ({ urls }));
let fetchedAt = Number.NEGATIVE_INFINITY;
let fetching: Promise<RTCIceServer[]> | undefined;

/** Asks the server for the list; without an answer, gives the last known one. */
export function fetchIceServers(): Promise<RTCIceServer[]> {
  fetching ??= refresh().finally(() => {
    fetching = undefined;
  });
  return fetching;
}

async function refresh(): Promise<RTCIceServer[]> {
  try {
    const timeout = wait(ICE_FETCH_TIMEOUT_MS).then(() => Promise.reject(new Error('timed out')));
    const { iceServers } = await Promise.race([voiceApi.ice(), timeout]);
    if (iceServers.length > 0) {
      servers = iceServers;
      fetchedAt = Date.now();
    }
    if (!hasTurnServer(servers)) {
      console.warn('[rtc] No TURN relay configured on the server: calls between strict NATs cannot connect');
    }
  } catch (error) {
    console.warn('[rtc] Could not fetch ICE servers, using the last known list', error);
  }
  return servers;
}

/** The list at once; an old one is renewed in the background for the next connection. */
export function currentIceServers(): RTCIceServer[] {
  if (Date.now() - fetchedAt > ICE_CACHE_MS) void fetchIceServers();
  return servers;
}

export function hasTurnServer(list: RTCIceServer[]): boolean {
  return list.some(({ urls }) => [urls].flat().some((url) => /^turns?:/i.test(url)));
}

/** A connection can be limited to relays only where there is one. */
export function rtcConfiguration(iceServers: RTCIceServer[], relay: boolean): RTCConfiguration {
  return {
    iceServers,
    iceCandidatePoolSize: 2,
    bundlePolicy: 'max-bundle',
    iceTransportPolicy: relay && hasTurnServer(iceServers) ? 'relay' : 'all',
  };
}
