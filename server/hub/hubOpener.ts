/** Opens hubs: negotiation, sign-in of sockets, and the way from a method's name to its code. */
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { FastifyInstance } from 'fastify';
import { WebSocketServer } from 'ws';
import type { CallShapes } from '@/core/wire/input/calls';
import type { HubCaller } from '../area';
import { admitArguments } from '../door';
import type { CallPaces, Pace, Pauses } from '../pauses';
import { Refusal } from '../refusal';
import { safely } from '../safely';
import { bearerToken, type Sessions } from '../sessions';
import type { World } from '../state';
import type { AfterSave } from '../storage';
import { type HubConnection, HubConnections } from './connections';
import { HubSocket } from './protocol';
import { Tickets } from './tickets';

const MAX_RECORD_BYTES = 1024 * 1024;
/** Clients send nothing, and no stranger's text is worth reading. */
const MAX_NEGOTIATION_BYTES = 1024;

/**
 * How many kilobytes one person is listened to. Everybody waits while records are read, and much of them goes on to
 * others, whose lines may be slow. So whoever sends more waits: their line is left alone for a moment, and nothing on
 * it is lost. Whoever comes back to a voice channel sends some 15 kB to each person there.
 */
const LISTENING: Pace = { atOnce: 2048, everyMs: 20 };

type ArgumentsOf<Method> = Method extends (...args: infer A) => unknown ? A : never;
type ResultOf<Method> = Method extends (...args: never[]) => infer R ? R | Promise<R> : never;
type ConnectionListener = (connection: HubConnection) => void;

/** One hub as its features see it; `Methods` and `Events` are its vocabulary in the wire tables. */
export interface Hub<Methods, Events> {
  connections: HubConnections<Events>;
  method<M extends keyof Methods & string>(
    name: M,
    run: (caller: HubCaller, ...args: ArgumentsOf<Methods[M]>) => ResultOf<Methods[M]>,
  ): void;
  /** The connection is listed by then, and can be sent to. */
  onConnect(run: ConnectionListener): void;
  /** Runs however a connection ends, after it has left the lists. */
  onDisconnect(run: ConnectionListener): void;
}

interface Parts {
  app: FastifyInstance;
  world: World;
  sessions: Sessions;
  afterSave: AfterSave;
  pauses: Pauses;
}

export type OpenHub = <Methods, Events>(
  path: string,
  calls: CallShapes<Methods>,
  paces: CallPaces<keyof Methods & string>,
) => Hub<Methods, Events>;

export function hubOpener({ app, world, sessions, afterSave, pauses }: Parts): OpenHub {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_RECORD_BYTES });
  const doors = new Map<string, (request: IncomingMessage, socket: Duplex, head: Buffer) => void>();

  app.server.on('upgrade', (request, socket, head) => {
    const path = (request.url ?? '').split('?')[0] ?? '';
    // Other upgrades belong to the development server's hot reload, when it runs.
    if (!path.startsWith('/hubs/') && app.server.listenerCount('upgrade') > 1) return;
    // From here on nobody else listens, and an unheard error would end the process.
    socket.on('error', () => socket.destroy());
    try {
      const enter = doors.get(path);
      if (!enter) throw new Refusal(404, 'Not Found');
      enter(request, socket, head);
    } catch (error) {
      const status = error instanceof Refusal ? error.status : 500;
      socket.end(`HTTP/1.1 ${status} Refused\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`);
    }
  });
  app.addHook('preClose', async () => {
    for (const client of sockets.clients) client.terminate();
  });

  return <Methods, Events>(
    path: string,
    calls: CallShapes<Methods>,
    paces: CallPaces<keyof Methods & string>,
  ): Hub<Methods, Events> => {
    const connections = new HubConnections<Events>();
    const methods = new Map<string, (caller: HubCaller, ...args: unknown[]) => unknown>();
    const connected: ConnectionListener[] = [];
    const disconnected: ConnectionListener[] = [];
    const tickets = new Tickets();
    sessions.onEnd((sessionId) => connections.closeSession(sessionId));

    app.post(`${path}/negotiate`, { bodyLimit: MAX_NEGOTIATION_BYTES }, (request) => {
      const { user } = sessions.check(bearerToken(request.headers.authorization));
      return {
        negotiateVersion: 1,
        ...tickets.issue(user.id),
        availableTransports: [{ transport: 'WebSockets', transferFormats: ['Text'] }],
      };
    });

    doors.set(path, (request, socket, head) => {
      const given = new URLSearchParams(request.url?.split('?')[1]);
      // Browsers can't set headers on sockets, so they send the token in the address.
      const token = given.get('access_token') ?? bearerToken(request.headers.authorization);
      const { user, sessionId } = sessions.check(token);
      const id = tickets.redeem(given.get('id') ?? '', user.id);
      sockets.handleUpgrade(request, socket, head, (accepted) => {
        let rest: NodeJS.Timeout | undefined;
        const hear = (bytes: number) => {
          const restMs = pauses.spend(`${user.id} listening`, LISTENING, bytes / 1024);
          if (restMs === 0) return;
          accepted.pause();
          // What had arrived already is still heard, and each of these prolongs the one rest.
          clearTimeout(rest);
          rest = setTimeout(() => accepted.resume(), restMs).unref();
        };
        // A new line is no way around the wait.
        hear(0);
        accepted.on('message', (data) => hear((data as Buffer).length));
        const connection: HubConnection = {
          id,
          userId: user.id,
          sessionId,
          away: false,
          channelIds: new Set(),
          socket: new HubSocket(accepted, afterSave, {
            onReady() {
              // It may have ended between the upgrade and the handshake.
              if (!world.sessions.has(sessionId)) return connection.socket.close();
              connections.add(connection);
              tell(connected, connection);
            },
            onInvoke: (target, args) => invoke(connection, target, args),
            onClose() {
              if (connections.remove(connection)) tell(disconnected, connection);
            },
          }),
        };
      });
    });

    async function invoke(connection: HubConnection, target: string, args: unknown[]): Promise<unknown> {
      const run = methods.get(target);
      if (!run) throw new Refusal(404, `The hub has no method ${target.slice(0, 60)}.`);
      const user = world.users.get(connection.userId);
      if (!user) throw new Refusal(401, 'Your session has ended.');
      try {
        pauses.check(user.id, target as keyof Methods & string, paces);
        return await run({ user, connection }, ...admitArguments(calls, target, args));
      } catch (error) {
        if (error instanceof Refusal) throw error;
        console.error(`${target} failed`, error);
        throw new Error('Something went wrong on the server.');
      }
    }

    return {
      connections,
      method: (name, run) => methods.set(name, run as (caller: HubCaller, ...args: unknown[]) => unknown),
      onConnect: (run) => connected.push(run),
      onDisconnect: (run) => disconnected.push(run),
    };
  };
}

/** One feature's fault must not keep the others from hearing of a connection. */
function tell(listeners: ConnectionListener[], connection: HubConnection): void {
  for (const listener of listeners) safely(() => listener(connection));
}
