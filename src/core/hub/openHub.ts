import { HubConnectionBuilder, LogLevel } from '@microsoft/signalr';
import { connectionToken } from '@/core/api/refresh';
import { API_BASE_URL } from '@/core/config';

const KEEP_ALIVE_MS = 10_000;
const SERVER_TIMEOUT_MS = 30_000;

export const HubLinkState = {
  Disconnected: 'Disconnected',
  Connecting: 'Connecting',
  Connected: 'Connected',
  Disconnecting: 'Disconnecting',
  Reconnecting: 'Reconnecting',
} as const;
export type HubLinkState = (typeof HubLinkState)[keyof typeof HubLinkState];

/** The methods or the events of a hub, by name. */
type Vocabulary<Names> = { [Name in keyof Names]: (...args: never[]) => unknown };

/** The hub client seen through the wire's own vocabulary of methods and events. */
export interface HubConnection<Methods extends Vocabulary<Methods>, Events extends Vocabulary<Events>> {
  readonly state: HubLinkState;
  readonly connectionId: string | null;
  invoke<M extends keyof Methods>(
    method: M,
    ...args: Parameters<Methods[M]>
  ): Promise<ReturnType<Methods[M]>>;
  on<E extends keyof Events>(event: E, handler: Events[E]): void;
  off<E extends keyof Events>(event: E, handler: Events[E]): void;
  start(): Promise<void>;
  stop(): Promise<void>;
  onclose(callback: (error?: Error) => void): void;
  onreconnecting(callback: (error?: Error) => void): void;
  onreconnected(callback: (connectionId?: string) => void): void;
}

interface HubOptions {
  /** How long to wait before each attempt to reconnect, by the number of attempts made before it. */
  retryDelayMs: (attemptsMade: number) => number;
  /** The same for starting anew, after a failed start or when the connection has been closed for good. */
  restartDelayMs: (attemptsMade: number) => number;
  /** Runs after every return of the connection, and when a start succeeds after one that failed. */
  onBack: () => void;
}

interface Hub<Methods extends Vocabulary<Methods>, Events extends Vocabulary<Events>> {
  connection: HubConnection<Methods, Events>;
  /** Connects if nobody has yet. A failure reaches the caller, and the start is repeated until one succeeds. */
  start: () => Promise<void>;
  /** Ends the connection for good. */
  close: () => Promise<void>;
}

/** The server answered, and said no: asking again changes nothing. */
export class HubRefusal extends Error {}

/** The server's own words follow a remark of the hub's about where they come from. */
function refusalIn(error: unknown): unknown {
  const words = error instanceof Error && /HubException: ([\s\S]+)$/.exec(error.message)?.[1];
  return words ? new HubRefusal(words, { cause: error }) : error;
}

export const LINE_LOST = 'The connection to the server is lost.';

/** One connection to one of the server's hubs. It is not started yet, and once started stays up until `close`. */
export function openHub<Methods extends Vocabulary<Methods>, Events extends Vocabulary<Events>>(
  path: string,
  { retryDelayMs, restartDelayMs, onBack }: HubOptions,
): Hub<Methods, Events> {
  const connection = new HubConnectionBuilder()
    .withUrl(API_BASE_URL + path, { accessTokenFactory: connectionToken })
    .withAutomaticReconnect({
      nextRetryDelayInMilliseconds: ({ previousRetryCount }) => retryDelayMs(previousRetryCount),
    })
    .withKeepAliveInterval(KEEP_ALIVE_MS)
    .withServerTimeout(SERVER_TIMEOUT_MS)
    .configureLogging(LogLevel.Warning)
    .build() as unknown as HubConnection<Methods, Events>;

  const invoke = connection.invoke.bind(connection) as (...call: unknown[]) => Promise<never>;
  connection.invoke = (...call: unknown[]) =>
    invoke(...call).catch((error) => {
      // The client's own words for a broken line mean nothing to the people who read them.
      if (connection.state === HubLinkState.Connected) throw refusalIn(error);
      throw new Error(LINE_LOST, { cause: error });
    });

  let isClosed = false;
  let isRestartDue = false;
  /** The connection is down or has failed to start, and the listeners are to hear of its return. */
  let isMissed = false;

  let starting: Promise<void> | undefined;

  /** Whoever starts the connection, and however long that takes: the first success is its return. */
  const begin = async () => {
    await connection.start();
    if (!isMissed) return;
    isMissed = false;
    onBack();
  };
  /** All who need the connection while it starts wait for the same start. */
  const startOnce = () => {
    starting ??= begin().finally(() => {
      starting = undefined;
    });
    return starting;
  };

  /** Tries until the connection is up again, closed, or being started by somebody else. */
  const restartLater = (attemptsMade = 0) => {
    isMissed = true;
    if (isClosed || isRestartDue) return;
    isRestartDue = true;
    setTimeout(() => {
      isRestartDue = false;
      if (isClosed || connection.state !== HubLinkState.Disconnected) return;
      startOnce().catch(() => restartLater(attemptsMade + 1));
    }, restartDelayMs(attemptsMade));
  };

  connection.onclose(() => restartLater());
  connection.onreconnected(onBack);

  return {
    connection,
    start: async () => {
      if (!starting && connection.state !== HubLinkState.Disconnected) return;
      try {
        await startOnce();
      } catch (error) {
        restartLater();
        throw error;
      }
    },
    close: async () => {
      // Noted first, so that the close handler does not start it again.
      isClosed = true;
      await connection.stop();
    },
  };
}
