// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { GameActivityRecord } from '@/core/wire/activity';
import { BUZZ_TYPE, DEN_INVITE_MIME } from '@/core/wire/messages';
import type { ServerMember } from '@/core/wire/servers';
import type { Conversation, DirectMessage, ProfileExtras } from '@/core/wire/social';
import { pairKey } from './access';
import { firstChannel, next, startServer } from './testServer';

/**
 * Checks activity, direct messages, profile notes and figures against a started server, through
 * HTTP calls and live hub connections. The tests share one world and four signed-in people, so
 * what one test changes is still there for the next. Where an event is expected, the listener is
 * set up before the action that causes it, as the event could otherwise pass unheard.
 */
const { app, signIn } = await startServer(afterAll);
const [ada, ben, cleo, dan] = [
  await signIn('ada'),
  await signIn('ben'),
  await signIn('cleo'),
  await signIn('dan'),
];

test('what somebody plays is known to their audience, live and later, and to nobody else', async () => {
  const [benHub, adaHub, danHub] = [await ben.openHub(), await ada.openHub(), await dan.openHub()];
  // True when the broadcast shows Ben in this game; a null broadcast or one without him gives
  // false.
  const hears = (games: Record<string, string> | null) => games?.[ben.user.id] === 'Loop 7';
  // An event that must not come can't be awaited, so everything Dan hears is collected and looked
  // at after Ada has heard the news.
  const toDan: boolean[] = [];
  danHub.on('ActivityChanged', (games) => toDan.push(hears(games)));
  const heard = next(adaHub, 'ActivityChanged', hears);
  await benHub.invoke('SetActivity', 'Loop 7');
  await heard;

  const path = `/api/users/${ben.user.id}/activity`;
  // Reads Ben's record through the eyes of the given person: the path stays the same and just the
  // caller changes.
  const played = async (person: typeof ada) =>
    (await person.call<GameActivityRecord[]>('GET', path)).map(({ game }) => game);
  expect(await played(ada)).toContain('Loop 7');
  expect(await played(dan)).toEqual([]);
  expect(toDan).not.toContain(true);

  // Becoming friends opens it at once, and the end of the friendship closes it.
  const opens = next(danHub, 'ActivityChanged', hears);
  await dan.call('POST', '/api/friends/request', { userName: 'ben' });
  await ben.call('POST', `/api/friends/${dan.user.id}/accept`);
  await opens;
  // Set up after Dan has heard of the game, so that an earlier broadcast without Ben can't pass
  // for the end of it.
  const closes = next(danHub, 'ActivityChanged', (games) => !hears(games));
  await ben.call('DELETE', `/api/friends/${dan.user.id}`);
  await closes;

  // Nothing is written down of what is not shared.
  await benHub.invoke('SetActivitySharing', { enabled: false, friends: true, serverIds: [] });
  await benHub.invoke('SetActivity', 'Secret Garden');
  // Turning sharing off also hides the earlier Loop 7 from Ada. Ben can still read his own record,
  // which must lack the new game.
  expect(await played(ada)).toEqual([]);
  expect(await played(ben)).not.toContain('Secret Garden');
});

test('a game ends with the computer that told of it, also while a phone of the same person is on', async () => {
  // The second connection stands for the phone. It stays open and has no name because the test
  // never uses it; a server that waited for the last connection to close would leave ends
  // unresolved.
  const [computer, , adaHub] = [await cleo.openHub(), await cleo.openHub(), await ada.openHub()];
  const hears = (games: Record<string, string> | null) => games?.[cleo.user.id] === 'Loop 7';
  const begins = next(adaHub, 'ActivityChanged', hears);
  await computer.invoke('SetActivity', 'Loop 7');
  await begins;
  const ends = next(adaHub, 'ActivityChanged', (games) => !hears(games));
  await computer.stop();
  await ends;
});

