/*
 * Drives one stay in a voice channel: a test creates it, pushes what a server would send through
 * `fakeHub` or changes a store, and then reads the stores, the page notices and the calls that the
 * hub was given. The stores and `fakeHub` are shared by the tests, so a test first sets the fields
 * that it rests on. The stay reads `serverId` once, at its creation. It listens until it ends, so
 * tests that do not call `end` themselves leave that to `onTestFinished`.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startHub } from '@/core/hub/hub';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverMembers } from '@/core/servers/serverLists';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { CurrentUser } from '@/core/wire/people';
import { MEMBER_PERMISSIONS, Permission, setPermissionBit } from '@/core/wire/permissions';
import type { ServerMember } from '@/core/wire/servers';
import { useCallStore } from './callStore';
import { useVoiceInviteStore } from './voiceInviteStore';
import { createVoiceStay } from './voiceStay';
import { useVoiceStore } from './voiceStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
// The wait lets other work run first, as while a browser asks for the microphone. A line that is
// `Reconnecting` by then comes back during it, which the last test needs: `enter` looks at the
// line after it has the microphone.
vi.mock('./capture/captureMicrophone', () => ({
  async captureMicrophone() {
    await new Promise((resolve) => setTimeout(resolve));
    if (fakeHub.state === 'Reconnecting') fakeHub.comeBack();
    return new MediaStream();
  },
}));
class NoStream {
  getTracks = () => [];
}
beforeEach(() => void vi.stubGlobal('MediaStream', NoStream));

it('whoever is muted in a channel that somebody deletes reads so, and is not heard in the next one', () => {
  // Clears the mute before it returns its promise. The stay must therefore read the flags before
  // `leave` and write them back after it; the other way round, `muted` would end as false.
  const leave = vi.fn(async () => useVoiceStore.setState({ channelId: null, muted: false }));
  useVoiceStore.setState({ channelId: 'attic', channelName: 'Attic', muted: true, leave });
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', vi.fn()).end);
  fakeHub.push('VoiceMoved', { channelId: 'attic', reason: 'It was deleted.' });
  expect(leave).toHaveBeenCalledOnce();
  expect(usePageNotices.getState().notices).toMatchObject([{ title: 'Attic', body: 'It was deleted.' }]);
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: true });
});

it.each([
  ['screenOn', 'toggleScreen'],
  ['cameraOn', 'toggleCamera'],
] as const)('%s ends at once when the right to it went while the browser asked', async (isOn, toggle) => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const allow = (on: boolean) => {
    const permissions = setPermissionBit(MEMBER_PERMISSIONS, Permission.Video, on);
    serverMembers.edit('club', () => [{ id: 'ada', permissions } as ServerMember]);
  };
  allow(false);
  const end = vi.fn(async () => useVoiceStore.setState({ [isOn]: false }));
  useVoiceStore.setState({ channelId: 'attic', serverId: 'club', [toggle]: end });
  usePageNotices.setState({ notices: [] });
  const notice = vi.fn();
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', notice).end);
  useVoiceStore.setState({ [isOn]: true });
  // The stay looks at the rights in a microtask that the line above has queued. This wait is
  // queued after it, so the look is over when the test goes on.
  await Promise.resolve();
  expect(end).toHaveBeenCalledOnce();
  const body = 'You are not allowed to show video here.';
  expect(notice).toHaveBeenCalledWith(body);
  expect(usePageNotices.getState().notices).toEqual([]);

  // Later, a phone's dock is out of sight.
  allow(true);
  // With the right in place, the queued look changes nothing and the video stays on. Taking the
  // right away then reaches the stay through `serverMembers`, without a wait, and ends the video
  // for the second time.
  useVoiceStore.setState({ [isOn]: true });
  await Promise.resolve();
  allow(false);
  expect(end).toHaveBeenCalledTimes(2);
  expect(usePageNotices.getState().notices).toMatchObject([{ body }]);
});

it('whoever may not speak any more is told so, and stays muted when they may again', () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useVoiceStore.setState({ channelId: 'attic', muted: false });
  usePageNotices.setState({ notices: [] });
  const notice = vi.fn();
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', notice).end);
  // Four lists in turn: Ada is not in the first, so nothing happens; the second mutes her and
  // tells her; the third finds her muted already and is silent; the last lets her speak but leaves
  // `muted` true, as a change of listeners can set it, but not clear it.
  for (const userIds of [['ben'], ['ben', 'ada'], ['ada'], []]) {
    fakeHub.push('VoiceListenersChanged', { channelId: 'attic', userIds });
  }
  expect(notice.mock.calls).toEqual([['You are not allowed to speak here.']]);
  // A phone's dock is out of sight.
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'You are not allowed to speak here.' }]);
  expect(useVoiceStore.getState().muted).toBe(true);
});

it('whoever left while sharing, and shares another screen when they are back, is not told that one watches it', () => {
  const stay = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(stay.end);
  const shares = (screenStreamId: string) =>
    fakeHub.push('VideoKindsChanged', { userId: 'ben', cameraStreamId: null, screenStreamId });
  const joins = (connectionId: string) =>
    fakeHub.push('VoicePeerJoined', { userId: 'ben', connectionId, resumes: null });
  const told = () => fakeHub.calls.filter(([method]) => method === 'WatchScreen').length;
  fakeHub.state = 'Connected';
  fakeHub.calls = [];
  joins('before');
  shares('first');
  stay.watchScreen('ben', true);
  // A restarted server has forgotten it.
  shares('first');
  expect(told()).toBe(2);
  // With `dropped: false` Ben's place is not held, so his next join counts as new. That takes him
  // off the watched ones, and the second screen is announced without a message: the count stays at
  // 2.
  fakeHub.push('VoicePeerLeft', { userId: 'ben', connectionId: 'before', dropped: false });
  joins('after');
  shares('second');
  expect(told()).toBe(2);
});

it('a shared screen lasts until its owner ends it, also while a repaired connection has yet to bring it', () => {
  const { talk, end } = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(end);
  const shares = (screenStreamId: string | null) => {
    fakeHub.push('VideoKindsChanged', { userId: 'ben', cameraStreamId: null, screenStreamId });
    return Object.keys(useVoiceStore.getState().screenStreams);
  };
  fakeHub.push('VoicePeerJoined', { userId: 'ben', connectionId: '1', resumes: null });
  const stream = { id: 'screen', addEventListener: () => undefined } as unknown as MediaStream;
  talk.media.trackArrived('1', { kind: 'video' } as MediaStreamTrack, stream);
  expect(shares('screen')).toEqual(['1']);
  // The connection is new and no track has come over it yet. The repeated announcement must not
  // drop the entry; null is what ends it.
  talk.media.connectionRebuilt('1');
  expect(shares('screen')).toEqual(['1']);
  expect(shares(null)).toEqual([]);
});

it.each([
  ['attic', null],
  ['cellar', 'cellar'],
])('who wanted into the room of the %s, and leaves the attic, still wants into: %s', (wanted, after) => {
  useRoomStore.setState({ autoEnterChannelId: wanted });
  // Not awaited: `end` clears the wish before its first wait, so it can be read on the next line.
  void createVoiceStay(useVoiceStore, 'attic', vi.fn()).end();
  expect(useRoomStore.getState().autoEnterChannelId).toBe(after);
});

it('whoever disconnects is not led into the channel of an invitation that they accepted before', () => {
  useVoiceInviteStore.setState({ pendingJoin: { serverId: 'club', channelId: 'sofa' } });
  void createVoiceStay(useVoiceStore, 'attic', vi.fn()).end();
  expect(useVoiceInviteStore.getState().pendingJoin).toBeNull();
});

it('ends the clip of somebody who is muted because of it, and nobody else’s', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const silenced: string[] = [];
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: HTMLMediaElement) {
    silenced.push(this.src);
  });
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', vi.fn()).end);
  fakeHub.push('SoundboardPlayed', { url: 'https://files.example/horn.mp3', userId: 'ben' });
  fakeHub.push('SoundboardPlayed', { url: 'https://files.example/bell.mp3', userId: 'cleo' });
  useSettingsStore.getState().toggleUserMute('ben');
  expect(silenced).toEqual(['https://files.example/horn.mp3']);
});

it('whoever disables somebody’s video watches their screen no more, until they see it again', async () => {
  await startHub();
  fakeHub.calls = [];
  const stay = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(stay.end);
  stay.watchScreen('ben', true);
  const { toggleUserVideo } = useSettingsStore.getState();
  toggleUserVideo('ben');
  fakeHub.push('VideoKindsChanged', { userId: 'ben', cameraStreamId: null, screenStreamId: 'screen' });
  toggleUserVideo('ben');
  const told = fakeHub.calls.filter(([method]) => method === 'WatchScreen');
  // One message for each step: watching starts, hiding the video ends it, the screen announced
  // meanwhile repeats that it is not watched, and showing the video again resumes it. Ben stays
  // among the watched throughout, so nobody has to ask for his screen again.
  expect(told.map(([, , , isWatching]) => isWatching)).toEqual([true, false, false, true]);
});

it.each([
  [true, 'on the way in'],
  [false, 'inside'],
])('muted: %s for whoever takes a call %s', (muted, where) => {
  useVoiceStore.setState({ channelId: 'attic', muted: false, connecting: where === 'on the way in' });
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', vi.fn()).end);
  sendPageEvent('velmora:talk-begins', 'call');
  expect(useVoiceStore.getState().muted).toBe(muted);
});

it.each([
  ['is so in the channel that they join in another', false, true],
  ['and heard in a channel in another, is heard in the next one, too', true, false],
])('whoever is muted in a call in one window %s', (_, isMoving, muted) => {
  const written = vi.spyOn(Storage.prototype, 'setItem');
  /** Lets the other window hear what this one has written. */
  const goOver = () => {
    // A browser sends `storage` events to other windows and not to the one that wrote, so they are
    // made by hand here. `splice(0)` empties the record, so a write goes over once.
    for (const [key, newValue] of written.mock.calls.splice(0))
      dispatchEvent(new StorageEvent('storage', { key, newValue }));
  };
  useVoiceStore.setState({ channelId: 'attic', muted: false });
  const stay = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(stay.end);
  // Tells the other windows of the join before its first wait, unless `isMoving` is true. That
  // difference makes the two rows end differently.
  void stay.enter(isMoving);
  // From here the page plays the other window, with a muted call and no channel, and hears of the
  // join if one was told. Then it is the window with the channel again and gets what was written
  // in between.
  useVoiceStore.setState({ channelId: null });
  useCallStore.setState({ status: 'active', muted: true });
  goOver();
  useCallStore.setState({ status: 'idle', muted: false });
  useVoiceStore.setState({ channelId: 'attic' });
  goOver();
  expect(useVoiceStore.getState().muted).toBe(muted);
  written.mockRestore();
});

