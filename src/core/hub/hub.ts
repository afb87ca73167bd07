import { HubConnectionBuilder, LogLevel } from '@microsoft/signalr';
import { connectionToken } from '@/core/api/refresh';
import { onSessionEnd } from '@/core/auth/sessionEnd';
import { API_BASE_URL } from '@/core/config';
import {
  CHAT_HUB_PATH,
  type ChatHubEvents,
  type ChatHubMethods,
  type HubEventName,
  type HubMethodName,
} from '@/core/wire/hub';
import { loungePresenceChanged, loungePresenceState } from './loungePresence';

const KEEP_ALIVE_MS = 10_000;
const SERVER_TIMEOUT_MS = 30_000;
const RESTART_DELAY_MS = 5000;
const PROBE_TIMEOUT_MS = 6000;
const MAX_RECONNECT_DELAY_MS = 30_000;

export const HubLinkState = {
  Disconnected: 'Disconnected',
  Connecting: 'Connecting',
  Connected: 'Connected',
  Disconnecting: 'Disconnecting',
  Reconnecting: 'Reconnecting',
} as const;
export type HubLinkState = (typeof HubLinkState)[keyof typeof HubLinkState];

/** The hub client seen through the wire's own vocabulary of methods and events. */
interface ChatHubConnection {
  readonly state: HubLinkState;
  readonly connectionId: string | null;
  invoke<M extends HubMethodName>(
    method: M,
    ...args: Parameters<ChatHubMethods[M]>
  ): Promise<ReturnType<ChatHubMethods[M]>>;
  on<E extends HubEventName>(event: E, handler: ChatHubEvents[E]): void;
  off<E extends HubEventName>(event: E, handler: ChatHubEvents[E]): void;
  start(): Promise<void>;
  stop(): Promise<void>;
  onclose(callback: (error?: Error) => void): void;
  onreconnecting(callback: (error?: Error) => void): void;
  onreconnected(callback: (connectionId?: string) => void): void;
}

/** 1 s, 2 s, 4 s, 8 s, 16 s, then every 30 s for as long as it takes. */
export function reconnectDelayMs(attemptsMade: number): number {
  return Math.min(1000 * 2 ** Math.min(attemptsMade, 5), MAX_RECONNECT_DELAY_MS);
}

let current: ChatHubConnection | null = null;

/** The page's one connection to the chat hub, built on first use and not yet started. */
export function getHubConnection(): ChatHubConnection {
  current ??= buildConnection();
  return current;
}

function buildConnection(): ChatHubConnection {
  const connection = new HubConnectionBuilder()
    .withUrl(API_BASE_URL + CHAT_HUB_PATH, { accessTokenFactory: connectionToken })
    .withAutomaticReconnect({
      nextRetryDelayInMilliseconds: ({ previousRetryCount }) => reconnectDelayMs(previousRetryCount),
    })
    .withKeepAliveInterval(KEEP_ALIVE_MS)
    .withServerTimeout(SERVER_TIMEOUT_MS)
    .configureLogging(LogLevel.Warning)
    .build() as unknown as ChatHubConnection;

  const invoke = connection.invoke.bind(connection) as (...call: unknown[]) => Promise<never>;
  connection.invoke = (...call: unknown[]) =>
    invoke(...call).catch((error) => {
      // The client's own words for a broken line mean nothing to the people who read them.
      if (connection.state === HubLinkState.Connected) throw error;
      throw new Error('The connection to the server is lost.', { cause: error });
    });
  connection.onclose(() => restartLater(connection));
  connection.onreconnected(fireHubReconnected);
  connection.on('LoungePresenceState', loungePresenceState);
  connection.on('LoungePresenceChanged', loungePresenceChanged);
  return connection;
}

/**
 * Starts the connection if nobody has yet. A failure reaches the caller, and the start is repeated
 * every 5 s; the reconnected listeners run once one succeeds.
 */
export async function startHub(): Promise<void> {
  const connection = getHubConnection();
  if (connection.state !== HubLinkState.Disconnected) return;
  try {
    await connection.start();
  } catch (error) {
    restartLater(connection);
    throw error;
  }
  // It came before the restart that was waiting, whose listeners would otherwise never hear of it.
  if (restarting.has(connection)) fireHubReconnected();
}

const restarting = new WeakSet<ChatHubConnection>();

/** Tries until the connection is up again, forgotten, or being started by somebody else. */
function restartLater(connection: ChatHubConnection): void {
  if (restarting.has(connection)) return;
  restarting.add(connection);
  setTimeout(async () => {
    restarting.delete(connection);
    if (connection !== current || connection.state !== HubLinkState.Disconnected) return;
    try {
      await connection.start();
    } catch {
      restartLater(connection);
      return;
    }
    fireHubReconnected();
  }, RESTART_DELAY_MS);
}

/** Closes the connection for good; the next `getHubConnection` builds a new one. */
export async function stopHub(): Promise<void> {
  const connection = current;
  // Forgotten first, so that its close handler does not start it again.
  current = null;
  await connection?.stop();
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
