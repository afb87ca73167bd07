// @vitest-environment node
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, onTestFinished, test, vi } from 'vitest';
import { LOUNGE_HUB_PATH } from '@/core/wire/lounge';
import type { DenNote, RoomMemories } from '@/core/wire/rooms';
import type { Channel } from '@/core/wire/servers';
import { firstChannel, startServer } from '../testServer';

const { signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];
/**
 * The form of the address is enough for these tests; nothing is uploaded under this name.
 */
const imageUrl = '/api/uploads/0123456789abcdef0123456789abcdef.jpg';

test('a room keeps photos and notes, whose authors and moderators can take them away', async () => {
  const { server } = await firstChannel(ada);
  const { id } = await ada.call<Channel>('POST', `/api/servers/${server.id}/channels`, {
    name: 'Lounge',
    type: 'Voice',
  });
  await ada.call('PATCH', `/api/servers/${server.id}/channels/${id}`, { roomTheme: 'Lounge' });
  await (await ben.openHub()).invoke('JoinVoice', id);
  const heard: string[] = [];
  // Ben's page listens in the room while the changes come in over HTTP, partly from Ada, who never
  // enters it.
  const lounge = await ben.openHub((hub) => {
    for (const event of ['MemoriesChanged', 'NotesChanged']) hub.on(event, () => heard.push(event));
  }, LOUNGE_HUB_PATH);
  await lounge.invoke('Join', id);

  // A Den route is given the id of a channel's room here. Both sets of routes work on the same
  // memories, so either accepts either kind of place.
  await ada.call('POST', `/api/dens/${id}/photos`, { imageUrl, caption: ' Film night ' });
  // A photo announces itself with MemoriesChanged alone; the notes below bring NotesChanged as
  // well.
  await vi.waitFor(() => expect(heard).toEqual(['MemoriesChanged']));
  await ben.call('POST', `/api/rooms/${id}/memories`, { text: 'Lovely sofa' });
  await ada.call('POST', `/api/dens/${id}/notes`, { text: '', gift: '🍪' });
  await vi.waitFor(() => expect(heard.filter((event) => event === 'NotesChanged')).toHaveLength(2));

  const seen = await ben.call<RoomMemories>('GET', `/api/rooms/${id}/memories`);
  // Notes come newest first, so the later gift precedes the sofa. This view joins gift and text
  // into one string, and an empty text leaves the gift without a blank after it.
  expect(seen).toMatchObject({
    canModerate: false,
    notes: [{ text: '🍪', authorName: 'Ada' }, { text: 'Lovely sofa' }],
    photos: [{ text: 'Film night', imageUrl, authorId: ada.user.id }],
  });
  // The same two notes as a Den's guestbook shows them: gift and text stay apart, and "mine"
  // depends on who asks, here Ben.
  const { notes } = await ben.call<{ notes: DenNote[] }>('GET', `/api/dens/${id}/notes`);
  expect(notes).toMatchObject([
    { gift: '🍪', text: '', mine: false },
    { gift: null, text: 'Lovely sofa', mine: true },
  ]);

  const photo = `/api/dens/${id}/photos/${seen.photos[0]?.id}`;
  // Ben is neither the author of the photo nor a moderator, so he may neither reword nor remove
  // it.
  await expect(ben.call('PUT', photo, { caption: 'Mine' })).rejects.toThrow('not allowed');
  await expect(ben.call('DELETE', photo)).rejects.toThrow('not allowed');
  // Index 1 is Ben's older note. Ada did not write it and takes it away as a moderator.
  await ada.call('DELETE', `/api/rooms/${id}/memories/${seen.notes[1]?.id}`);
  await ada.call('DELETE', photo);
  expect(await ada.call('GET', `/api/rooms/${id}/memories`)).toMatchObject({
    canModerate: true,
    notes: [{ text: '🍪' }],
    photos: [],
  });
});

test('strangers see nothing of a Den, and its pictures are uploads', async () => {
  // The answer is "does not exist" and not "not allowed", so a stranger does not learn whether
  // there is anything to see.
  await expect(ben.call('GET', `/api/rooms/${ada.user.id}/memories`)).rejects.toThrow('does not exist');
  const elsewhere = { imageUrl: 'https://watches.example/you.png', caption: '' };
  await expect(ada.call('POST', `/api/dens/${ada.user.id}/photos`, elsewhere)).rejects.toThrow(
    'uploaded here',
  );
});

test('playlists are read where the settings say', async () => {
  const feed = createServer((request, response) => {
    // The page holds ids in two notations and one of them twice; the expected list has each id
    // once, in order of first appearance.
    const page = '<yt:videoId>aaaaaaaaaaa</yt:videoId> "videoId":"bbbbbbbbbbb" "videoId":"aaaaaaaaaaa"';
    // The page is given only if the address ends in the wanted id, which also proves that the id
    // is appended to the setting. Other lists get an empty page, which the server reports as not
    // public.
    response.end(request.url?.endsWith('=PL0123456789') ? page : '');
  });
  await new Promise<void>((resolve) => feed.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void feed.close());
  const playlistUrl = `http://127.0.0.1:${(feed.address() as AddressInfo).port}/feed?list=`;
  // A server of its own, since the address is a setting given at the start. Ada's server has no
  // such setting, so the same list fails there.
  const other = await (await startServer(undefined, { playlistUrl })).signIn('ada');
  const ask = (id: string, person = other) => person.call('GET', `/api/youtube/playlist?list=${id}`);
  expect(await ask('PL0123456789')).toEqual({ videoIds: ['aaaaaaaaaaa', 'bbbbbbbbbbb'] });
  await expect(ask('PLprivate0000')).rejects.toThrow('Check that it is public');
  await expect(ask('PL0123456789', ada)).rejects.toThrow('Check that it is public');
});
