// @vitest-environment node
import { expect, test } from 'vitest';
import type { UploadedFile } from '@/core/wire/messages';
import type { Suggestion } from '@/core/wire/suggestions';
import { startServer } from '../testServer';

test('an idea takes photos only, and is its author’s until it is planned', async () => {
  const { signIn, base } = await startServer();
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  // Latin-1 writes one byte per character, so `\x89` stays a single byte. As UTF-8 it would become
  // two, and the PNG signature would not match. The declared type is PNG for every file.
  const upload = async (content: string, name: string) => {
    const form = new FormData();
    form.append('file', new File([Buffer.from(content, 'latin1')], name, { type: 'image/png' }));
    const headers = { Authorization: `Bearer ${ben.accessToken}` };
    return fetch(`${base}/api/suggestions/images`, { method: 'POST', headers, body: form });
  };
  // Creating an idea answers with nothing, so its id has to be looked up by title.
  const ideaOfBen = async () => {
    const { items } = await ben.call<{ items: Suggestion[] }>('GET', '/api/suggestions');
    return items.find(({ title }) => title === 'Longer evenings');
  };

  // Name and declared type both say PNG, but the bytes are those of a GIF, and they decide.
  expect((await upload('GIF89a', 'photo.png')).status).toBe(415);
  const image = (await (await upload('\x89PNG\r\n\x1a\n', 'photo.png')).json()) as UploadedFile;
  const idea = { title: 'Longer evenings', body: '' };
  const elsewhere = { ...idea, images: ['https://elsewhere.example/a.png'] };
  await expect(ben.call('POST', '/api/suggestions', elsewhere)).rejects.toThrow('uploaded here');
  await ben.call('POST', '/api/suggestions', { ...idea, images: [image.url] });

  const path = `/api/suggestions/${(await ideaOfBen())?.id}`;
  // Ben wrote the idea but is not staff, so only Ada's change of status goes through.
  await expect(ben.call('PUT', `${path}/status`, { status: 1, note: '' })).rejects.toThrow();
  await ada.call('PUT', `${path}/status`, { status: 1, note: '' });
  // At status 1 the author can't delete any more; back at 0 he can.
  await expect(ben.call('DELETE', path)).rejects.toThrow();
  await ada.call('PUT', `${path}/status`, { status: 0, note: '' });
  await ben.call('DELETE', path);
  expect(await ideaOfBen()).toBeUndefined();
});
