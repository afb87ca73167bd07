// @vitest-environment node
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import type * as files from 'node:fs/promises';
import { request } from 'node:http';
import { connect } from 'node:net';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { StorageStatus } from '@/core/wire/admin';
import { firstChannel, type Person, startServer, temporaryFolder } from './testServer';

const MB = 1024 ** 2;

/** Stands in for the real disk when set. */
const disk = vi.hoisted(() => ({ freeBytes: undefined as number | undefined }));
vi.mock('node:fs/promises', async (load) => {
  const real = await load<typeof files>();
  const statfs = async (folder: string) =>
    disk.freeBytes === undefined
      ? real.statfs(folder)
      : { bavail: disk.freeBytes, blocks: 100 * MB, bsize: 1 };
  return { ...real, statfs };
});

async function upload(base: string, { accessToken }: Person, megabytes: number): Promise<string> {
  const body = new FormData();
  body.append('file', new Blob([new Uint8Array(megabytes * MB)]), 'film.mp4');
  const headers = { Authorization: `Bearer ${accessToken}` };
  const answer = await fetch(`${base}/api/uploads`, { method: 'POST', headers, body });
  return answer.ok ? 'taken' : ((await answer.json()) as { error: string }).error;
}

test('uploads end at what one person and all together may store, and messages go on', async () => {
  const dataFolder = temporaryFolder();
  const { base, signIn } = await startServer(undefined, { dataFolder, storageBytes: 40 * MB });
  const [ada, ben, cleo] = [await signIn('ada'), await signIn('ben'), await signIn('cleo')];
  expect(await upload(base, ada, 12)).toBe('taken');
  const before = readdirSync(join(dataFolder, 'uploads')).length;
  // Two at once must not both count on the same room.
  expect((await Promise.all([upload(base, ada, 6), upload(base, ada, 6)])).sort()).toEqual([
    'You have no room left for this file.',
    'taken',
  ]);
  expect(await upload(base, ben, 15)).toBe('taken');
  expect(await upload(base, cleo, 7)).toBe('There is no room left for this file.');
  expect(readdirSync(join(dataFolder, 'uploads'))).toHaveLength(before + 2);
  const { channel } = await firstChannel(ben);
  await (await ben.openHub()).invoke('SendMessage', channel.id, 'Full', null, null);
});

test('the storage page says that it is full when the disk is', async () => {
  onTestFinished(() => {
    disk.freeBytes = undefined;
  });
  disk.freeBytes = 10 * MB;
  const { base, signIn } = await startServer();
  const ada = await signIn('ada');
  expect(await upload(base, ada, 1)).toBe('There is no room left for this file.');
  const status = await ada.call<StorageStatus>('GET', '/api/admin/storage');
  expect(status).toMatchObject({ maxBytes: status.usedBytes, percent: 100, level: 'critical' });
});

test('what is left of a refused upload is taken, or browsers would never read why', async () => {
  const { base, signIn } = await startServer(undefined, { storageBytes: 10 * MB });
  const { accessToken } = await signIn('ada');
  const socket = connect(Number(new URL(base).port), '127.0.0.1');
  const answer = once(socket, 'data');
  const start = '---\r\nContent-Disposition: form-data; name="file"; filename="film.mp4"\r\n\r\n';
  const lines = [
    ...['POST /api/uploads HTTP/1.1', 'Host: velmora', `Authorization: Bearer ${accessToken}`],
    // Without a length, nobody knows before that it won't fit.
    ...['Content-Type: multipart/form-data; boundary=-', 'Transfer-Encoding: chunked', ''],
    ...[(start.length + 40 * MB).toString(16), start],
  ];
  socket.write(lines.join('\r\n'));
  await new Promise((sent) => socket.write(Buffer.alloc(40 * MB), sent));
  expect(String(await answer)).toContain('507');
  socket.destroy();
});

test('an upload that stands still takes no room from others, and is ended', async () => {
  const { base, signIn } = await startServer(undefined, { storageBytes: 40 * MB, uploadSilenceMs: 3000 });
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const silent = Array.from({ length: 3 }, () => {
    const started = request(`${base}/api/uploads`, {
      method: 'POST',
      headers: {
        Authorization: `Bearer ${ben.accessToken}`,
        'Content-Type': 'multipart/form-data; boundary=-',
        'Content-Length': 15 * MB,
      },
    });
    started.write('---\r\nContent-Disposition: form-data; name="file"; filename="film.mp4"\r\n\r\nstart');
    return once(started, 'response');
  });
  const ended = Promise.allSettled(silent);
  expect(await upload(base, ada, 15)).toBe('taken');
  expect(await ended).toMatchObject(silent.map(() => ({ reason: { code: 'ECONNRESET' } })));
});
