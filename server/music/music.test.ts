// @vitest-environment node
import { expect, test } from 'vitest';
import { RTCPeerConnection } from 'werift';
import type { BotsOverview } from '@/core/wire/media';
import type { ChatMessage } from '@/core/wire/messages';
import type { SignalEnvelope } from '@/core/wire/voice';
import { firstChannel, next, startServer } from '../testServer';
import { DJ_USER_ID } from './djAccount';
import { notesOf } from './score';
import { findTune, secondsOf, TUNES } from './tunes';

test('the tunes can be read and last as long as they say', () => {
  for (const tune of TUNES) {
    // The end of the last note, its start plus its length, may differ from the stated duration by
    // less than two seconds.
    const last = notesOf(tune).at(-1);
    expect(Math.abs((last?.start ?? 0) + (last?.length ?? 0) - secondsOf(tune)), tune.title).toBeLessThan(2);
  }
});

test.each([
  ['paper BOATS', 'Paper Boats'],
  ['something calm please', 'Lamplight'],
  ['play some jazz', 'Last Tram Home'],
  ['something', 'First Snow'],
  ['', 'First Snow'],
  ['anything by The Neighbours', undefined],
])('a request for “%s” plays %s', (request, title) => {
  // A fixed number takes the place of chance, so requests that leave a choice get the same tune in
  // every run. No title means that nothing fits.
  expect(findTune(request, () => 0.99)?.title).toBe(title);
});

test('the bot comes when asked, is heard, and follows the controls', async () => {
  // Started inside the test, so the next one gets a server of its own, where the bot is still a
  // member.
  const { signIn } = await startServer();
  const ada = await signIn('ada');
  const { server, channel } = await firstChannel(ada);
  const { id: channelId } = await ada.call<{ id: string }>('POST', `/api/servers/${server.id}/channels`, {
    name: 'Kitchen',
    type: 'Voice',
  });
  const hub = await ada.openHub();
  await hub.invoke('JoinChannel', channel.id);
  const say = async (content: string) => {
    // Ada's own message comes back over the same event, so the reply is the first one by somebody
    // else.
    const reply = next(hub, 'MessageReceived', ({ authorId }: ChatMessage) => authorId !== ada.user.id);
    await hub.invoke('SendMessage', channel.id, content, null, null);
    return (await reply).content;
  };
  // Asked before Ada is in a voice channel, as the bot has no place to come to yet.
  expect(await say('/play something')).toContain('Join a voice channel');
  await hub.invoke('JoinVoice', channelId);
  expect(await say('/p Yesterday')).toContain('I don’t have “Yesterday”');

  // Whoever was there first is asked to dial; from then on it is a call like any other.
  const listener = new RTCPeerConnection({ iceServers: [] });
  let heard = 0;
  listener.onTrack.subscribe((track) => track.onReceiveRtp.subscribe(() => (heard += 1)));
  // Without this the offer would have no audio section, and the bot could send nothing.
  listener.addTransceiver('audio');
  // Set up before the song is asked for, because the bot signals as soon as it joins. A payload is
  // a candidate, an answer, or, with neither, the request to dial, which is met with an offer.
  hub.on('VoiceSignal', async ({ fromConnectionId, payload }: SignalEnvelope) => {
    if ('candidate' in payload) await listener.addIceCandidate(payload.candidate);
    else if ('description' in payload) {
      await listener.setRemoteDescription({ type: 'answer', sdp: payload.description.sdp ?? '' });
    } else {
      expect(fromConnectionId).toMatch(/^bot:/);
      await listener.setLocalDescription(await listener.createOffer());
      const description = { type: 'offer', sdp: listener.localDescription?.sdp };
      await hub.invoke('Signal', fromConnectionId, { description });
    }
  });
  // States without a current song are passed over, and the wait starts before the command that
  // causes the change.
  const playing = next(hub, 'MusicStateChanged', ({ current }) => current !== null);
  expect(await say('/play lamplight')).toBe('Now playing Lamplight in Kitchen.');
  expect(await playing).toMatchObject({ active: true, paused: false, current: { requestedByName: 'Ada' } });
  // At twenty milliseconds a packet, 21 of them are 0.42 seconds of sound. The long limit leaves
  // time for the connection to be made.
  await expect.poll(() => heard, { timeout: 10_000 }).toBeGreaterThan(20);

  expect(await say('/play first snow')).toBe('First Snow is number 1 in the queue.');
  const control = async (action: string) => {
    const state = next(hub, 'MusicStateChanged');
    await hub.invoke('MusicControl', channelId, action);
    return state;
  };
  expect(await control('pause')).toMatchObject({ paused: true });
  // The skip comes while the music is paused: the waiting song becomes the current one, the queue
  // is empty and the pause is over.
  expect(await control('skip')).toMatchObject({ paused: false, queue: [], current: { title: 'First Snow' } });
  expect(await control('stop')).toMatchObject({ active: true, current: null });
  const complaint = next(hub, 'MusicError');
  // The call itself does not reject; the complaint arrives as an event that names the channel.
  await hub.invoke('MusicControl', channelId, 'resume');
  expect(await complaint).toEqual({ channelId, message: 'Nothing is playing.' });

  // Ada was the only listener, and when she leaves, the bot's state turns inactive.
  const gone = next(hub, 'MusicStateChanged', ({ active }) => !active);
  await hub.invoke('LeaveVoice', channelId);
  await gone;
  await listener.close();
});

test('whoever manages a server sends the bot away and calls it back', async () => {
  const { signIn } = await startServer();
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { server } = await firstChannel(ada);
  // Asks the server anew on each call, so every check sees the membership as it is after the last
  // request.
  const dj = async () =>
    (await ada.call<BotsOverview>('GET', '/api/bots')).bots.find(({ id }) => id === DJ_USER_ID);
  expect((await dj())?.inServerIds).toContain(server.id);
  const path = `/api/bots/${DJ_USER_ID}/servers/${server.id}`;
  // Ben's attempt comes first, while the bot is still there to be removed.
  await expect(ben.call('DELETE', path)).rejects.toThrow('not allowed');
  await ada.call('DELETE', path);
  expect((await dj())?.inServerIds).not.toContain(server.id);
  await ada.call('POST', path);
  expect((await dj())?.inServerIds).toContain(server.id);
});
