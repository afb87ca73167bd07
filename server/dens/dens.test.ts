// @vitest-environment node
import { readFileSync } from 'node:fs';
import type { HubConnection } from '@microsoft/signalr';
import { afterAll, expect, test, vi } from 'vitest';
import { denSeats } from '@/core/den/denSeats';
import { defaultDen, makeItem } from '@/core/den/presets';
import { MAX_ITEMS } from '@/core/den/validateDen';
import type { DenItem, DenLayout } from '@/core/wire/den';
import type { DenEntryRequest } from '@/core/wire/dens';
import { LOUNGE_HUB_PATH } from '@/core/wire/lounge';
import type { RoomMemories } from '@/core/wire/rooms';
import { next, type Person, startServer } from '../testServer';

/**
 * One server serves the whole file, so Dens, visits and tracks carry over from test to test.
 * Several tests count on what earlier ones left or cleared away, and their order matters.
 */
const { signIn, base, app } = await startServer(afterAll, { talkTimes: { holdMs: 100, guestMs: 500 } });
const [ada, ben, dan] = [await signIn('ada'), await signIn('ben'), await signIn('dan')];
const den = `/api/dens/${ada.user.id}`;
const cannon = { type: 'confettiCannon', x: 0, z: 0, rot: 0 };

/** Lets somebody into Ada's Den. */
async function letIn(visitor: HubConnection): Promise<DenEntryRequest> {
  // The request is made on the visitor's own connection, which the visit then hangs on: when that
  // one stops without another having resumed it, the visit is over.
  const request = await visitor.invoke<DenEntryRequest>('RequestDenEntry', ada.user.id);
  const adaHub = await ada.openHub();
  await adaHub.invoke('RespondDenEntry', request.id, true);
  return request;
}

async function upload(person: Person, path: string, name: string, bytes: Uint8Array<ArrayBuffer>) {
  const form = new FormData();
  form.append('file', new Blob([bytes]), name);
  // No content type is set here: fetch adds it for a form, with the boundary that the server needs
  // to split the body.
  const headers = { Authorization: `Bearer ${person.accessToken}` };
  const response = await fetch(base + path, { method: 'POST', headers, body: form });
  // Gives back the status instead of throwing, so that a test can look at a refused upload as well
  // as at an accepted one.
  return { status: response.status, ...((await response.json()) as { url: string; error: string }) };
}

test('only the owner opens the door, and a visit ends for all that came with it', async () => {
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  const lounge = await ben.openHub(undefined, LOUNGE_HUB_PATH);
  await expect(ben.call('GET', den)).rejects.toThrow('Ask the owner');
  await expect(lounge.invoke('JoinDen', ada.user.id)).rejects.toThrow('Ask the owner');
  await expect(benHub.invoke('JoinVoice', ada.user.id)).rejects.toThrow('does not exist');

  // Listening starts before the request is sent; otherwise the event could arrive before anybody
  // waits for it.
  const heard = next(adaHub, 'DenEntryChanged');
  const first = await benHub.invoke('RequestDenEntry', ada.user.id);
  expect(await heard).toMatchObject({ id: first.id, visitorName: 'Ben', status: 'pending' });
  // Ben knows the id of his own request, and still gets the answer for one that doesn't exist:
  // knowing the id is not enough to open the door.
  await expect(benHub.invoke('RespondDenEntry', first.id, true)).rejects.toThrow('does not exist');
  await adaHub.invoke('RespondDenEntry', first.id, false);
  // A refused request can't be taken up again, so resuming it gives null, not an error.
  expect(await benHub.invoke('ResumeDenEntry', first.id)).toBeNull();

  const request = await letIn(benHub);
  await benHub.invoke('JoinVoice', ada.user.id);
  // One person is listed, Ben himself: Ada has let him in without being inside.
  expect(await lounge.invoke('JoinDen', ada.user.id)).toHaveLength(1);
  // Two requests were made, but just the approved one led to an entry. The number also depends on
  // nobody having entered Ada's Den before this test.
  expect(await ben.call('GET', `${den}/stats`)).toMatchObject({ visits: 1 });
  // Ada has saved nothing yet, so this is the Den that everybody begins with, at revision 0. It
  // has to run before the tests that furnish her room.
  expect(await ben.call('GET', den)).toEqual({ ...defaultDen(), revision: 0 });

  const shownOut = new Promise<void>((resolve) => lounge.on('LoungeSessionEnded', resolve));
  const moved = next(benHub, 'VoiceMoved');
  // One cancelled entry ends three things: the place in the lounge, the voice channel and the
  // right to read the Den. Both listeners are set up before it.
  await benHub.invoke('CancelDenEntry', request.id);
  await shownOut;
  // Not as one whose talk goes on elsewhere.
  expect((await moved).reason).toBe('');
  await expect(ben.call('GET', den)).rejects.toThrow('Ask the owner');
});

