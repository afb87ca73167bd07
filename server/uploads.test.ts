// @vitest-environment node
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { firstChannel, type Person, startServer, temporaryFolder } from './testServer';

const MB = 1024 ** 2;

test('uploads end at what one person and all together may store, and messages go on', async () => {
  const dataFolder = temporaryFolder();
  const { base, signIn } = await startServer(undefined, { dataFolder, storageBytes: 40 * MB });
  const [ada, ben, cleo] = [await signIn('ada'), await signIn('ben'), await signIn('cleo')];
  const upload = async ({ accessToken }: Person, megabytes: number) => {
    const body = new FormData();
    body.append('file', new Blob([new Uint8Array(megabytes * MB)]), 'film.mp4');
    const headers = { Authorization: `Bearer ${accessToken}` };
    const answer = await fetch(`${base}/api/uploads`, { method: 'POST', headers, body });
    return answer.ok ? 'taken' : ((await answer.json()) as { error: string }).error;
  };
  expect(await upload(ada, 12)).toBe('taken');
  const before = readdirSync(join(dataFolder, 'uploads')).length;
  // Two at once must not both count on the same room.
  expect((await Promise.all([upload(ada, 6), upload(ada, 6)])).sort()).toEqual([
    'You have no room left for this file.',
    'taken',
  ]);
  expect(await upload(ben, 15)).toBe('taken');
  expect(await upload(cleo, 7)).toBe('There is no room left for this file.');
  expect(readdirSync(join(dataFolder, 'uploads'))).toHaveLength(before + 2);
  const { channel } = await firstChannel(ben);
  await (await ben.openHub()).invoke('SendMessage', channel.id, 'Full', null, null);
});
