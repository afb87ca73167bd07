// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import type { ChatHubEvents } from '@/core/wire/hub';
import { MEMBER_PERMISSIONS, Permission, type PermissionBit, permissionMask } from '@/core/wire/permissions';
import type { Channel, Role } from '@/core/wire/servers';
import { firstChannel, next, type Person, startServer } from '../testServer';

/**
 * Follows people through voice channels over real hub connections: joining, dropping out and
 * resuming, changing devices, watching a screen, and losing rights. The three accounts and the
 * server are shared, while each test makes its own channels. Devices collect events, and news()
 * hands them over and empties the list, so every call to it also decides what the next one will
 * show. The place of a lost connection is kept for 400 ms: long enough to resume in, short enough
 * to wait out.
 */
const { signIn } = await startServer(afterAll, { talkTimes: { holdMs: 400 } });
const [ada, ben, dan] = [await signIn('ada'), await signIn('ben'), await signIn('dan')];
const { server, channel: text } = await firstChannel(ada);
const voiceChannel = (name: string) =>
  ada.call<Channel>('POST', `/api/servers/${server.id}/channels`, { name, type: 'Voice' });

const EVENTS = [
  'VoiceParticipants',
  'VoicePeerJoined',
  'VoicePeerLeft',
  'VoiceSignal',
  'VoiceStateChanged',
  'VideoKindsChanged',
  'VoiceMoved',
  'WatchersChanged',
] as const satisfies (keyof ChatHubEvents)[];

/** A device that writes down what it hears about voice. */
async function device(person: Person) {
  // Pairs of event name and payload in order of arrival, since the tests check the order as well.
  const heard: [string, unknown][] = [];
  // The listeners are attached while the hub is being opened, so that early events are not missed.
  const hub = await person.openHub((opening) => {
    for (const event of EVENTS) opening.on(event, (payload) => heard.push([event, payload]));
  });
  return {
    hub,
    id: hub.connectionId ?? '',
    userId: person.user.id,
    /** What arrived since the last look. Whatever the server sent before now has arrived by then. */
    async news() {
      // Only the round trip matters here; the answer itself is dropped.
      await hub.invoke('GetActiveCall');
      // Empties the array in place, because the listeners go on writing to this same one.
      return heard.splice(0);
    },
  };
}

const seat = ({ id, userId }: { id: string; userId: string }) => ({ userId, connectionId: id });