test('a guest who has left the room has to ask again, though their page stays connected', async () => {
  const benHub = await ben.openHub();
  const lounge = await ben.openHub(undefined, LOUNGE_HUB_PATH);
  await letIn(benHub);
  await lounge.invoke('JoinDen', ada.user.id);
  // The approval from letIn raises the same event, so the condition waits for the cancellation and
  // passes over other states.
  const over = next(benHub, 'DenEntryChanged', ({ status }) => status === 'cancelled');
  await lounge.stop();
  // The server notices the closed connection in its own time. Without this wait the next attempt
  // could still find the visit open.
  await over;
  const again = await ben.openHub(undefined, LOUNGE_HUB_PATH);
  await expect(again.invoke('JoinDen', ada.user.id)).rejects.toThrow('Ask the owner');
  await expect(ben.call('GET', den)).rejects.toThrow('Ask the owner');
});

test('whoever reloads the page at the door and knocks again stands there once', async () => {
  const [adaHub, former, other] = [await ada.openHub(), await dan.openHub(), await dan.openHub()];
  await former.invoke('RequestDenEntry', ada.user.id);
  // A second window of Dan's knocks too. Its request has to survive when the first window closes,
  // which shows that requests belong to connections and not just to people.
  const elsewhere = await other.invoke('RequestDenEntry', ada.user.id);
  await former.stop();
  const again = await (await dan.openHub()).invoke('RequestDenEntry', ada.user.id);
  // Arrays match here only at equal length, so a request left behind by the closed window would
  // make three and fail the test.
  expect(await adaHub.invoke('GetDenEntryRequests')).toMatchObject([{ id: elsewhere.id }, { id: again.id }]);
});

test('a visit goes on over a new connection', async () => {
  const first = await ben.openHub();
  const request = await letIn(first);
  const second = await ben.openHub();
  // The second connection takes the visit over while the first is still there. In the other order
  // there would be a moment without a connection, and the visit would end.
  expect(await second.invoke('ResumeDenEntry', request.id)).toMatchObject({ status: 'approved' });
  await first.stop();
  expect(await ben.call('GET', den)).toBeTruthy();
  // Ends Ben's visit, because a later test expects him to be refused at the same Den.
  await second.invoke('CancelDenEntry', request.id);
});

