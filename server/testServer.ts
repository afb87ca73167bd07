/** Starts servers on free ports for tests, with people signed in through the real client library. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type HubConnection, HubConnectionBuilder, LogLevel } from '@microsoft/signalr';
import { expect, onTestFinished } from 'vitest';
import type { AuthSession } from '@/core/wire/account';
import { CHAT_HUB_PATH, type ChatHubEvents, type HubEventName } from '@/core/wire/hub';
import type { Channel, Server } from '@/core/wire/servers';
import { type AppOptions, createApp } from './app';
import type { World } from './state';
import { openStorage } from './storage';

/**
 * Ties the pieces together: `startServer` runs the app on a folder of its own and hands out a
 * `client` bound to its address. There `signIn` turns a login into a `Person`, whose calls and
 * hubs carry that session's token. The same password goes to the app and into each login, so the
 * two must stay equal. When a server closes, what it stored is compared with what it held in
 * memory.
 */
export const PASSWORD = 'a demo password';

type Answer = { status: number; body: unknown };

export interface Person extends AuthSession {
  call<T = unknown>(method: string, path: string, body?: unknown): Promise<T>;
  /** `prepare` can listen for what arrives at once. */
  openHub(prepare?: (hub: HubConnection) => void, path?: string): Promise<HubConnection>;
}

/** Registers what is to be undone: after the test, or with `afterAll` after the file. */
type CleanUp = (undo: () => void | Promise<void>) => void;

/**
 * By default the folder lasts as long as the current test. Outside a test `afterAll` has to be
 * passed, since `onTestFinished` works only within one.
 */
export function temporaryFolder(cleanUp: CleanUp = onTestFinished): string {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  cleanUp(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

export async function startServer(cleanUp: CleanUp = onTestFinished, options: Partial<AppOptions> = {}) {
  // Registered before the server's own clean-up and needed by it, so this relies on clean-ups
  // running in reverse order.
  const dataFolder = temporaryFolder(cleanUp);
  const mails: string[] = [];
  const announce = (line: string) => mails.push(line);
  // `options` come last and win over the defaults, the data folder included.
  const app = await createApp({ dataFolder, demoPassword: PASSWORD, announce, ...options });
  const base = await app.server.listen({ host: '127.0.0.1', port: 0 });
  cleanUp(async () => {
    // Closing comes first, because the check opens the same folder, and `openStorage` locks it.
    await app.server.close();
    // A folder that was passed in may have served another server since.
    if (!options?.dataFolder) await expectAllSaved(app.world, dataFolder);
  });
  return { ...client(base), app, mails };
}

/** Finds changes that were made past the tables' own records: a restart would undo them. */
async function expectAllSaved(world: World, dataFolder: string): Promise<void> {
  const { world: stored, close } = await openStorage(dataFolder);
  // JSON would write a Map as `{}`, and any two tables would look equal. As lists they are
  // compared record by record, in order.
  const contents = ({ messages, ...tables }: World) =>
    JSON.parse(
      JSON.stringify({ ...tables, messages: messages.all() }, (_, value) =>
        value instanceof Map ? [...value.values()] : value,
      ),
    );
  expect(contents(stored)).toEqual(contents(world));
  await close();
}

export function client(base: string) {
  async function request(method: string, path: string, body?: unknown, token?: string): Promise<Answer> {
    // Text is sent as it is, so a test can send a body that is not valid JSON. Anything else is
    // encoded, and without a body there is no content type either.
    const response = await fetch(base + path, {
      method,
      headers: {
        ...(token ? { Authorization: `Bearer ${token}` } : {}),
        ...(body === undefined ? {} : { 'Content-Type': 'application/json' }),
      },
      body: body === undefined ? undefined : typeof body === 'string' ? body : JSON.stringify(body),
    });
    // Read as text first, since an empty answer can't be parsed as JSON.
    const text = await response.text();
    return { status: response.status, body: text ? JSON.parse(text) : undefined };
  }

  async function signIn(userName: string): Promise<Person> {
    const answer = await request('POST', '/api/auth/login', { userName, password: PASSWORD });
    const session = answer.body as AuthSession;
    return {
      ...session,
      async call<T>(method: string, path: string, body?: unknown) {
        const { status, body: result } = await request(method, path, body, session.accessToken);
        // The server's message becomes the error's, which lets tests match the wording of a
        // refusal.
        if (status >= 300) throw new Error((result as { error: string }).error);
        return result as T;
      },
      async openHub(prepare, path = CHAT_HUB_PATH) {
        const hub = new HubConnectionBuilder()
          .withUrl(base + path, { accessTokenFactory: () => session.accessToken })
          .configureLogging(LogLevel.None)
          .build();
        // Ends with the current test even if the server lives on for the whole file, so hubs have
        // to be opened inside a test.
        onTestFinished(() => hub.stop());
        // Before the start, so that nothing sent right after connecting is missed.
        prepare?.(hub);
        await hub.start();
        return hub;
      },
    };
  }
  return { base, request, signIn };
}

export async function firstChannel(person: Person): Promise<{ server: Server; channel: Channel }> {
  const [server] = await person.call<Server[]>('GET', '/api/servers');
  if (!server) throw new Error('No servers');
  const [channel] = await person.call<Channel[]>('GET', `/api/servers/${server.id}/channels`);
  if (!channel) throw new Error('No channels');
  return { server, channel };
}

type First<E extends HubEventName> = Parameters<ChatHubEvents[E]>[0];

/** The next event of a kind that matches. */
export function next<E extends HubEventName>(
  hub: HubConnection,
  event: E,
  matches: (payload: First<E>) => boolean = () => true,
): Promise<First<E>> {
  // Call this before causing the event, as earlier ones are not seen. Payloads that don't match
  // are passed over, and the first that does removes the listener. If none comes, the promise
  // stays open and the test runs into its time limit.
  return new Promise((resolve) => {
    const listen = (payload: First<E>) => {
      if (!matches(payload)) return;
      hub.off(event, listen);
      resolve(payload);
    };
    hub.on(event, listen);
  });
}
