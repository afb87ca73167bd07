/*
 * Drives a VisitSession against a fake hub and a fake clock, so that lost lines, refusals and late
 * answers come exactly when a test wants them. A test starts a visit, sets fakeHub.answer or
 * pushes server events, breaks the line with lose() and comeBack(), and then looks at the
 * callbacks told, the calls recorded or the session's state. fakeHub is shared by the tests, so
 * its state is set anew before each one. The last two tests need no session: they check the motion
 * samples and the error texts directly.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { LoungeHubEvents, RoomAvatar, RoomChatMessage } from '@/core/wire/lounge';
import { hubErrorText } from './hubErrorText';
import { pushMotionSample, sampleMotion } from './motion';
import type { MotionSample } from './sceneSession';
import { VisitSession } from './visitSession';

// Vitest lifts this above the imports, so the session's modules load the fake in place of the real
// library.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

/**
 * The cast ties each event's name to its arguments for the type checker only; bind keeps fakeHub
 * as `this`.
 */
const push = fakeHub.push.bind(fakeHub) as unknown as <E extends keyof LoungeHubEvents>(
  event: E,
  ...args: Parameters<LoungeHubEvents[E]>
) => void;

/**
 * User and connection share one id here, so avatar('fake') is both the visit's own user and the
 * entry that session.self finds.
 */
const avatar = (connectionId: string, change: Partial<RoomAvatar> = {}): RoomAvatar => ({
  connectionId,
  userId: connectionId,
  x: 0,
  z: 0,
  heading: 0,
  seat: null,
  usingTablet: false,
  decorating: false,
  ...change,
});
const message = (id: number): RoomChatMessage => ({ id, userId: 'ben', content: `${id}`, sentAt: '' });

function visit() {
  // The session takes its callbacks in the same object as its ids, so these spies are spread into
  // the options.
  const told = {
    status: vi.fn(),
    count: vi.fn(),
    exit: vi.fn(),
    videoChanged: vi.fn(),
    onQueue: vi.fn(),
    chatChanged: vi.fn(),
    onNewChat: vi.fn(),
    onTables: vi.fn(),
  };
  return { told, session: new VisitSession({ channelId: 'den', userId: 'fake', ...told }) };
}

/**
 * What the server answers to MoveAt, read at the moment of the call, so a test can change it
 * halfway; null stands for a refusal.
 */
let seatAnswer: RoomAvatar | null;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout', 'Date'] });
  // lastSent begins at 0, so a clock that still showed less than 100 ms would hold back the first
  // move.
  vi.advanceTimersByTime(5000);
  fakeHub.state = 'Disconnected';
  fakeHub.calls = [];
  seatAnswer = avatar('fake');
  fakeHub.answer = (method) =>
    method === 'Join' ? [avatar('fake'), avatar('ben')] : method === 'MoveAt' ? seatAnswer : null;
  // Vitest runs a function returned from beforeEach after the test, which gives the real timers
  // back.
  return () => vi.useRealTimers();
});

it('sends movement at most ten times a second, and once a second while standing still', async () => {
  const { session } = visit();
  await session.start();
  const moves = () => fakeHub.calls.filter(([method]) => method === 'MoveAt').length;
  const pose = { x: 0, z: 0, heading: 0, seat: null };
  expect(await session.move(pose)).toMatchObject({ connectionId: 'fake' });
  expect(await session.move({ ...pose, x: 1 })).toBe('notSent');
  // After 500 ms a step of 0.01 is below the 0.02 that counts as movement, so nothing goes out;
  // after 1000 ms the same place is repeated. With the first move that makes two calls.
  vi.advanceTimersByTime(500);
  expect(await session.move({ ...pose, x: 0.01 })).toBe('notSent');
  vi.advanceTimersByTime(500);
  await session.move(pose);
  expect(moves()).toBe(2);

  // Everybody was placed anew while the answer was on its way.
  vi.advanceTimersByTime(200);
  // move() notes layoutVersion before it waits. The layout pushed meanwhile raises it, so the
  // answer with x 0 is dropped and x 9 stays.
  const late = session.move({ ...pose, x: 3 });
  push('RoomLayout', [avatar('fake', { x: 9 })]);
  expect(await late).toBe('notSent');
  expect(session.self?.x).toBe(9);
});

it('tells of people, not of their steps', async () => {
  const { session, told } = visit();
  await session.start();
  // Joining has told a count already; only what follows matters here.
  told.count.mockClear();
  push('AvatarChanged', avatar('ben', { x: 1 }));
  expect(told.count).not.toHaveBeenCalled();
  push('AvatarChanged', avatar('ben', { usingTablet: true }));
  push('AvatarLeft', 'ben');
  expect(told.count.mock.calls).toEqual([[2], [1]]);
});

