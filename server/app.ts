/** Puts the server together: storage, REST, hub, uploads and the page itself. */
import { existsSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { join, resolve, sep } from 'node:path';
import fastifyCompress from '@fastify/compress';
import fastifyStatic from '@fastify/static';
import Fastify, { type FastifyError, type FastifyInstance, type FastifyRequest } from 'fastify';
import { type EndpointName, endpoints } from '@/core/wire/endpoints';
import { CHAT_HUB_PATH, type ChatHubEvents, type ChatHubMethods } from '@/core/wire/hub';
import { bodies, chatCalls, queries } from '@/core/wire/input';
import type { IceServer } from '@/core/wire/voice';
import { Activities } from './activity/activities';
import { addressOf } from './address';
import type { Area } from './area';
import { CHAT_PACES, REQUEST_PACES } from './callPaces';
import { Chat } from './chat';
import { admitTo } from './door';
import { hubOpener } from './hub/hubOpener';
import { Presence } from './hub/presence';
import { createMailer } from './mail';
import { PAGE_HEADERS } from './pagePolicy';
import { Pauses } from './pauses';
import { Push } from './push';
import { badRequest, Refusal } from './refusal';
import { LARGE_BODIES, maxBodyBytes, PUBLIC_PACES, SMALL_BODY_BYTES } from './requestLimits';
import { areas } from './routes';
import { repeatedly } from './safely';
import { type DemoAccess, prepareDemo } from './seed';
import { bearerToken, Sessions } from './sessions';
import type { World } from './state';
import { openStorage } from './storage';
import { UploadRoom } from './uploadRoom';
import { receiveUpload, serveUploads } from './uploads';
import { TALK_TIMES, type TalkTimes } from './voice/talkTimes';

const DEFAULT_STORAGE_BYTES = 50 * 1024 ** 3;
const UPLOAD_SILENCE_MS = 30_000;

export interface AppOptions {
  /** Holds the state, the uploads and the mails. */
  dataFolder: string;
  /** Password of the demo people; otherwise the one made on the first start. */
  demoPassword?: string;
  /** The built client, if the server is to serve it. */
  pageFolder?: string;
  /** Answers every page address that the server has no route for; used by the development server. */
  servePage?(request: IncomingMessage, response: ServerResponse): void;
  /** What voice clients use to find ways through networks. */
  iceServers?: IceServer[];
  /** Room for uploads. */
  storageBytes?: number;
  /** How long an upload may stand still before it is ended. */
  uploadSilenceMs?: number;
  /** False leaves out the catalogue of films and series, as on servers that have no access to one. */
  watchCatalog?: boolean;
  /** Answers what a video playlist holds: its id is appended. */
  playlistUrl?: string;
  /** Lets single people do the work of crowds, to measure what a crowd does. */
  crowds?: boolean;
  /** The addresses of reverse proxies, with commas between. They are believed about whom they speak for. */
  trustedProxy?: string;
  /** Shorter waits, so that tests need not sit through them. */
  talkTimes?: Partial<TalkTimes>;
  /** Where mails and other notices are shown. */
  announce?(line: string): void;
}

export interface App {
  server: FastifyInstance;
  world: World;
  demo: DemoAccess;
}

export async function createApp(options: AppOptions): Promise<App> {
  const { demoPassword, pageFolder, servePage, announce = () => undefined } = options;
  const dataFolder = resolve(options.dataFolder);
  const uploadFolder = join(dataFolder, 'uploads');
  const { world, fresh, afterSave, close } = await openStorage(dataFolder);
  const server = Fastify({
    bodyLimit: SMALL_BODY_BYTES,
    forceCloseConnections: true,
    trustProxy: options.trustedProxy,
  });
  // No answer leaves before the changes that it confirms are stored.
  server.addHook('onSend', () => new Promise<void>(afterSave));
  server.addHook('onClose', close);
  // No client packs what it sends, and a small request could unpack to a large one.
  await server.register(fastifyCompress, { globalDecompression: false });
  acceptEmptyJson(server);
  allowOtherOrigins(server);
  answerErrors(server, servePage);
  const uploads = {
    world,
    folder: uploadFolder,
    room: new UploadRoom(world, uploadFolder, options.storageBytes ?? DEFAULT_STORAGE_BYTES),
    silenceMs: options.uploadSilenceMs ?? UPLOAD_SILENCE_MS,
  };
  await serveUploads(server, uploads);
  const demo = await prepareDemo({ world, fresh, dataFolder, uploadFolder, demoPassword });

  const sessions = new Sessions(world);
  const pauses = new Pauses(options.crowds);
  const openHub = hubOpener({ app: server, world, sessions, afterSave, pauses });
  const { connections: hub, ...chatHub } = openHub<ChatHubMethods, ChatHubEvents>(
    CHAT_HUB_PATH,
    chatCalls,
    CHAT_PACES,
  );
  const activities = new Activities(world, hub);
  const presence = new Presence(world, hub, activities);
  const push = new Push(world, hub);

  const answered = new Set<EndpointName>();

  function route(name: EndpointName, signedInOnly: boolean, answer: (call: never) => unknown): void {
    const { method, path } = endpoints[name];
    answered.add(name);
    const bodyLimit = maxBodyBytes(name, signedInOnly);
    const callerOf = ({ headers }: FastifyRequest) =>
      signedInOnly ? sessions.check(bearerToken(headers.authorization)) : undefined;
    server.route({
      method,
      url: path.replace(/\{(\w+)\}/g, ':$1'),
      bodyLimit,
      /** Turns people away before anything of what they send is read. */
      async onRequest(request) {
        const userId = callerOf(request)?.user.id;
        if (method === 'GET') return;
        if (!userId) return pauses.check(addressOf(request), name, PUBLIC_PACES);
        pauses.check(userId, name, REQUEST_PACES);
        const pieces = Math.floor(jsonBytes(request, bodyLimit) / SMALL_BODY_BYTES);
        if (pauses.take(`${userId} body`, LARGE_BODIES, pieces) > 0)
          throw new Refusal(429, REQUEST_PACES.refusal);
      },
      async handler(request, reply) {
        // The session may have ended while the rest of the request came in.
        const signedIn = callerOf(request);
        const { params } = request;
        const given = request.body ?? {};
        if (typeof given !== 'object' || Array.isArray(given)) {
          throw badRequest('The request must be a JSON object.');
        }
        const query = admitTo(queries, name, request.query);
        const body = admitTo(bodies, name, given);
        const result = await answer({ ...signedIn, params, query, body, request } as never);
        return result === undefined ? reply.code(204).send() : result;
      },
    });
  }

  const area: Area = {
    app: server,
    world,
    hub,
    presence,
    activities,
    sessions,
    push,
    uploadFolder,
    receiveUpload: (request, ownerId, rule) => receiveUpload(uploads, request, ownerId, rule),
    uploadRoom: uploads.room,
    roomsInPlay: new Set(),
    iceServers: options.iceServers ?? [],
    watchCatalog: options.watchCatalog ?? true,
    playlistUrl: options.playlistUrl,
    talkTimes: { ...TALK_TIMES, ...options.talkTimes },
    chat: new Chat(world, hub, push),
    mail: createMailer(dataFolder, announce),
    handle: (name, answer) => route(name, true, answer),
    handlePublic: (name, answer) => route(name, false, answer),
    every(intervalMs, run) {
      const timer = repeatedly(intervalMs, run);
      server.addHook('onClose', async () => clearInterval(timer));
    },
    ...chatHub,
    openHub,
  };
  for (const register of areas) register(area);
  for (const name of Object.keys(endpoints) as EndpointName[]) {
    if (answered.has(name)) continue;
    route(name, true, () => {
      throw new Refusal(501, 'This server can’t do that yet.');
    });
  }
  if (pageFolder && existsSync(pageFolder)) {
    await server.register(fastifyStatic, {
      root: resolve(pageFolder),
      decorateReply: false,
      setHeaders(reply, path) {
        if (path.endsWith('.html')) reply.headers(PAGE_HEADERS);
        // Packed already: left to itself, the compression would unpack these, and browsers get what they can't read.
        if (path.endsWith('.light')) reply.header('Content-Type', 'application/gzip');
        // Their addresses change with the contents, so nobody need ever ask again.
        if (path.includes(`${sep}assets${sep}`) || path.includes(`${sep}lounge${sep}`))
          reply.header('Cache-Control', 'public, max-age=31536000, immutable');
      },
    });
  }
  return { server, world, demo };
}

/** How much JSON a request may make the server read. Files are never read as JSON, and have a pace of their own. */
function jsonBytes({ headers }: FastifyRequest, limit: number): number {
  if (headers['content-type']?.startsWith('multipart/')) return 0;
  // Whoever sends in chunks need not say how much it will be.
  return headers['transfer-encoding'] ? limit : Math.min(limit, Number(headers['content-length'] ?? 0));
}

/** A request that announces JSON and sends none means the same as one without a body. */
function acceptEmptyJson(server: FastifyInstance): void {
  const parse = server.getDefaultJsonParser('error', 'error');
  server.removeContentTypeParser('application/json');
  server.addContentTypeParser('application/json', { parseAs: 'string' }, (request, body, done) => {
    if (body === '') done(null, undefined);
    else parse(request, body as string, done);
  });
}

function wordsFor(status: number): string {
  if (status >= 500) return 'Something went wrong on the server.';
  if (status === 413) return 'That is too large.';
  return 'The request can’t be read: it must be valid JSON.';
}

/** Errors are `{"error": text}`, in words for the person who sees them. */
function answerErrors(server: FastifyInstance, servePage: AppOptions['servePage']): void {
  server.setErrorHandler((error: FastifyError, request, reply) => {
    const status = error instanceof Refusal ? error.status : (error.statusCode ?? 500);
    if (!(error instanceof Refusal) && status >= 500)
      console.error(`${request.method} ${request.routeOptions.url} failed`, error);
    return reply.code(status).send({ error: error instanceof Refusal ? error.message : wordsFor(status) });
  });
  const nowhere = new Refusal(404, 'Nothing is found at this address.');
  server.addHook('onRequest', async ({ is404, method }) => {
    // What is sent to no address would otherwise be read all the same.
    if (is404 && method !== 'GET') throw nowhere;
  });
  server.setNotFoundHandler((request, reply) => {
    if (!servePage || /^\/(api|hubs)\//.test(request.url)) throw nowhere;
    reply.hijack();
    servePage(request.raw, reply.raw);
  });
}

/**
 * The desktop and phone shells load the page from elsewhere. Sessions travel in a header and never in
 * cookies, so another site that calls the server has nothing to gain from it.
 */
function allowOtherOrigins(server: FastifyInstance): void {
  server.addHook('onRequest', async (request, reply) => {
    const { origin } = request.headers;
    if (!origin) return;
    reply.headers({
      'Access-Control-Allow-Origin': origin,
      'Access-Control-Allow-Credentials': 'true',
      'Access-Control-Expose-Headers': 'Content-Disposition, Content-Range',
      Vary: 'Origin',
    });
    if (request.method !== 'OPTIONS') return;
    return reply
      .headers({
        'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
        'Access-Control-Allow-Headers': request.headers['access-control-request-headers'] ?? '*',
        'Access-Control-Max-Age': '86400',
      })
      .code(204)
      .send();
  });
}
