import {
  getHubConnection,
  HubLinkState,
  onHubReconnected,
  onHubWake,
  probeHub,
  startHub,
} from '@/core/hub/hub';
import { stayOnPage } from './stayOnPage';
import type { Talk } from './talk';

/** Whoever closes the lid for longer has gone, and must not be heard when it is opened again. */
const LONG_SLEEP_MS = 300_000;
const AWAKE_EVERY_MS = 10_000;

interface MembershipRules {
  /** Asks the server in. False, like a refusal, means that there is nothing to be in any more. */
  join(): Promise<boolean>;
  /** Takes up the place of an earlier connection. Rejects where only joining anew can help. */
  resume(previousId: string): Promise<boolean>;
  leave(): Promise<void>;
  /** The server counts on this device before it has joined, as in a call that was just answered. */
  isAwaited?: boolean;
  /** After a new hub connection took up the old place. */
  isBack?(): void;
  /** The server no longer lets this device in; the error is missing where there was no word for it. */
  lost(error?: unknown): void;
}

/** The place that the server keeps for this device in a talk, while hub connections come and go. */
export interface Membership {
  /** False when there was nothing to join, or the talk was over before it began. */
  enter(): Promise<boolean>;
  /** The server has given the place up itself, and needs no goodbye. */
  forget(): void;
  end(): Promise<void>;
}

export function createMembership(talk: Talk, rules: MembershipRules): Membership {
  const hub = getHubConnection();
  /** The connection under which the server has this device in the talk. */
  let memberId: string | null = null;
  let isKnownToServer = rules.isAwaited ?? false;
  let awakeAt = Date.now();
  let hasSlept = false;
  /** When the person was last not told that the others can't hear them. */
  let heardAt = Date.now();

  /** Timers stand still while the device sleeps. */
  async function stayAwake(): Promise<void> {
    hasSlept ||= Date.now() - awakeAt > LONG_SLEEP_MS;
    awakeAt = Date.now();
    const isIn = hub.state === HubLinkState.Connected && hub.connectionId === memberId;
    if (isIn || !talk.isCutOff()) heardAt = awakeAt;
    if (!hasSlept) return;
    // No connection outlives such a sleep: only the clock was changed.
    if (hub.connectionId === memberId && (await probeHub())) hasSlept = false;
    if (!hasSlept || !memberId || talk.isOver()) return;
    void rules.leave();
    rules.lost();
  }

  async function hubIsBack(): Promise<void> {
    await stayAwake();
    if (!memberId || talk.isOver()) return;
    const id = hub.connectionId;
    if (id === memberId) {
      talk.mesh.wake();
      talk.mesh.repeatOffers();
      return;
    }
    // The links live on between the people. Only who gives way to whom goes by the ids.
    talk.mesh.refreshRoles();
    try {
      // Whoever has hung up meanwhile has said goodbye already.
      const isIn = await rules.resume(memberId).catch(() => !talk.isOver() && rules.join());
      if (talk.isOver()) return;
      if (!isIn) {
        rules.lost();
        return;
      }
    } catch (error) {
      // If the line broke again, its next return comes here anew.
      const isRefused = hub.state === HubLinkState.Connected && hub.connectionId === id;
      if (isRefused && !talk.isOver()) rules.lost(error);
      return;
    }
    memberId = id;
    // By now they talk to whoever is in the room, and may have forgotten the camera.
    if (Date.now() - heardAt > LONG_SLEEP_MS)
      talk.muteUnasked('The others could not hear you for a while.', true);
    heardAt = Date.now();
    talk.announce();
    rules.isBack?.();
  }

  const pageEvents = new AbortController();
  const { signal } = pageEvents;
  // Browsers also say that they keep this page for the way back, and then don't, as it holds the microphone.
  const onPageHide = () => {
    if (isKnownToServer) void rules.leave();
  };
  window.addEventListener('pagehide', onPageHide, { signal });
  window.addEventListener('pageshow', ({ persisted }) => persisted && rules.lost(), { signal });
  stayOnPage(signal);
  const awake = setInterval(() => void stayAwake(), AWAKE_EVERY_MS);
  const stops = [
    () => clearInterval(awake),
    onHubReconnected(() => void hubIsBack()),
    onHubWake(talk.wake),
    () => pageEvents.abort(),
  ];

  return {
    async enter() {
      await startHub();
      if (talk.isOver()) return false;
      isKnownToServer = true;
      const isIn = await rules.join();
      if (!isIn || talk.isOver()) return false;
      memberId = hub.connectionId;
      talk.announce();
      return true;
    },
    forget() {
      isKnownToServer = false;
    },
    async end() {
      for (const stop of stops) stop();
      if (isKnownToServer) await rules.leave();
    },
  };
}
