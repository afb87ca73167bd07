// @vitest-environment node
import { afterAll, expect, test, vi } from 'vitest';
import type { Sticker } from '@/core/wire/servers';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import type { Sound } from '@/core/wire/voice';
import { Push } from '../push';
import { firstChannel, next, startServer } from '../testServer';

/**
 * Plays two scenarios against one running server, through HTTP calls and hub connections: a
 * soundboard clip from its creation to its deletion, and an invitation that arrives both as an
 * event and as a card in the direct conversation. Ada, Ben, the server and the Kitchen channel are
 * shared, so the order of the tests matters. Ben is kicked at the very end, because both scenarios
 * need him in the server until then.
 */
const { signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];
const { server } = await firstChannel(ada);
const { id: channelId } = await ada.call<{ id: string }>('POST', `/api/servers/${server.id}/channels`, {
  name: 'Kitchen',
  type: 'Voice',
});

test('a sound is heard in the channel by those inside, and belongs to one server', async () => {
  const path = `/api/servers/${server.id}/sounds`;
  const [sticker] = await ada.call<Sticker[]>('GET', `/api/servers/${server.id}/stickers`);
  // A sticker's picture serves as the clip: createSound asks only whether the upload exists, not
  // what kind of file it is.
  const sound = { name: 'Pling', emoji: '🔔', url: sticker?.url };
  await expect(ben.call('POST', path, sound)).rejects.toThrow('not allowed');
  // A foreign host, a path that climbs out of the uploads, and a path of this server that is no
  // upload: each must fail although Ada may add sounds.
  for (const url of ['https://elsewhere.example/x.mp3', '/api/uploads/../me', '/api/me']) {
    await expect(ada.call('POST', path, { ...sound, url })).rejects.toThrow('uploaded clip');
  }
  const { id } = await ada.call<Sound>('POST', path, sound);
  // The view leaves out serverId, and an extra field would make this comparison fail.
  expect(await ben.call<Sound[]>('GET', path)).toContainEqual({ id, ...sound, createdById: ada.user.id });

  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  await adaHub.invoke('JoinVoice', channelId);
  await expect(benHub.invoke('PlaySound', channelId, id)).rejects.toThrow('not in that voice channel');
  await benHub.invoke('JoinVoice', channelId);
  // The wait begins before the sound is played, or the event could pass unheard.
  const played = next(adaHub, 'SoundboardPlayed');
  await benHub.invoke('PlaySound', channelId, id);
  expect(await played).toEqual({ url: sound.url, userId: ben.user.id });
  await expect(ben.call('DELETE', `/api/sounds/${id}`)).rejects.toThrow('not allowed');
  await ada.call('DELETE', `/api/sounds/${id}`);
  await expect(benHub.invoke('PlaySound', channelId, id)).rejects.toThrow('does not exist');
});

test('an invitation reaches only those who may come, and nobody can write one by hand', async () => {
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  const invited = next(benHub, 'VoiceInviteReceived');
  const card = next(benHub, 'DirectMessageReceived');
  // Spying on the prototype also reaches the Push instance that the running server already uses.
  const called = vi.spyOn(Push.prototype, 'notifyAbsent');
  await ben.call('PUT', '/api/me/muted', { ids: [channelId] });
  await adaHub.invoke('InviteToVoice', channelId, ben.user.id);
  expect(called).not.toHaveBeenCalled();
  expect(await invited).toMatchObject({
    from: { id: ada.user.id },
    channelName: 'Kitchen',
    serverId: server.id,
  });
  const { conversationId, attachmentType: type, attachmentUrl: url, attachmentName: name } = await card;
  expect({ url, name }).toEqual({ url: `voice:${server.id}:${channelId}`, name: 'Kitchen' });
  // Name and type are those of the real card, so only the address differs from what the server
  // itself writes.
  const forged = { url: `/x:${server.id}:${channelId}`, name, type, size: 0 };
  await expect(benHub.invoke('SendDirectMessage', conversationId, '', forged, null)).rejects.toThrow(
    'can’t be attached',
  );

  const cards = async () => {
    const messages = await ada.call<DirectMessage[]>('GET', `/api/dms/${conversationId}/messages`);
    return messages.filter(({ attachmentUrl }) => attachmentUrl === url);
  };
  // Ben is active and the newest message is already this card, so he gets the event again but no
  // second card.
  await adaHub.invoke('InviteToVoice', channelId, ben.user.id);
  expect(await cards()).toHaveLength(1);
  // Whoever is not there to be reminded finds a new one.
  await benHub.invoke('SetAway', true);
  await adaHub.invoke('InviteToVoice', channelId, ben.user.id);
  expect(await cards()).toHaveLength(2);
  // The card has empty content, so the preview has to come from its attachment.
  expect(await ada.call<Conversation[]>('GET', '/api/dms')).toContainEqual(
    expect.objectContaining({ lastMessage: 'Invitation to Kitchen' }),
  );

  await ada.call('POST', `/api/users/${ben.user.id}/kick`, { serverId: server.id });
  await expect(adaHub.invoke('InviteToVoice', channelId, ben.user.id)).rejects.toThrow('Ben can’t join');
});