test('people who join, drop out and return find each other, and nobody else listens in', async () => {
  const { id } = await voiceChannel('Kitchen');
  // The last two are both Dan's: one joins later, the other stays outside to try what must be
  // refused.
  const [one, two, three, outside] = [
    await device(ada),
    await device(ben),
    await device(dan),
    await device(dan),
  ];
  await one.hub.invoke('JoinVoice', id);
  // Mute and camera are set before Ben joins, so that he can learn of them only through his
  // welcome.
  await one.hub.invoke('VoiceState', id, true, false, false);
  await one.hub.invoke('VideoKinds', id, 'cam-1', null);
  await two.hub.invoke('JoinVoice', id);
  // Ada's own state and video kinds are missing here, as they are told only to the others.
  expect(await one.news()).toEqual([
    ['VoiceParticipants', { participants: [] }],
    ['VoicePeerJoined', { ...seat(two), resumes: null }],
  ]);
  // A newcomer learns at once who is muted and whose picture is which.
  expect(await two.news()).toEqual([
    ['VoiceParticipants', { participants: [{ ...seat(one), resumes: null }] }],
    ['VoiceStateChanged', { ...seat(one), muted: true, deafened: false, speaking: false }],
    ['VideoKindsChanged', { userId: one.userId, cameraStreamId: 'cam-1', screenStreamId: null }],
  ]);

  const offer = { description: { type: 'offer', sdp: 'v=0\r\n' } };
  // The added fromUserId claims to be Dan. It has to vanish, and the sender must be taken from
  // Ben's connection.
  await two.hub.invoke('Signal', one.id, { ...offer, fromUserId: dan.user.id });
  expect(await one.news()).toEqual([
    ['VoiceSignal', { fromConnectionId: two.id, fromUserId: two.userId, payload: offer }],
  ]);
  await expect(outside.hub.invoke('Signal', one.id, offer)).rejects.toThrow('not in that voice channel');
  await expect(two.hub.invoke('Signal', one.id, { ...offer, reset: true })).rejects.toThrow('exactly one');

  // Both drop at once; each hears of the other's way back.
  await three.hub.invoke('JoinVoice', id);
  // Waiting for each notice fixes the order: Ben is gone before Ada drops, so her old connection
  // could still hear of it but her seat must keep the news too.
  for (const { hub } of [two, one]) {
    const noticed = next(three.hub, 'VoicePeerLeft');
    await hub.stop();
    await noticed;
  }
  // Both have to resume before their 400 ms run out, or their seats are gone and the expected
  // events differ.
  const [oneAgain, twoAgain] = [await device(ada), await device(ben)];
  await oneAgain.hub.invoke('ResumeVoice', id, one.id);
  await twoAgain.hub.invoke('ResumeVoice', id, two.id);
  // Ada first gets the loss of Ben that her seat noted when it was dropped. Her list then holds
  // only Dan, because Ben's seat is still absent, and Ben's return follows as an event of its own.
  expect(await oneAgain.news()).toMatchObject([
    ['VoicePeerLeft', { connectionId: two.id, dropped: true }],
    ['VoiceParticipants', { participants: [seat(three)] }],
    ['VoicePeerJoined', { ...seat(twoAgain), resumes: two.id }],
  ]);
  // Everything since Dan joined, in order: his welcome with Ada's state and camera, both losses,
  // then both returns. Each return names the earlier connection in resumes.
  expect(await three.news()).toMatchObject([
    ['VoiceParticipants', { participants: [seat(one), seat(two)] }],
    ['VoiceStateChanged', {}],
    ['VideoKindsChanged', {}],
    ['VoicePeerLeft', { ...seat(two), dropped: true }],
    ['VoicePeerLeft', { ...seat(one), dropped: true }],
    ['VoicePeerJoined', { ...seat(oneAgain), resumes: one.id }],
    ['VoicePeerJoined', { ...seat(twoAgain), resumes: two.id }],
  ]);

  // A stranger's old place can't be taken. Nor does a device that was away for long take the talk from another one.
  await outside.hub.invoke('ResumeVoice', id, oneAgain.id);
  // Dan's seat belongs to his other device and the given id was never his, so he gets a notice
  // instead of a seat.
  expect(await outside.news()).toEqual([['VoiceMoved', { channelId: id }]]);
  // A dropped person still counts as present while the place is held, so Ada's absence from this
  // list shows that the hold has expired.
  const emptier = next(outside.hub, 'VoicePresenceChanged', ({ userIds }) => !userIds.includes(ada.user.id));
  await oneAgain.hub.stop();
  await emptier;
  // The place is gone, as after a restart. The others may still hold the link, so they hear where it came from.
  await three.news();
  // No seat is left to resume, so Ada joins anew. Her old id is still passed on in resumes.
  const late = await device(ada);
  await late.hub.invoke('ResumeVoice', id, oneAgain.id);
  expect(await three.news()).toEqual([['VoicePeerJoined', { ...seat(late), resumes: oneAgain.id }]]);
});

