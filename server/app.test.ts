// @vitest-environment node
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { afterAll, expect, onTestFinished, test } from 'vitest';
import type { AuthSession } from '@/core/wire/account';
import { CHAT_HUB_PATH } from '@/core/wire/hub';
import type { ChatMessage, UploadedFile } from '@/core/wire/messages';
import { now } from './state';
import { openStorage } from './storage';
import { client, firstChannel, PASSWORD, startServer, temporaryFolder } from './testServer';

/**
 * The tests on bad input, junk, searching and uploads share this one server, so what one of them
 * changes is there for the next. The others start their own or open a storage folder directly.
 */
const { base, request, signIn } = await startServer(afterAll);

test('bad input gets a clear error and leaves the server up', async () => {
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { server, channel } = await firstChannel(ada);
  // Two million characters are more than this route may read, so the answer is a 413 and not a
  // complaint about the contents.
  const big = JSON.stringify({ displayName: 'x'.repeat(2_000_000) });
  // Text bodies go out as they stand, so they can be broken JSON. `[1]` is valid JSON and is
  // refused by the route handler, while the body with `__proto__` already fails in the JSON
  // parser, where any wording will do. Ben belongs to the server without managing it, hence 403:
  // serverFor would tell an outsider 404.
  const cases: [method: string, path: string, body: unknown, status: number, error: RegExp][] = [
    ['PATCH', '/api/me', '{"displayName":', 400, /valid JSON/],
    ['PATCH', '/api/me', '[1]', 400, /JSON object/],
    ['PATCH', '/api/me', '{"__proto__":{"role":"Owner"}}', 400, /./],
    ['PATCH', '/api/me', big, 413, /too large/],
    ['PATCH', '/api/me', { displayName: 7 }, 400, /Display name must be text/],
    ['PATCH', '/api/me', { avatarUrl: 'javascript:alert(1)' }, 400, /uploaded here/],
    ['PATCH', '/api/me', { bannerUrl: 'https://watches.example/you.png' }, 400, /uploaded here/],
    ['PATCH', '/api/me', { email: 'other@home.example' }, 400, /code/],
    ['GET', '/api/channels/__proto__/messages', undefined, 404, /does not exist/],
    ['GET', `/api/channels/${channel.id}/messages?before=-1`, undefined, 400, /number/],
    ['POST', `/api/channels/${channel.id}/read`, { messageId: 1.5 }, 400, /whole number/],
    ['PATCH', `/api/servers/${server.id}`, { name: 'Mine' }, 403, /not allowed/],
    ['DELETE', `/api/servers/${server.id}`, undefined, 403, /owner/],
    ['POST', '/api/uploads', { file: 'x' }, 400, /form data/],
    ['GET', '/api/nothing', undefined, 404, /address/],
    ['GET', '/api/unfurl?url=constructor', undefined, 404, /preview/],
    ['GET', '/api/youtube/playlist?list=x', undefined, 400, /playlist/],
  ];
  for (const [method, path, body, status, error] of cases) {
    const answer = await request(method, path, body, ben.accessToken);
    // The whole body is compared, so an answer that carries anything besides `error` fails too.
    // The label names the call, as all cases share this line.
    expect(answer, `${method} ${path}`).toEqual({ status, body: { error: expect.stringMatching(error) } });
  }
  expect((await request('GET', '/api/me')).status).toBe(401);
  // None of the refused changes may have left a trace, neither a new name nor the role sent by way
  // of `__proto__`.
  expect(await ben.call('GET', '/api/me')).toMatchObject({ displayName: 'Ben', role: null });
});

test('nothing of what strangers send is read beyond what their call may hold', async () => {
  // This is 20,000 characters of broken JSON. A server that read it to the end would answer 400
  // for the syntax, so the statuses below show that it stopped earlier.
  const junk = '{"x":'.padEnd(20_000, '[');
  // The 404 and the 401 come from onRequest hooks, which run before a body is read: one finds no
  // route, the other no session.
  const cases: [method: string, path: string, status: number][] = [
    ['POST', '/api/auth/login', 413],
    ['POST', '/api/auth/refresh', 413],
    ['POST', `${CHAT_HUB_PATH}/negotiate`, 413],
    ['POST', '/api/nothing', 404],
    ['PUT', '/api/dens/me', 401],
  ];
  for (const [method, path, status] of cases) {
    expect(await request(method, path, junk), path).toMatchObject({ status });
  }
});