test('a Den is saved with pictures that were uploaded here, and its things do what they are for', async () => {
  const png = new Uint8Array(readFileSync('public/icon-192.png'));
  // The bytes are a PNG and the name says JPEG. The address below ends in .png, so the content
  // decides.
  const wallArt = await upload(ada, '/api/dens/me/wall-art', 'Beach.JPEG', png);
  expect(wallArt.url).toMatch(/^\/api\/uploads\/[0-9a-f]{32}_[0-9a-f]{32}\.png$/);
  // The opposite case: a name that promises a picture over bytes that are none.
  const fake = await upload(ada, '/api/dens/me/wall-art', 'page.png', new TextEncoder().encode('<script>'));
  expect(fake).toMatchObject({ status: 400, error: expect.stringContaining('JPEG, PNG or WebP') });

  const base = defaultDen();
  const pins = [{ imageUrl: wallArt.url, caption: 'Beach' }];
  const board = { type: 'photoBoard', x: -5.8, z: 0, rot: 1, pins };
  // The order matters below: the cannon is item 0 and the board is item 1, and the effects are
  // called by these numbers.
  const layout: DenLayout = { ...base, items: [cannon, board, ...base.items] };
  const lounge = await ada.openHub(undefined, LOUNGE_HUB_PATH);
  await lounge.invoke('JoinDen', ada.user.id);
  const changed = new Promise((resolve) => lounge.on('DenChanged', resolve));
  // A loose match, since the answer also carries the new revision, which the layout that was sent
  // lacks.
  expect(await ada.call('PUT', '/api/dens/me', layout)).toMatchObject(layout);
  expect(await changed).toMatchObject(layout);
  const news = await ben.call<{ items: object[] }>('GET', '/api/me/highlights');
  expect(news.items[0]).toMatchObject({ kind: 'room', userId: ada.user.id });

  const unknown = structuredClone(layout);
  // The address has the right form but no upload behind it, so it gets past the check of the
  // layout and fails at the look into the uploads.
  unknown.items[1] = { ...board, pins: [{ imageUrl: `/api/uploads/${'a'.repeat(32)}.png` }] };
  await expect(ada.call('PUT', '/api/dens/me', unknown)).rejects.toThrow('never uploaded');
  await expect(ada.call('PUT', '/api/dens/me', { ...layout, items: [null] })).rejects.toThrow('item');

  const effect = new Promise((resolve) => lounge.on('DenEffect', resolve));
  // Item 1 is the photo board, which has no confetti. Had this call been sent round all the same,
  // the promise above would have resolved with index 1 and the comparison below would fail.
  await expect(lounge.invoke('DenEffect', 'confetti', 1)).rejects.toThrow();
  await lounge.invoke('DenEffect', 'confetti', 0);
  expect(await effect).toEqual({ kind: 'confetti', index: 0 });
});

test('a new armchair disturbs nobody inside, and opens or closes no door', async () => {
  // The sofa stays first in both layouts, so its seat keeps number 0 when the armchair is added
  // after it.
  const [sofa, chair] = [makeItem('sofa', 0, 0), makeItem('armchair', 5, 5)];
  const walls = [{ x1: -5, z1: 3, x2: -4, z2: 3, door: true, style: 'wood' }];
  const layout = await ada.call<DenLayout>('PUT', '/api/dens/me', { ...defaultDen(), items: [sofa], walls });
  const [hers, his] = [
    await ada.openHub(undefined, LOUNGE_HUB_PATH),
    await dan.openHub(undefined, LOUNGE_HUB_PATH),
  ];
  const danHub = await dan.openHub();
  const { id } = await letIn(danHub);
  // Gathers what both visitors are told about the layout and the people in it; an empty list later
  // proves that the save disturbed neither.
  const heard: string[] = [];
  for (const hub of [hers, his])
    for (const event of ['RoomLayout', 'AvatarChanged'])
      hub.on(event, (...payload) => heard.push(`${event} ${JSON.stringify(payload)}`));
  await hers.invoke('JoinDen', ada.user.id);
  await his.invoke('JoinDen', ada.user.id);
  // The fallbacks are there for the types; the sofa does have a seat, and Ada has to stand at its
  // place to sit down on it.
  const [{ x = 0, z = 0 } = {}] = denSeats(layout);
  expect(await hers.invoke('MoveAt', x, z, 0, 0, 1)).toMatchObject({ seat: 0 });
  await his.invoke('MoveAt', 2, 3, 0, null, 1);
  // Doors begin closed, so this one is opened to tell it apart from the new door, which nobody has
  // touched.
  await hers.invoke('SetDoor', 0, false);
  // Waits until Dan's step to x = 2 has been heard. Clearing the list earlier would let that late
  // event look like a result of the save.
  await vi.waitFor(() => expect(heard.join()).toContain('"x":2'));
  heard.length = 0;

  // The new door goes in front, which moves the old one from number 0 to 1. Were doors remembered
  // by number alone, the new one would now stand open.
  await ada.call('PUT', '/api/dens/me', {
    ...layout,
    items: [sofa, chair],
    walls: [{ ...walls[0], x1: 3, x2: 4 }, ...walls],
  });
  // The first door is new, and the other one stays open.
  expect(await his.invoke('Doors')).toEqual([0]);
  expect(heard).toEqual([]);
  // Without the sofa Ada's seat is gone. This time the layout has to be sent, and she has to be
  // shown without a seat.
  await ada.call('PUT', '/api/dens/me', { ...defaultDen(), items: [chair] });
  await vi.waitFor(() => expect(heard.join()).toMatch(/RoomLayout.*"seat":null/));
  await danHub.invoke('CancelDenEntry', id);
});

