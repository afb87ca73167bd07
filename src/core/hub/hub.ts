import { onSessionEnd } from '@/core/auth/sessionEnd';
import { CHAT_HUB_PATH, type ChatHubEvents, type ChatHubMethods } from '@/core/wire/hub';
import { type HubConnection, HubLinkState, LINE_LOST, openHub } from './openHub';

export { HubLinkState, LINE_LOST };

const RESTART_DELAY_MS = 5000;
const PROBE_TIMEOUT_MS = 6000;
const MAX_RECONNECT_DELAY_MS = 30_000;

export type ChatHubConnection = HubConnection<ChatHubMethods, ChatHubEvents>;

/** 1 s, 2 s, 4 s, 8 s, 16 s, then every 30 s for as long as it takes. */
export function reconnectDelayMs(attemptsMade: number): number {
  return Math.min(1000 * 2 ** Math.min(attemptsMade, 5), MAX_RECONNECT_DELAY_MS);
}

const openChatHub = () =>
  openHub<ChatHubMethods, ChatHubEvents>(CHAT_HUB_PATH, {
    retryDelayMs: reconnectDelayMs,
    restartDelayMs: () => RESTART_DELAY_MS,
    onBack: () => fireHubReconnected(),
  });

let current: ReturnType<typeof openChatHub> | null = null;

function chatHub() {
  current ??= openChatHub();
  return current;
}

/** The page's one connection to the chat hub, built on first use and not yet started. */
export const getHubConnection = (): ChatHubConnection => chatHub().connection;

/**
 * Starts the connection if nobody has yet. A failure reaches the caller, and the start is repeated
 * every 5 s; the reconnected listeners run once one succeeds.
 */
export const startHub = (): Promise<void> => chatHub().start();

/** Closes the connection for good; the next `getHubConnection` builds a new one. */
export async function stopHub(): Promise<void> {
  const hub = current;
  current = null;
  await hub?.close();
}

onSessionEnd(stopHub);

/** Whether the server really answers: after a sleep, a dead connection can still call itself connected. */
export async function probeHub(timeoutMs = PROBE_TIMEOUT_MS): Promise<boolean> {
  const connection = getHubConnection();
  if (connection.state !== HubLinkState.Connected) return false;
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(false), timeoutMs);
    const answer = (alive: boolean) => {
      clearTimeout(timer);
      resolve(alive);
    };
    connection.invoke('GetActiveCall').then(
      () => answer(true),
      () => answer(false),
    );
  });
}

type Listener = () => void;

const reconnectedListeners = new Set<Listener>();
const wakeListeners = new Set<Listener>();

/** Runs after every return of the connection. Returns the remover. */
export const onHubReconnected = (listener: Listener) => listen(reconnectedListeners, listener);
/** Runs when the person or the network comes back to the page. Returns the remover. */
export const onHubWake = (listener: Listener) => listen(wakeListeners, listener);
export const fireHubReconnected = () => fire(reconnectedListeners);
export const fireHubWake = () => fire(wakeListeners);

function listen(listeners: Set<Listener>, listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function fire(listeners: Set<Listener>): void {
  for (const listener of listeners) {
    try {
      listener();
    } catch (error) {
      console.error('[hub] A listener failed', error);
    }
  }
}