test('a person is in one channel on one device, and the others learn where', async () => {
  const [attic, cellar] = [await voiceChannel('Attic'), await voiceChannel('Cellar')];
  // Phone and laptop are both Ada's, and Ben is the friend who sees what the others are told.
  const [phone, laptop, friend] = [await device(ada), await device(ada), await device(ben)];
  await friend.hub.invoke('JoinVoice', attic.id);
  await phone.hub.invoke('JoinVoice', attic.id);
  await phone.hub.invoke('VoiceState', attic.id, true, false, false);
  await laptop.hub.invoke('JoinVoice', attic.id);
  // Muted there, muted here.
  const entry = { participants: [{ ...seat(friend), resumes: null }] };
  // Only muted and deafened are remembered; speaking is not carried over.
  const own = { muted: true, deafened: false };
  expect(await laptop.news()).toEqual([['VoiceParticipants', { ...entry, own }]]);
  expect((await phone.news()).at(-1)).toEqual(['VoiceMoved', { channelId: attic.id }]);
  // A takeover is a leave followed by a join. Since dropped is false, nobody keeps waiting for the
  // phone.
  expect((await friend.news()).slice(-2)).toEqual([
    ['VoicePeerLeft', { ...seat(phone), dropped: false }],
    ['VoicePeerJoined', { ...seat(laptop), resumes: null }],
  ]);
  // The phone was offline when the laptop took over: on its return it steps back instead of forward.
  await phone.hub.invoke('ResumeVoice', attic.id, phone.id);
  // The laptop's seat remembers the phone's id as replaced, so the phone is turned away and the
  // laptop stays.
  expect(await phone.news()).toEqual([['VoiceMoved', { channelId: attic.id }]]);
  // The seat is on the laptop, so the phone can't hang up for Ada here. Her mute therefore
  // survives for the next channel.
  await phone.hub.invoke('LeaveVoice', attic.id);
  await phone.hub.invoke('JoinVoice', cellar.id);
  expect((await laptop.news()).at(-1)).toEqual(['VoiceMoved', { channelId: attic.id }]);
  // Muted there, muted in the next channel as well.
  expect(await phone.news()).toEqual([['VoiceParticipants', { participants: [], own }]]);
  // Nor does a page that comes back take them out of the channel that they went on to.
  await laptop.hub.invoke('ResumeVoice', attic.id, 'before');
  expect(await laptop.news()).toEqual([['VoiceMoved', { channelId: attic.id }]]);
  // Nor is anybody heard there who has hung up on the other device.
  await phone.hub.invoke('LeaveVoice', cellar.id);
  await laptop.hub.invoke('ResumeVoice', attic.id, 'before');
  expect(await laptop.news()).toEqual([['VoiceMoved', { channelId: attic.id }]]);
  // Whoever left and chooses the channel again begins anew.
  await laptop.hub.invoke('JoinVoice', attic.id);
  // There is no own entry this time: leaving Cellar made the server forget that Ada was muted.
  expect(await laptop.news()).toEqual([['VoiceParticipants', entry]]);
  // This takes Ada out of Attic, so Ben is the last one there and his leaving empties it.
  await phone.hub.invoke('JoinVoice', cellar.id);

  const states = next(await dan.openHub(), 'VoicePresenceChanged', ({ channelId }) => channelId === attic.id);
  await friend.hub.invoke('LeaveVoice', attic.id);
  expect(await states).toEqual({ channelId: attic.id, userIds: [] });
  let whole: unknown;
  // The whole state is sent to a new connection by itself, so the listener is set while opening
  // and the result is polled for.
  await dan.openHub((hub) => hub.on('VoicePresenceState', (channels) => (whole = channels)));
  await expect.poll(() => whole).toContainEqual({ channelId: cellar.id, userIds: [ada.user.id] });
});

test('a shared screen has watchers until it stops', async () => {
  const { id } = await voiceChannel('Cinema');
  const [sharer, viewer] = [await device(ada), await device(ben)];
  await sharer.hub.invoke('JoinVoice', id);
  await viewer.hub.invoke('JoinVoice', id);
  // Asking to watch before anything is shared must go through without an error.
  await viewer.hub.invoke('WatchScreen', id, ada.user.id, true);
  const shown = next(viewer.hub, 'ScreenShareChanged');
  await sharer.hub.invoke('ScreenShare', id, true);
  expect(await shown).toEqual({ channelId: id, userIds: [ada.user.id] });
  // Throws away what came before, so that the next look holds only the two changes to the
  // watchers.
  await sharer.news();
  await viewer.hub.invoke('WatchScreen', id, ada.user.id, true);
  await sharer.hub.invoke('ScreenShare', id, false);
  // The viewer never stopped watching; the end of the sharing alone clears the list.
  expect(await sharer.news()).toEqual([
    ['WatchersChanged', { channelId: id, watchers: { [ada.user.id]: [ben.user.id] } }],
    ['WatchersChanged', { channelId: id, watchers: {} }],
  ]);

  // Nor is it shared any more once another device has taken over.
  await sharer.hub.invoke('ScreenShare', id, true);
  // Waits for an empty list, because the event for the sharing just started may still arrive
  // first.
  const ended = next(viewer.hub, 'ScreenShareChanged', ({ userIds }) => userIds.length === 0);
  await (await device(ada)).hub.invoke('JoinVoice', id);
  await ended;
});