test('a Den is kept without what nobody knows, and has room for so many pieces', async () => {
  const dans = `/api/dens/${dan.user.id}`;
  const save = (items: DenItem[]) => dan.call<DenLayout>('PUT', '/api/dens/me', { ...defaultDen(), items });
  // Lists nested 8000 deep, in a field that Dens don't have: it must be dropped without the server
  // stumbling over its depth.
  const nested = `${'['.repeat(8000)}${']'.repeat(8000)}`;
  const text = JSON.stringify({ ...defaultDen(), x: 0, items: [{ ...cannon, x: 0, y: 0 }] });
  // The search text includes "items", so it hits the x of the Den and not that of the cannon,
  // which has another field after it.
  await dan.call('PUT', '/api/dens/me', text.replace('"x":0,"items"', `"x":${nested},"items"`));
  // Both the x of the Den and the y of the cannon are gone, and the first save makes revision 1.
  expect(await dan.call('GET', dans)).toEqual({ ...defaultDen(), items: [cannon], revision: 1 });

  await expect(save(Array(MAX_ITEMS + 1).fill(cannon))).rejects.toThrow('holds up to 400 pieces');
  // A room from before there was a limit still opens, and can be furnished on.
  const record = app.world.dens.get(dan.user.id);
  // Written straight into the state, because the route would refuse 409 pieces in a room that held
  // fewer.
  if (record) record.layout = { ...defaultDen(), items: Array(MAX_ITEMS + 9).fill(cannon) };
  expect((await dan.call<DenLayout>('GET', dans)).items).toHaveLength(MAX_ITEMS + 9);
  // 408 pieces are over the limit of 400 but fewer than the 409 already there, so the save goes
  // through.
  expect((await save(Array(MAX_ITEMS + 8).fill(cannon))).items).toHaveLength(MAX_ITEMS + 8);
});

test('a photo pinned meanwhile is not saved over, and one that fell can be pinned again', async () => {
  const cleo = await signIn('cleo');
  const hers = `/api/dens/${cleo.user.id}`;
  const load = () => cleo.call<DenLayout>('GET', hers);
  const hanging = async () => (await load()).items.flatMap(({ pins }) => pins ?? []).length;
  const imageUrl = `/api/uploads/${'c'.repeat(32)}.jpg`;
  const opened = await load();
  await cleo.call('POST', `${hers}/photos`, { imageUrl, caption: 'Us' });
  // The layout was opened at revision 0 and pinning made it 1. Had the save passed, it would have
  // wiped the photo off the board.
  await expect(cleo.call('PUT', '/api/dens/me', opened)).rejects.toThrow('changed elsewhere');
  expect(await hanging()).toBe(1);

  // Taking the boards away drops the pin, but the photo stays among the memories, from where it
  // can be hung again.
  const bare = { ...(await load()), items: [] };
  await cleo.call('PUT', '/api/dens/me', bare);
  const { photos } = await cleo.call<RoomMemories>('GET', `${hers}/photos`);
  const again = `${hers}/photos/${photos[0]?.id}/pin`;
  await expect(cleo.call('POST', again)).rejects.toThrow('No photo board has room');
  // The furniture from the start, with its empty board, under the current revision; with its own
  // old one it would be refused again.
  await cleo.call('PUT', '/api/dens/me', { ...opened, revision: (await load()).revision });
  await cleo.call('POST', again);
  // Pinned twice on purpose: pinPhoto leaves the boards as they are when the address hangs
  // already, so the count stays at 1.
  await cleo.call('POST', again);
  expect(await hanging()).toBe(1);
  await expect(ben.call('POST', again)).rejects.toThrow('does not exist');
});