it('whoever is cut off in a voice message is muted, and not heard here with the rest of it', () => {
  useVoiceStore.setState({ channelId: 'attic', muted: false });
  usePageNotices.setState({ notices: [] });
  onTestFinished(createVoiceStay(useVoiceStore, 'attic', vi.fn()).end);
  sendPageEvent('velmora:recording-cut');
  expect(useVoiceStore.getState().muted).toBe(true);
  expect(usePageNotices.getState().notices).toMatchObject([{ title: 'You are muted in voice' }]);
});

it.each([
  ['cameraOn', 'camera', false],
  ['screenOn', 'screen', true],
] as const)('%s ends for whoever nobody saw for minutes, and they read so', (isOn, kind, muted) => {
  // The computed key stands last and so overrides one of the two false flags. One row starts
  // unmuted and the other muted, as the video has to end in both.
  useVoiceStore.setState({ channelId: 'attic', muted, cameraOn: false, screenOn: false, [isOn]: true });
  usePageNotices.setState({ notices: [] });
  const { end, talk } = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(end);
  const toggle = vi.spyOn(talk[kind], 'toggle').mockResolvedValue();
  talk.muteUnasked('Nobody saw you.', true);
  expect(toggle).toHaveBeenCalledOnce();
  const body = 'Nobody saw you. Your video is off as well.';
  expect(usePageNotices.getState().notices).toMatchObject([{ title: 'You are muted in voice', body }]);
});