test('somebody who searches without end is asked to wait', async () => {
  const ada = await signIn('ada');
  const { server } = await firstChannel(ada);
  const search = () => request('GET', `/api/servers/${server.id}/search?q=a`, undefined, ada.accessToken);
  // All 30 leave at once, and both statuses must occur: some searches get through before the limit
  // bites, and the rest are refused. The general pace in onRequest lets GET pass, so this limit is
  // the search's own.
  const answers = await Promise.all(Array.from({ length: 30 }, search));
  expect(new Set(answers.map(({ status }) => status))).toEqual(new Set([200, 429]));
});

test('no other site may frame the page, and it runs no code from elsewhere', async () => {
  const pageFolder = temporaryFolder();
  // The folder must exist before the start, because createApp registers the static files only if
  // it finds it. The name matters as well: the page headers go only to paths that end in `.html`.
  writeFileSync(join(pageFolder, 'index.html'), '<!doctype html>');
  const { base: address } = await startServer(undefined, { pageFolder });
  const policy = (await fetch(address)).headers.get('content-security-policy');
  expect(policy).toContain("frame-ancestors 'none'");
  // The semicolon belongs to the check: it ends the directive, so no further source can stand
  // behind these two.
  expect(policy).toContain("script-src 'self' 'wasm-unsafe-eval';");
});

test('uploads come back in ranges and never run as pages', async () => {
  const { accessToken } = await signIn('ada');
  const form = new FormData();
  form.set('file', new File(['<script>alert(1)</script>'], 'pagé.html', { type: 'text/html' }));
  // Content-Type is left out on purpose: fetch writes it for a form, together with the boundary
  // between the parts.
  const headers = { Authorization: `Bearer ${accessToken}` };
  const answer = await fetch(`${base}/api/uploads`, { method: 'POST', body: form, headers });
  const file = (await answer.json()) as UploadedFile;
  expect(file).toMatchObject({ name: 'pagé.html', type: 'text/html', size: 25 });
  const part = await fetch(base + file.url, {
    headers: { Range: 'bytes=1-6', Origin: 'https://elsewhere.example' },
  });
  // Both ends of a range count, so bytes 1 to 6 of `<script>` are the six letters without the
  // bracket.
  expect([part.status, await part.text()]).toEqual([206, 'script']);
  // The upload was recorded as text/html but is served as a plain download. The é takes two bytes
  // in UTF-8, which gives `%C3%A9`.
  expect(Object.fromEntries(part.headers)).toMatchObject({
    'content-type': 'application/octet-stream',
    'content-disposition': "attachment; filename*=UTF-8''pag%C3%A9.html",
    'content-security-policy': expect.stringContaining('sandbox'),
    'x-content-type-options': 'nosniff',
    'access-control-allow-origin': 'https://elsewhere.example',
  });
});