it.each([
  ['has arrived', 'Hi there', undefined],
  ['has not arrived', 'Something else', 'The connection to the server is lost.'],
])('a message that %s when the line breaks is known by the next way in', async (_, found, failure) => {
  const { session } = visit();
  await session.start();
  push('RoomChatHistory', [message(1)]);
  // Gets its real function only when SendChat is invoked, which has to happen within the sendChat
  // call below, before breakOff is used.
  let breakOff = (_reason: Error) => {};
  fakeHub.answer = (method) =>
    method === 'SendChat' ? new Promise((_, reject) => (breakOff = reject)) : [avatar('fake')];
  // The catch is attached at once, so a rejection while the clock runs is not reported as
  // unhandled.
  const sending = session.chat.sendChat('Hi there ').catch((error) => error.message);
  fakeHub.lose();
  breakOff(new Error('Broken.'));
  await vi.advanceTimersByTimeAsync(1000);
  fakeHub.comeBack();
  // Message 1 was known before the break, so only message 2 can prove that the text arrived.
  push('RoomChatHistory', [message(1), { ...message(2), userId: 'fake', content: found }]);
  expect(await sending).toBe(failure);
});

it('tells what others said while the line was lost, and nothing from before', async () => {
  const { session, told } = visit();
  await session.start();
  push('RoomChatHistory', [message(1)]);
  // In the first round 2 and 3 are ben's and 4 is the person's own: only 3, the latest from
  // somebody else, is told. The second round brings nothing new.
  for (const missed of [[message(2), message(3), { ...message(4), userId: 'fake' }], []]) {
    fakeHub.lose();
    await vi.advanceTimersByTimeAsync(1000);
    fakeHub.comeBack();
    push('RoomChatHistory', [message(1), ...missed]);
  }
  expect(told.onNewChat.mock.calls).toEqual([[message(3)]]);
});

/**
 * Added by 'fake', the visit's own user: addOnce ignores entries of others.
 */
const entry = (id: string, videoId: string) => ({ id, videoId, addedBy: 'fake', voterIds: [] });

// Entry a was there before the break, so it proves nothing. Either b, with a new id, shows that
// the video was queued, or the TV has gone over from ferry to tide.
it.each([
  ['waits', [entry('a', 'tide'), entry('b', 'tide')], 'ferry', undefined],
  ['is on', [entry('a', 'tide')], 'tide', undefined],
  ['never arrived', [entry('a', 'tide')], 'ferry', 'The connection to the server is lost.'],
  ['never arrived, and nothing else waits,', undefined, 'ferry', 'The connection to the server is lost.'],
])(
  'whether a video that was queued as the line broke %s is known by the next way in',
  async (_, queue, shown, failure) => {
    const { session } = visit();
    // The revision stays 1, which is accepted because only lower ones are dropped. As nothing
    // plays, the empty dates are not parsed.
    const show = (videoId: string) =>
      push('RoomVideo', {
        state: { videoId, playing: false, position: 0, updatedAt: '', revision: 1 },
        serverTime: '',
      });
    await session.start();
    // Another break just before has nothing to tell about this one.
    fakeHub.lose();
    fakeHub.comeBack();
    await vi.advanceTimersByTimeAsync(1000);
    show('ferry');
    push('RoomQueue', [entry('a', 'tide')]);
    let breakOff = (_reason: Error) => {};
    fakeHub.answer = (method) =>
      method === 'QueueAdd' ? new Promise((_, reject) => (breakOff = reject)) : [avatar('fake')];
    const adding = session.tv.queueAdd('tide').catch((error) => error.message);
    fakeHub.lose();
    breakOff(new Error('Broken.'));
    // The earlier way in left a 3000 ms queue timer with about 2000 ms to go. This wait runs past
    // it, so the timer must have been cleared when the line was lost.
    await vi.advanceTimersByTimeAsync(4000);
    fakeHub.comeBack();
    show(shown);
    // Without a queue event, the 3000 ms limit set after joining ends the wait, and 5000 ms cover
    // it.
    if (queue) push('RoomQueue', queue);
    else await vi.advanceTimersByTimeAsync(5000);
    expect(await adding).toBe(failure);
  },
);

it('keeps deleted messages away, and drops pages from before a lost line', async () => {
  const { session, told } = visit();
  await session.start();
  push(
    'RoomChatHistory',
    Array.from({ length: 50 }, (_, n) => message(n + 100)),
  );
  push('RoomChatDeleted', 149);
  // The same message arriving after its deletion must not bring it back.
  push('RoomChat', message(149));
  expect(session.chat.messages.at(-1)?.id).toBe(148);
  fakeHub.answer = () => [message(1)];
  const page = session.chat.loadOlderChat();
  // The page is still awaited when the line goes, so its answer belongs to the former connection.
  fakeHub.lose();
  await expect(page).rejects.toThrow('Room connection changed. Retry loading history.');
  expect(told.status).toHaveBeenLastCalledWith('Reconnecting...');
  expect(session.avatars.size).toBe(0);
});