it('whoever joins on a dead line is told so, and not taken from another device once it is back', async () => {
  await startHub();
  fakeHub.calls = [];
  // This one question gets no answer while others get null, so the line looks open and is dead.
  fakeHub.answer = (method) => (method === 'GetActiveCall' ? new Promise(() => undefined) : null);
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const stay = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(stay.end);
  vi.spyOn(stay.talk, 'speakInto').mockReturnValue();
  const entering = expect(stay.enter()).rejects.toThrow('The connection to the server is lost.');
  // The async form lets promises settle between timers; the microphone's own timer has to pass
  // before the look at the line starts.
  await vi.advanceTimersByTimeAsync(10_000);
  await entering;
  expect(fakeHub.calls.map(([method]) => method)).not.toContain('JoinVoice');
});

it('whoever joins just as the line is gone gets in if it is back once the browser gives them the microphone', async () => {
  await startHub();
  fakeHub.answer = () => null;
  fakeHub.calls = [];
  const stay = createVoiceStay(useVoiceStore, 'attic', vi.fn());
  onTestFinished(stay.end);
  vi.spyOn(stay.talk, 'speakInto').mockReturnValue();
  // Lost before `enter` and back while the microphone is fetched. A look at the line at the start
  // of `enter` would find it gone; the one after the microphone finds it up, and the join is sent.
  fakeHub.lose();
  await stay.enter();
  expect(fakeHub.calls).toContainEqual(['JoinVoice', 'attic']);
});
