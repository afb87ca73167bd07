// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import type { Sticker } from '@/core/wire/servers';
import { firstChannel, startServer } from './testServer';

/**
 * Follows a server's stickers over HTTP with two people, one who may add them and one who may not.
 */
const { signIn } = await startServer(afterAll);

test('stickers need the right, and belong to whoever added them', async () => {
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { server } = await firstChannel(ada);
  const path = `/api/servers/${server.id}/stickers`;
  const [first, second] = await ben.call<Sticker[]>('GET', path);
  const copy = { name: 'Copy', url: first?.url, type: 'image/png' };
  await expect(ben.call('POST', path, copy)).rejects.toThrow('not allowed');
  // Ada has the right, as the next call shows, so this refusal comes from the address alone.
  await expect(ada.call('POST', path, { ...copy, url: 'https://elsewhere.example/x.png' })).rejects.toThrow(
    'uploaded image',
  );
  await ada.call('POST', path, copy);
  await expect(ben.call('DELETE', `/api/stickers/${second?.id}`)).rejects.toThrow('not allowed');
  // Ben may delete this one, and Ada's copy stays although it shares the image's address.
  await ben.call('DELETE', `/api/stickers/${first?.id}`);
  expect((await ada.call<Sticker[]>('GET', path)).at(-1)).toMatchObject({
    name: 'Copy',
    createdById: ada.user.id,
  });
});
