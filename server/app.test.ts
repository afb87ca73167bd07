// @vitest-environment node
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readdirSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { ChatMessage, UploadedFile } from '@/core/wire/messages';
import { client, firstChannel, next, PASSWORD, startServer, temporaryFolder } from './testServer';

const { base, request, signIn } = await startServer(afterAll);

test('bad input gets a clear error and leaves the server up', async () => {
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { server, channel } = await firstChannel(ada);
  const big = JSON.stringify({ displayName: 'x'.repeat(2_000_000) });
  const cases: [method: string, path: string, body: unknown, status: number, error: RegExp][] = [
    ['PATCH', '/api/me', '{"displayName":', 400, /valid JSON/],
    ['PATCH', '/api/me', '[1]', 400, /JSON object/],
    ['PATCH', '/api/me', '{"__proto__":{"role":"Owner"}}', 400, /./],
    ['PATCH', '/api/me', big, 413, /too large/],
    ['PATCH', '/api/me', { displayName: 7 }, 400, /Display name must be text/],
    ['PATCH', '/api/me', { avatarUrl: 'javascript:alert(1)' }, 400, /usable address/],
    ['PATCH', '/api/me', { email: 'other@home.example' }, 400, /code/],
    ['GET', '/api/channels/__proto__/messages', undefined, 404, /does not exist/],
    ['GET', `/api/channels/${channel.id}/messages?before=-1`, undefined, 400, /number/],
    ['POST', `/api/channels/${channel.id}/read`, { messageId: 1.5 }, 400, /whole number/],
    ['PATCH', `/api/servers/${server.id}`, { name: 'Mine' }, 403, /not allowed/],
    ['DELETE', `/api/servers/${server.id}`, undefined, 403, /owner/],
    ['POST', '/api/uploads', { file: 'x' }, 400, /form data/],
    ['GET', '/api/nothing', undefined, 404, /address/],
    ['GET', '/api/unfurl?url=constructor', undefined, 404, /preview/],
    ['GET', '/api/bots', undefined, 501, /can’t do that yet/],
  ];
  for (const [method, path, body, status, error] of cases) {
    const answer = await request(method, path, body, ben.accessToken);
    expect(answer, `${method} ${path}`).toEqual({ status, body: { error: expect.stringMatching(error) } });
  }
  expect((await request('GET', '/api/me')).status).toBe(401);
  expect(await ben.call('GET', '/api/me')).toMatchObject({ displayName: 'Ben', role: null });
});

test('uploads come back in ranges and never run as pages', async () => {
  const { accessToken } = await signIn('ada');
  const form = new FormData();
  form.set('file', new File(['<script>alert(1)</script>'], 'pagé.html', { type: 'text/html' }));
  const headers = { Authorization: `Bearer ${accessToken}` };
  const answer = await fetch(`${base}/api/uploads`, { method: 'POST', body: form, headers });
  const file = (await answer.json()) as UploadedFile;
  expect(file).toMatchObject({ name: 'pagé.html', type: 'text/html', size: 25 });
  const part = await fetch(base + file.url, {
    headers: { Range: 'bytes=1-6', Origin: 'https://elsewhere.example' },
  });
  expect([part.status, await part.text()]).toEqual([206, 'script']);
  expect(Object.fromEntries(part.headers)).toMatchObject({
    'content-type': 'application/octet-stream',
    'content-disposition': "attachment; filename*=UTF-8''pag%C3%A9.html",
    'content-security-policy': expect.stringContaining('sandbox'),
    'x-content-type-options': 'nosniff',
    'access-control-allow-origin': 'https://elsewhere.example',
  });
});

test('a killed server comes back with everything older than a second', async () => {
  const folder = temporaryFolder();
  const port = await freePort();
  const start = async () => {
    const child = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
      env: { ...process.env, PORT: String(port), VELMORA_DATA: folder, VELMORA_DEMO_PASSWORD: PASSWORD },
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    await once(child.stdout, 'data');
    return child;
  };
  const again = client(`http://127.0.0.1:${port}`);

  const first = await start();
  const ada = await again.signIn('ada');
  const { channel } = await firstChannel(ada);
  const hub = await ada.openHub();
  const echo = next(hub, 'MessageReceived', ({ content }) => content === 'last words');
  for (const content of ['one', 'two', 'last words']) {
    await hub.invoke('SendMessage', channel.id, content, null, null);
  }
  const message = await echo;
  await new Promise((resolve) => setTimeout(resolve, 1000));
  // Still writing when the end comes.
  await hub.invoke('SendMessage', channel.id, 'perhaps', null, null);
  first.kill('SIGKILL');
  await once(first, 'exit');

  const second = await start();
  const page = await ada.call<ChatMessage[]>('GET', `/api/channels/${channel.id}/messages`);
  expect(page.map(({ id }) => id)).toContain(message.id);
  second.kill('SIGTERM');
  await once(second, 'exit');
  expect(existsSync(join(folder, 'state.json')), readdirSync(folder).join()).toBe(true);
});

async function freePort(): Promise<number> {
  const probe = createServer().listen(0, '127.0.0.1');
  await once(probe, 'listening');
  const { port } = probe.address() as { port: number };
  probe.close();
  await once(probe, 'close');
  return port;
}