test('whoever loses a right, the membership or the channel is moved out', async () => {
  const { id } = await voiceChannel('Study');
  const roles = await ada.call<Role[]>('GET', `/api/servers/${server.id}/roles`);
  const without = async (...rights: PermissionBit[]) => {
    // Clears the given bits from the member rights, as 0b111 without 0b010 leaves 0b101. BigInt is
    // used because bitwise operators on plain numbers keep only 32 bits. Called without rights, it
    // gives all of them back.
    const permissions = Number(BigInt(MEMBER_PERMISSIONS) & ~BigInt(permissionMask(...rights)));
    // All roles get the same mask, so that none of them still grants the right.
    for (const role of roles) {
      await ada.call('PATCH', `/api/servers/${server.id}/roles/${role.id}`, { permissions });
    }
  };
  const host = await device(ada);
  await host.hub.invoke('JoinVoice', id);
  const guest = await device(ben);
  const join = () => guest.hub.invoke('JoinVoice', id);
  // Has to be called before the change that moves Ben, and anew for each move, since one promise
  // settles only once.
  const moved = () => next(guest.hub, 'VoiceMoved');
  // A text channel is no venue, so it is refused like a channel that doesn't exist.
  await expect(guest.hub.invoke('JoinVoice', text.id)).rejects.toThrow('does not exist');

  await join();
  await guest.hub.invoke('VideoKinds', id, 'cam-2', null);
  // The server itself has to withdraw Ben's camera, as his device does nothing when the right is
  // lost.
  const withdrawn = next(host.hub, 'VideoKindsChanged', ({ cameraStreamId }) => !cameraStreamId);
  await without(Permission.Video);
  await withdrawn;
  await expect(guest.hub.invoke('ScreenShare', id, true)).rejects.toThrow('not allowed to show video');

  // Skips other lists until exactly this one arrives. The ids are joined into one text, so their
  // order counts, and an empty list becomes ''.
  const listeners = (userIds: string[]) =>
    next(host.hub, 'VoiceListenersChanged', (told) => told.userIds.join() === userIds.join());
  let told = listeners([ben.user.id]);
  await without(Permission.Speak);
  await told;
  // Whatever a changed client claims, the others see it muted; and newcomers know from the start.
  const shown = next(host.hub, 'VoiceStateChanged');
  await guest.hub.invoke('VoiceState', id, false, false, true);
  expect(await shown).toMatchObject({ muted: true, speaking: false });
  // This is another device of Ada's and takes the talk over from the host device.
  const late = await device(ada);
  const toldLate = next(late.hub, 'VoiceListenersChanged');
  await late.hub.invoke('JoinVoice', id);
  expect(await toldLate).toEqual({ channelId: id, userIds: [ben.user.id] });
  // Takes the seat back, so that the host device can hear the next change of listeners.
  await host.hub.invoke('JoinVoice', id);
  told = listeners([]);
  await without();
  await told;

  let out = moved();
  // Ben can still see the channel without Connect, so he is told that he may not join, not that it
  // doesn't exist.
  await without(Permission.Connect);
  expect((await out).reason).toBe('You are not allowed in Study any more.');
  await expect(join()).rejects.toThrow('not allowed to join');
  await without();

  await join();
  // Ben is inside with all rights again, so this move can only come from the deletion.
  out = moved();
  await ada.call('DELETE', `/api/servers/${server.id}/channels/${id}`);
  expect((await out).reason).toBe('The voice channel you were in was deleted.');
});