it.each([
  ['is free', { x: 4, z: 2, seat: 7 }, 0],
  ['was taken by somebody else', null, 1],
])(
  'after a restart of the server, people sit where they sat if the seat %s',
  async (_, answer, placedAnew) => {
    const { session } = visit();
    await session.start();
    const sofa = { x: 4, z: 2, heading: 1, seat: 7 };
    seatAnswer = avatar('fake', sofa);
    // Makes the sofa the last confirmed place, which lineLost keeps as the former one.
    await session.move(sofa);
    seatAnswer = answer && avatar('fake', answer);
    fakeHub.lose();
    fakeHub.comeBack();
    await vi.advanceTimersByTimeAsync(0);
    // Join puts the person at 0, 0 without a seat, so the former place is asked for. The slice
    // leaves out the method's name and the time.
    expect(fakeHub.calls.findLast(([method]) => method === 'MoveAt')?.slice(1, 5)).toEqual([4, 2, 1, 7]);
    expect(session.self).toMatchObject(answer ?? { x: 0, seat: null });
    // On a refusal the person falls back to the place given by Join, and the raised version tells
    // the drawn room so.
    expect(session.layoutVersion).toBe(placedAnew);
  },
);

it('lets people in at the door of a room that was rebuilt while their line was lost', async () => {
  const { session } = visit();
  await session.start();
  const sofa = { x: 4, z: 2, heading: 1, seat: 7 };
  seatAnswer = avatar('fake', sofa);
  await session.move(sofa);
  fakeHub.lose();
  // lose() has just kept the sofa as the former place. Were it not forgotten, MoveAt would be sent
  // and its answer would seat the person again.
  session.forgetPlace();
  fakeHub.comeBack();
  await vi.advanceTimersByTimeAsync(0);
  expect(session.self).toMatchObject({ x: 0, seat: null });
});

it('tries to come back until the server has said no for a while, and ends once', async () => {
  const { session, told } = visit();
  await session.start();
  const joins = () => fakeHub.calls.filter(([method]) => method === 'Join').length;
  // A plain error is no refusal, so it doesn't count towards the limit of 8 and the tries go on
  // every 1500 ms.
  fakeHub.answer = () => {
    throw new Error('busy');
  };
  fakeHub.lose();
  fakeHub.comeBack();
  await vi.advanceTimersByTimeAsync(1500 * 30);
  expect(joins()).toBeGreaterThan(25);
  fakeHub.answer = () => {
    throw new Error('An error. HubException: This room is full.');
  };
  const before = joins();
  // Eight refusals at 1500 ms apart fit into these 15 seconds; the next 15 must bring no further
  // try.
  await vi.advanceTimersByTimeAsync(15_000);
  const asked = joins();
  // Voice, without which nobody is let in, may need longer to come back.
  expect(asked - before).toBeGreaterThan(5);
  await vi.advanceTimersByTimeAsync(15_000);
  expect(joins()).toBe(asked);
  expect(told.status).toHaveBeenLastCalledWith('This room is full.');
  // Both events end the visit, but hasEnded lets only the first reach exit.
  push('LoungeSessionEnded');
  push('LoungeSessionReplaced');
  expect(told.exit).toHaveBeenCalledTimes(1);
});

it('goes between samples, the shorter way round', () => {
  const samples: MotionSample[] = [];
  for (const t of [0, 1000, 1000, 3000])
    pushMotionSample(samples, { t, x: t, z: 0, heading: t ? -3.1 : 3.1 });
  // The second sample at 1000 is moved to 1001, so times keep rising; those at 0 and 1000 are gone
  // once 3000 is in.
  expect(samples.map(({ t }) => t)).toEqual([1001, 3000]);
  expect(sampleMotion([], 5)).toBeUndefined();
  const turning = [
    { t: 0, x: 0, z: 0, heading: 3.1 },
    { t: 100, x: 1, z: 0, heading: -3.1 },
  ];
  expect(sampleMotion(turning, 50)?.x).toBe(0.5);
  // From 3.1 to -3.1 the short way is about 0.083 across the half turn, so its middle is π; a
  // plain mean would give 0.
  expect(sampleMotion(turning, 50)?.heading).toBeCloseTo(Math.PI);
});

// RoomTvState.syncVideo searches the shown text for 'out of date' to learn that the server can't
// be asked, so those words must stay in it.
it.each([
  ['Failed. HubException: The queue is full.', 'The queue is full.'],
  ['Please WAIT before using that room action', ''],
  [
    'Method does not exist.',
    'The running server is out of date. Rebuild and restart the Velmora API, then reopen the room.',
  ],
  ['An unexpected error occurred', 'That did not work. Please try again.'],
  ['You are not in a room.', 'You are not in a room.'],
])('%s', (error, shown) => {
  expect(hubErrorText(new Error(error))).toBe(shown);
});