test('songs are told by what is in the file, and only the owner takes them away', async () => {
  // The first letters of the content are enough to pass as a song at upload. Whether it can be
  // played is not asked until later.
  const song = await upload(
    ada,
    '/api/dens/me/tracks',
    'Slow Boat.mp3',
    new TextEncoder().encode('ID3 and so on'),
  );
  expect(song.status).toBe(200);
  expect(await upload(ada, '/api/dens/me/tracks', 'a.mp3', new TextEncoder().encode('words'))).toMatchObject({
    status: 400,
  });
  expect(await ada.call('GET', `${den}/tracks`)).toEqual([{ title: 'Slow Boat' }]);
  await expect(ben.call('GET', `${den}/tracks`)).rejects.toThrow('Ask the owner');
  // Also leaves Ada's list empty, so that the songs of the last test get the numbers 0 and 1.
  await ada.call('DELETE', '/api/dens/me/tracks/0');
  expect(await ada.call('GET', `${den}/tracks`)).toEqual([]);
});

test('a room link makes friends, and still nobody walks in by it', async () => {
  const cleo = await signIn('cleo');
  const hers = `/api/dens/${cleo.user.id}`;
  const { token } = await cleo.call<{ token: string }>('POST', '/api/dens/me/invite-link');
  await expect(dan.call('GET', `${hers}/stats`)).rejects.toThrow('Ask the owner');
  await dan.call('POST', '/api/dens/join-link', { token });
  // Friendship opens the numbers about the Den, while the Den itself still takes an entry that its
  // owner has approved.
  expect(await dan.call('GET', `${hers}/stats`)).toBeTruthy();
  await expect(dan.call('GET', hers)).rejects.toThrow('Ask the owner');
});

test('an uploaded song plays in the Den, and what is no music is complained of', async () => {
  const benHub = await ben.openHub();
  await letIn(benHub);
  await benHub.invoke('JoinVoice', ada.user.id);
  await upload(ada, '/api/dens/me/tracks', 'Broken.mp3', new TextEncoder().encode('ID3 and no more'));
  await upload(ada, '/api/dens/me/tracks', 'Hum.wav', hum(0.2));

  // The three listeners are ready before anything plays, since the song lasts just 0.2 seconds and
  // its end could otherwise be missed.
  const complaint = next(benHub, 'MusicError');
  const playing = next(benHub, 'MusicStateChanged', ({ current }) => current?.title === 'Hum');
  const silent = next(benHub, 'MusicStateChanged', ({ active, current }) => active && !current);
  // Broken comes first: the complaint about it must not keep Hum, which was asked for next, from
  // playing.
  await benHub.invoke('DenMusicPlayTrack', 0);
  await benHub.invoke('DenMusicPlayTrack', 1);
  expect(await complaint).toMatchObject({ message: expect.stringContaining('Broken') });
  expect(await playing).toMatchObject({ channelId: ada.user.id, current: { durationSeconds: 0.2 } });
  await silent;
  await expect(benHub.invoke('DenMusicPlay', 'no such song at all')).rejects.toThrow('I don’t have');
});

/** A wave file with a low tone. */
function hum(seconds: number): Buffer<ArrayBuffer> {
  const rate = 44_100;
  // One channel of 16-bit samples: 0.2 seconds make 8820 of them, or 17640 bytes. A height of 9000
  // stays well within the 32767 that such a sample can hold.
  const sound = Int16Array.from({ length: seconds * rate }, (_, n) => 9000 * Math.sin(n / 40));
  const head = Buffer.alloc(44);
  head.write('RIFF');
  // The length of what follows these first 8 bytes: the remaining 36 of the head plus the sound,
  // 17676 for 0.2 seconds.
  head.writeUInt32LE(36 + sound.byteLength, 4);
  head.write('WAVEfmt ', 8);
  // Five little-endian words from byte 16 on. Two of them pack a pair of 16-bit fields, the lower
  // half first: 0x1_0001 is plain PCM with one channel, and 0x10_0002 is 2 bytes per sample at 16
  // bits.
  [16, 0x1_0001, rate, 2 * rate, 0x10_0002].forEach((value, n) => void head.writeUInt32LE(value, 16 + 4 * n));
  head.write('data', 36);
  head.writeUInt32LE(sound.byteLength, 40);
  return Buffer.concat([head, Buffer.from(sound.buffer)]);
}
