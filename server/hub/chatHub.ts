/** The chat hub's door: negotiation, sign-in of sockets, and the way from a method's name to its code. */
import { randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import { WebSocketServer } from 'ws';
import { CHAT_HUB_PATH, type HubMethodName } from '@/core/wire/hub';
import type { HubCaller } from '../area';
import { Refusal } from '../refusal';
import { bearerToken, type Sessions } from '../sessions';
import type { World } from '../state';
import type { HubConnection, HubConnections } from './connections';
import type { Presence } from './presence';
import { HubSocket } from './protocol';

/**
 * 1,048,576 bytes for one incoming message; ws ends a connection that sends a larger one.
 */
const MAX_RECORD_BYTES = 1024 * 1024;

export type HubMethods = Map<HubMethodName, (caller: HubCaller, ...args: unknown[]) => unknown>;

interface Parts {
  world: World;
  sessions: Sessions;
  hub: HubConnections;
  presence: Presence;
  methods: HubMethods;
  touch(): void;
}

export function openChatHub(app: FastifyInstance, { world, sessions, hub, presence, methods, touch }: Parts) {
  app.post(`${CHAT_HUB_PATH}/negotiate`, (request) => {
    sessions.check(bearerToken(request.headers.authorization));
    const id = randomUUID();
    return {
      negotiateVersion: 1,
      connectionId: id,
      connectionToken: id,
      availableTransports: [{ transport: 'WebSockets', transferFormats: ['Text'] }],
    };
  });

  // With `noServer`, ws does not listen by itself: it sees only the sockets that the listener
  // below hands over, after path and token are checked.
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_RECORD_BYTES });
  app.server.on('upgrade', (request, socket, head) => {
    // "/hubs/a?access_token=t" splits into "/hubs/a" and "access_token=t". Without a "?" the query
    // is undefined, which reads as no parameters, so the header's token is used.
    const [path, query] = (request.url ?? '').split('?');
    // Other upgrades belong to the development server's hot reload, when it runs.
    if (!path?.startsWith('/hubs/') && app.server.listenerCount('upgrade') > 1) return;
    // From here on nobody else listens, and an unheard error would end the process.
    socket.on('error', () => socket.destroy());
    try {
      if (path !== CHAT_HUB_PATH) throw new Refusal(404, 'Not Found');
      // Browsers can't set headers on sockets, so they send the token in the address.
      const token =
        new URLSearchParams(query).get('access_token') ?? bearerToken(request.headers.authorization);
      const session = sessions.check(token);
      sockets.handleUpgrade(request, socket, head, (accepted) => {
        // The handlers below refer to `connection` before it is assigned; that works because they
        // run only on later socket events.
        const connection: HubConnection = {
          userId: session.user.id,
          sessionId: session.sessionId,
          away: false,
          channelIds: new Set(),
          socket: new HubSocket(accepted, {
            onReady() {
              // It may have ended between the upgrade and the handshake.
              if (!world.sessions.has(connection.sessionId)) return connection.socket.close();
              // Listing comes first: presence builds its lists from the hub, so the newcomer is
              // already online in the snapshot they get.
              hub.add(connection);
              presence.connectionsChanged(connection.userId);
              presence.sendTo(connection);
            },
            onInvoke: (target, args) => invoke(connection, target, args),
            onClose() {
              // This also runs for a connection that `onReady` turned away; it was not listed, so
              // `remove` changes nothing.
              hub.remove(connection);
              presence.connectionsChanged(connection.userId);
            },
          }),
        };
      });
    } catch (error) {
      const status = error instanceof Refusal ? error.status : 500;
      socket.end(`HTTP/1.1 ${status} Refused\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`);
    }
  });
  app.addHook('preClose', async () => {
    // Open sockets would hold up the server's shutdown; `terminate` drops them without waiting for
    // a closing handshake.
    for (const client of sockets.clients) client.terminate();
  });

  // `HubSocket` awaits each call before it starts the next, and sends the result, or the message
  // of a thrown error, back to the client.
  async function invoke(connection: HubConnection, target: string, args: unknown[]): Promise<unknown> {
    const run = methods.get(target as HubMethodName);
    // The name is the client's own text, so at most 60 characters of it are echoed.
    if (!run) throw new Refusal(404, `The hub has no method ${target.slice(0, 60)}.`);
    const user = world.users.get(connection.userId);
    if (!user) throw new Refusal(401, 'Your session has ended.');
    try {
      // Without `await`, a rejected promise would slip past the `catch`, and `finally` would run
      // before the method is done.
      return await run({ user, connection }, ...args);
    } catch (error) {
      if (error instanceof Refusal) throw error;
      console.error(`${target} failed`, error);
      throw new Error('Something went wrong on the server.');
    } finally {
      // Runs after success and failure alike, but not for the two refusals above, which are thrown
      // before the `try`.
      touch();
    }
  }
}