test('nobody writes a buzz or another name on an invitation, and buzzes need a pause', async () => {
  const { id } = await ada.call<Conversation>('POST', '/api/dms', { userId: ben.user.id });
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  // Sends an empty text with an attachment whose name is made up, to see what the server accepts
  // from the sender.
  const send = (type: string, url: string) =>
    adaHub.invoke('SendDirectMessage', id, '', { type, url, name: 'A free phone', size: 0 }, null);
  // Three refusals: a buzz sent as an ordinary message, an invitation that leads to no Den, and a
  // Den's address under the type of a picture.
  await expect(send(BUZZ_TYPE, '/buzz')).rejects.toThrow('buzz');
  await expect(send(DEN_INVITE_MIME, 'https://elsewhere.example')).rejects.toThrow('no Den');
  await expect(send('image/png', `den:${cleo.user.id}`)).rejects.toThrow('address');

  const invitation = next(benHub, 'DirectMessageReceived') as Promise<DirectMessage>;
  await send(DEN_INVITE_MIME, `den:${cleo.user.id}`);
  // Sent as 'A free phone', the invitation arrives under a name that the server wrote.
  expect(await invitation).toMatchObject({ attachmentName: "Cleo's room" });

  const buzz = next(benHub, 'DirectBuzzReceived');
  await adaHub.invoke('BuzzDirect', id);
  expect(await buzz).toMatchObject({ conversationId: id, from: { id: ada.user.id } });
  // The pause holds for the sender and not for the conversation: Ada is refused straight after her
  // first buzz, while Ben can still buzz back.
  await expect(adaHub.invoke('BuzzDirect', id)).rejects.toThrow('a moment');
  await benHub.invoke('BuzzDirect', id);
});

test('friends leave notes, and the author, the owner and staff take them off', async () => {
  const profile = `/api/profiles/${cleo.user.id}`;
  const read = (person: typeof ada) => person.call<ProfileExtras>('GET', profile);
  const note = { text: 'More noodles!', color: 'mint' };
  // The test needs a friend request between Dan and Cleo that is still waiting. It shows that a
  // request alone doesn't allow notes.
  expect(app.world.friendships.get(pairKey(dan.user.id, cleo.user.id))?.accepted).toBe(false);
  await expect(dan.call('POST', `${profile}/notes`, note)).rejects.toThrow('Only friends');
  // One character more than the 140 allowed, and the refusal has to name the limit.
  await expect(ben.call('POST', `${profile}/notes`, { ...note, text: 'x'.repeat(141) })).rejects.toThrow(
    '140',
  );

  // Posted one after the other, so the last two notes are Ben's and then Ada's, which the slice
  // below counts on.
  for (const person of [ben, ada]) await person.call('POST', `${profile}/notes`, note);
  const seen = await read(ben);
  expect(seen).toMatchObject({ canNote: true, canModerate: false });
  const [bens, adas] = seen.notes.slice(-2);
  expect(bens).toMatchObject({ ...note, authorName: 'Ben' });
  // Ben neither wrote this note nor owns the profile, so he is refused. Then he removes his own as
  // its author, and Cleo removes Ada's as the owner.
  await expect(ben.call('DELETE', `${profile}/notes/${adas?.id}`)).rejects.toThrow();
  await ben.call('DELETE', `${profile}/notes/${bens?.id}`);
  await cleo.call('DELETE', `${profile}/notes/${adas?.id}`);
  expect((await read(cleo)).notes).toHaveLength(seen.notes.length - 2);
});

test('people change only their own figure, and those who share a server see what is sound of it', async () => {
  const { server } = await firstChannel(ada);
  const figureOf = async (person: typeof ada) => {
    const members = await ada.call<ServerMember[]>('GET', `/api/servers/${server.id}/members`);
    return members.find(({ id }) => id === person.user.id)?.characterAppearance;
  };
  // Taken before Ben saves anything, to show at the end that the id in his request left Ada's
  // figure alone.
  const adas = await figureOf(ada);
  const heard = next(await ada.openHub(), 'CharacterChanged', (id) => id === ben.user.id);
  // Mixes good values with ones that must not survive: Ada's id, a look of 99 and angle brackets
  // in the pet's name.
  const saved = await ben.call('PUT', '/api/me/character', {
    id: ada.user.id,
    family: 'cute',
    look: 99,
    pet: 2,
    petName: '<Pim>',
  });
  await heard;
  expect(saved).toEqual(normaliseAppearance({ family: 'cute', pet: 2, petName: 'Pim' }));
  expect(await ben.call('GET', '/api/me/character')).toEqual(saved);
  // Ada finds the cleaned figure in the member list, without the look or the id that Ben sent.
  expect(await figureOf(ben)).toEqual({ family: 'cute', pet: 2, petName: 'Pim' });
  expect(await figureOf(ada)).toEqual(adas);
});