test('a server killed while two people write has kept all they saw, and both are still signed in', async () => {
  const folder = temporaryFolder();
  const port = await freePort();
  const start = async () => {
    // A process of its own can be killed without any close hook running, so only what was already
    // stored survives.
    const child = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
      env: { ...process.env, PORT: String(port), VELMORA_DATA: folder, VELMORA_DEMO_PASSWORD: PASSWORD },
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    onTestFinished(() => void child.kill('SIGKILL'));
    await once(child.stdout, 'data');
    return child;
  };
  const again = client(`http://127.0.0.1:${port}`);
  const renew = async (refreshToken: string) =>
    (await again.request('POST', '/api/auth/refresh', { refreshToken })).body as AuthSession;

  let server = await start();
  // The second round writes on top of what was recovered after the first kill.
  for (let round = 0; round < 2; round++) {
    const people = await Promise.all(
      ['ada', 'ben'].map(async (name) => {
        const person = await again.signIn(name);
        const { channel } = await firstChannel(person);
        const seen: ChatMessage[] = [];
        const hub = await person.openHub((opening) =>
          opening.on('MessageReceived', (message) => seen.push(message)),
        );
        await hub.invoke('JoinChannel', channel.id);
        return { person, channel, hub, seen, refreshToken: person.refreshToken };
      }),
    );
    // Listening starts before the kill, so that the exit can't be missed.
    const isGone = once(server, 'exit');
    let isUp = true;
    const busy = Promise.allSettled(
      people.flatMap((one) => [
        (async () => {
          for (let n = 0; isUp; n++) await one.hub.invoke('SendMessage', one.channel.id, `${n}`, null, null);
        })(),
        (async () => {
          // The token is replaced only once an answer has arrived, so a renewal cut off by the
          // kill leaves the last one that the client received.
          while (isUp) one.refreshToken = (await renew(one.refreshToken)).refreshToken;
        })(),
      ]),
    );
    // The smaller count decides, so both people are in the middle of writing when the server dies.
    await expect
      .poll(() => Math.min(...people.map(({ seen }) => seen.length)), { timeout: 20_000 })
      .toBeGreaterThan(60);
    server.kill('SIGKILL');
    await isGone;
    // Cleared only after the exit, so that the loops are still busy during the kill. They must
    // then settle before the restart, or they would go on against the new server.
    isUp = false;
    await busy;

    server = await start();
    for (const { person, channel, seen, refreshToken } of people) {
      const stored: number[] = [];
      const first = Math.min(...seen.map(({ id }) => id));
      // Math.min of nothing is Infinity, so the first page is always fetched. Each further one
      // starts before the lowest id so far, until the oldest message seen is reached.
      while (Math.min(...stored) > first) {
        const before = stored.length > 0 ? `?before=${Math.min(...stored)}` : '';
        const page = await person.call<ChatMessage[]>('GET', `/api/channels/${channel.id}/messages${before}`);
        if (page.length === 0) break;
        stored.push(...page.map(({ id }) => id));
      }
      // More may be stored than was seen, but never less.
      expect(stored).toEqual(expect.arrayContaining(seen.map(({ id }) => id)));
      expect(await renew(refreshToken)).toMatchObject({ user: { id: person.user.id } });
    }
  }
});

test('a folder of an earlier version is taken over, and what follows is kept', async () => {
  const folder = temporaryFolder();
  const user = { id: 'u1', userName: 'eva', displayName: 'Eva', savedMessageIds: [7] };
  const message = { id: 7, placeId: 'c1', authorId: 'u1', content: 'Kept', reactions: [] };
  const keys = { tokenSecret: 'secret', pushKey: null };
  writeFileSync(
    join(folder, 'state.json'),
    JSON.stringify({ version: 1, keys, users: [user], messages: [message] }),
  );
  const first = await openStorage(folder);
  // The array is changed in place and nothing is told to save, yet the 8 must be there after
  // reopening.
  first.world.users.get('u1')?.savedMessageIds.push(8);
  await first.close();
  const { world, fresh, close } = await openStorage(folder);
  expect(fresh).toBe(false);
  expect(world.keys).toMatchObject(keys);
  expect([...world.users.values()]).toEqual([{ ...user, savedMessageIds: [7, 8] }]);
  const [kept] = world.messages.page('c1', undefined, 10);
  expect(kept).toEqual(message);
  if (kept) world.messages.remove(kept);
  await close();

  // Pages that are still open know the deleted message by its id.
  const third = await openStorage(folder);
  const draft = { placeId: 'c1', direct: false, authorId: 'u1', content: 'New', createdAt: now() };
  // Message 7 was the only one and is gone, so the next id can't be derived from the messages
  // left: the count itself must have been kept.
  expect(third.world.messages.add(draft).id).toBe(8);
  await third.close();
});

async function freePort(): Promise<number> {
  // Port 0 lets the system pick a free one. It is known only once the probe listens, and the probe
  // must be closed before the server can take it.
  const probe = createServer().listen(0, '127.0.0.1');
  await once(probe, 'listening');
  const { port } = probe.address() as { port: number };
  probe.close();
  await once(probe, 'close');
  return port;
}
