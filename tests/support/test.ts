import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type HubConnection, HubConnectionBuilder, LogLevel } from '@microsoft/signalr';
import { test as base, type Page } from '@playwright/test';
import type { UserSettings } from '@/core/settings/userSettings';
import { CHAT_HUB_PATH } from '@/core/wire/hub';
// biome-ignore lint/style/noRestrictedImports: no alias leads to the server
import { type App, createApp } from '../../server/app';

export { expect } from '@playwright/test';

const PASSWORD = 'lamplight42';

export interface TestServer extends App {
  url: string;
  password: string;
  /** The code in the newest mail to an address. */
  mailedCode(address: string): string;
  stop(): Promise<void>;
  /** Comes back at the same address with what it has stored; every connection is lost. */
  restart(): Promise<void>;
  /** Connects to the chat hub, or another one, as one of the demo people, without a browser. */
  openHub(userName: string, path?: string): Promise<HubConnection>;
  /** Calls an endpoint as one of the demo people. */
  call(userName: string, method: string, path: string, body?: object): Promise<unknown>;
}

async function startServer(crowds: boolean): Promise<TestServer> {
  const dataFolder = await mkdtemp(join(tmpdir(), 'velmora-test-'));
  const mails: string[] = [];
  const open = () =>
    createApp({
      dataFolder,
      demoPassword: PASSWORD,
      crowds,
      // A page that draws a room without graphics hardware may need long to find its way back.
      talkTimes: { holdMs: 60_000, guestMs: 120_000 },
      pageFolder: process.env.VELMORA_DIST || 'dist',
      announce: (line) => mails.push(line),
    });
  const app = await open();
  const url = await app.server.listen({ host: '127.0.0.1', port: 0 });

  const running: TestServer = {
    ...app,
    url,
    password: PASSWORD,
    mailedCode(address) {
      const mail = mails.findLast((line) => line.startsWith(`Mail to ${address}`));
      const code = mail && /\b\d{6}\b/.exec(mail.slice(mail.indexOf('\n')))?.[0];
      if (!code) throw new Error(`No code was mailed to ${address}`);
      return code;
    },
    async stop() {
      await running.server.close();
      await rm(dataFolder, { recursive: true, force: true });
    },
    async restart() {
      await running.server.close();
      Object.assign(running, await open());
      await running.server.listen({ host: '127.0.0.1', port: Number(new URL(url).port) });
    },
    async openHub(userName, path = CHAT_HUB_PATH) {
      const { accessToken } = await logIn(url, userName);
      const hub = new HubConnectionBuilder()
        .withUrl(url + path, { accessTokenFactory: () => accessToken })
        .configureLogging(LogLevel.None)
        .build();
      await hub.start();
      return hub;
    },
    async call(userName, method, path, body) {
      const { accessToken } = await logIn(url, userName);
      return send(url, method, path, body, accessToken);
    },
  };
  return running;
}

async function send(url: string, method: string, path: string, body?: object, token?: string) {
  const response = await fetch(url + path, {
    method,
    headers: {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: body && JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`${method} ${path}: ${response.status} ${await response.text()}`);
  return response.status === 204 ? undefined : response.json();
}

const logIn = (url: string, userName: string) =>
  send(url, 'POST', '/api/auth/login', { userName, password: PASSWORD, trustedDeviceToken: null });

interface Fixtures {
  /** Lets single people post as fast as a crowd. */
  crowds: boolean;
  /** Closes the pages that a test opened for other people: a 3D room left open would slow down all tests after it. */
  closeOthers: undefined;
  /** A server of this test's own, with the demo people in it. */
  server: TestServer;
  /**
   * Opens the workspace as one of the demo people, past sign-in and tour. Characters outside rooms stay away unless
   * the settings say otherwise: drawing them in software would slow down every test.
   */
  signIn: (page: Page, userName: string, settings?: Partial<UserSettings>) => Promise<void>;
}

export const test = base.extend<Fixtures>({
  closeOthers: [
    async ({ browser }, use) => {
      await use(undefined);
      await Promise.all(browser.contexts().map((context) => context.close()));
    },
    { auto: true },
  ],
  crowds: [false, { option: true }],
  server: async ({ crowds }, use) => {
    const server = await startServer(crowds);
    await use(server);
    await server.stop();
  },
  baseURL: async ({ server }, use) => use(server.url),
  signIn: async ({ server }, use) => {
    await use(async (page, userName, settings) => {
      const { refreshToken, user } = await logIn(server.url, userName);
      // Any file of the page's origin gives access to its storage without starting the program.
      await page.goto(`${server.url}/manifest.webmanifest`);
      await page.evaluate(
        ([token, userId, chosen]) => {
          const stored = JSON.parse(localStorage.getItem('velmora.settings') ?? '{}');
          localStorage.setItem(
            'velmora.settings',
            JSON.stringify({ show3dCharacters: false, ...stored, ...chosen }),
          );
          localStorage.setItem('velmora.refreshToken', token);
          localStorage.setItem(`velmora:onboarded:${userId}`, '1');
        },
        [refreshToken, user.id, settings] as const,
      );
      await page.goto(server.url);
    });
  },
});
