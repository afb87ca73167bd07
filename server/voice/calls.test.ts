// @vitest-environment node
import { afterAll, expect, test, vi } from 'vitest';
import type { ChatHubEvents, ChatHubMethods } from '@/core/wire/hub';
import type { Conversation, DirectMessage } from '@/core/wire/social';
import { next, type Person, startServer, temporaryFolder } from '../testServer';

/**
 * The waits in the cases are measured against these times. 400 ms outlasts the ring or staying
 * alone (300). 600 ms outlasts a kept place and then staying alone (150 + 300 = 450).
 */
const { signIn } = await startServer(afterAll, {
  talkTimes: { ringMs: 300, aloneMs: 300, holdMs: 150 },
  crowds: true,
});
/**
 * Shared by nearly all tests below, as are the conversations, so each test has to leave these
 * people without a running call.
 */
const people = { ada: await signIn('ada'), ben: await signIn('ben'), dan: await signIn('dan') };

/**
 * Just these are recorded. Others that the server sends during a call, such as ActiveCallChanged,
 * do not show up in the expected lists.
 */
const EVENTS = [
  'IncomingCall',
  'CallAccepted',
  'CallDeclined',
  'CallBusy',
  'CallEnded',
  'CallHandled',
  'CallMoved',
  'CallPeerJoined',
  'CallPeerLeft',
] as const satisfies (keyof ChatHubEvents)[];

const talkOf = async (one: Person, other: Person) =>
  (await one.call<Conversation>('POST', '/api/dms', { userId: other.user.id })).id;
const [withBen, withDan, benAndDan] = [
  await talkOf(people.ada, people.ben),
  await talkOf(people.ada, people.dan),
  await talkOf(people.ben, people.dan),
];

/**
 * One more connection of a person, with its own record of what it heard. The listeners go on in
 * the callback, not on the returned hub, because a ring can be sent as soon as the line arrives.
 */
async function device(person: Person) {
  const heard: string[] = [];
  const hub = await person.openHub((opening) => {
    for (const event of EVENTS) {
      // A reason is joined to the name: a CallBusy with reason 'callee' is recorded as
      // 'CallBusy:callee'.
      opening.on(event, (payload) => heard.push(payload?.reason ? `${event}:${payload.reason}` : event));
    }
  });
  return { hub, heard, id: hub.connectionId ?? '' };
}

type Name = 'ada' | 'ada2' | 'ben' | 'ben2' | 'dan';
/**
 * The arguments are unknown to the compiler, so a wrong one shows only when the step runs.
 */
type Step = [Name, keyof ChatHubMethods | 'disconnect' | 'wait', ...unknown[]];

/**
 * Ben joins before Ada, so he hears CallPeerJoined and she does not. Swapping the last two steps
 * would break the lists in untilAnswered.
 */
const answered: Step[] = [
  ['ada', 'StartCall', withBen, false],
  ['ben', 'AcceptCall', withBen],
  ['ben', 'JoinCall', withBen],
  ['ada', 'JoinCall', withBen],
];
/**
 * The device that answers gets no CallHandled, the person's other devices do. CallAccepted goes to
 * the device that rang, so ada2 hears nothing up to here.
 */
const untilAnswered = {
  ada: ['CallAccepted'],
  ben: ['IncomingCall', 'CallPeerJoined'],
  ben2: ['IncomingCall', 'CallHandled'],
};

/**
 * Name, steps, events by device, and the line added to Ada and Ben's conversation, or null for
 * none. A device missing from the events is not checked, while an empty list demands silence. In
 * the case with two CallBusy, Dan's conversation has no call, so Ada herself is the reason
 * ('caller'). Ben's has one running, which is tested first ('conversation'). Only the reason
 * 'callee' leaves a line.
 */
const cases: [string, Step[], Partial<Record<Name, string[]>>, line: string | null][] = [
  [
    'the caller gives up',
    [
      ['ada', 'StartCall', withBen, true],
      ['ada', 'CancelCall', withBen],
    ],
    { ben: ['IncomingCall', 'CallEnded'], ben2: ['IncomingCall', 'CallEnded'], ada2: ['CallEnded'] },
    'call unanswered',
  ],
  [
    'the caller’s page is gone',
    [
      ['ada', 'StartCall', withBen, false],
      ['ada', 'disconnect'],
    ],
    { ben: ['IncomingCall', 'CallEnded'], ben2: ['IncomingCall', 'CallEnded'], ada2: ['CallEnded'] },
    'call unanswered',
  ],
  [
    'nobody answers',
    [
      ['ada', 'StartCall', withBen, false],
      ['ada', 'wait', 400],
    ],
    { ada: ['CallEnded'], ben: ['IncomingCall', 'CallEnded'] },
    'call unanswered',
  ],
  [
    'the other declines on one device',
    [
      ['ada', 'StartCall', withBen, false],
      ['ben', 'DeclineCall', withBen],
    ],
    {
      ada: ['CallDeclined'],
      ben: ['IncomingCall', 'CallHandled'],
      ben2: ['IncomingCall', 'CallHandled'],
    },
    'call-declined',
  ],
  [
    'the other’s phone already rings',
    [
      ['dan', 'StartCall', benAndDan, false],
      ['ada', 'StartCall', withBen, false],
    ],
    { ada: ['CallBusy:callee'], ben: ['IncomingCall'] },
    'call-busy',
  ],
  [
    'the caller is in a call on another device',
    [...answered, ['ada2', 'StartCall', withDan, false], ['ada2', 'StartCall', withBen, false]],
    { ...untilAnswered, ada2: ['CallBusy:caller', 'CallBusy:conversation'], dan: [] },
    null,
  ],
  [
    'both call each other',
    [
      ['ada', 'StartCall', withBen, false],
      ['ben', 'StartCall', withBen, false],
    ],
    {
      ada: ['CallAccepted'],
      ben: ['IncomingCall', 'CallAccepted'],
      ben2: ['IncomingCall', 'CallHandled'],
    },
    null,
  ],
  [
    'the answer and the cancellation cross',
    [
      ['ada', 'StartCall', withBen, false],
      ['ben', 'AcceptCall', withBen],
      ['ada', 'CancelCall', withBen],
    ],
    { ada: ['CallAccepted', 'CallEnded'], ben: ['IncomingCall', 'CallEnded'] },
    'call of 1 s',
  ],
  [
    'both hang up',
    [...answered, ['ada', 'LeaveCall', withBen], ['ben', 'LeaveCall', withBen]],
    {
      ada: ['CallAccepted', 'CallEnded'],
      ben: [...untilAnswered.ben, 'CallPeerLeft'],
      ben2: [...untilAnswered.ben2, 'CallEnded'],
    },
    'call of 1 s',
  ],
  [
    'one hangs up and the other stays too long',
    [...answered, ['ada', 'LeaveCall', withBen], ['ben', 'wait', 400]],
    { ben: [...untilAnswered.ben, 'CallPeerLeft', 'CallEnded'] },
    'call of 1 s',
  ],
  [
    'one is cut off for good',
    [...answered, ['ada', 'disconnect'], ['ben', 'wait', 600]],
    { ben: [...untilAnswered.ben, 'CallPeerLeft', 'CallEnded'] },
    'call of 1 s',
  ],
  [
    'who answered hangs up before joining',
    [
      ['ada', 'StartCall', withBen, false],
      ['ben', 'AcceptCall', withBen],
      ['ada', 'JoinCall', withBen],
      ['ben', 'LeaveCall', withBen],
    ],
    { ada: ['CallAccepted', 'CallEnded'], ben: ['IncomingCall'] },
    'call of 1 s',
  ],
  [
    'who stayed alone in a call takes another',
    [
      ...answered,
      ['ada', 'LeaveCall', withBen],
      ['dan', 'StartCall', benAndDan, false],
      ['ben', 'LeaveCall', withBen],
      ['ben', 'AcceptCall', benAndDan],
      ['dan', 'LeaveCall', benAndDan],
    ],
    { ben: [...untilAnswered.ben, 'CallPeerLeft', 'IncomingCall', 'CallEnded'], dan: ['CallAccepted'] },
    'call of 1 s',
  ],
  [
    'another device takes the call over',
    [...answered, ['ada2', 'JoinCall', withBen], ['ada', 'LeaveCall', withBen]],
    {
      ada: ['CallAccepted', 'CallMoved'],
      ada2: [],
      ben: [...untilAnswered.ben, 'CallPeerLeft', 'CallPeerJoined'],
    },
    null,
  ],
];

test.each(cases)('%s', async (_, steps, expected, line) => {
  const devices = {
    ada: await device(people.ada),
    ada2: await device(people.ada),
    ben: await device(people.ben),
    ben2: await device(people.ben),
    dan: await device(people.dan),
  };
  // Lines pile up in the shared conversation from case to case, so only those beyond this count
  // belong to the present one.
  const linesBefore = (await callLines()).length;
  // Each step waits for the server's answer, so the order in the table is the order in which the
  // server handles them.
  for (const [name, action, ...args] of steps) {
    const { hub } = devices[name];
    // Stopping is not hanging up: it ends a ring at once, but in an answered call the place is
    // first kept for holdMs.
    if (action === 'disconnect') await hub.stop();
    else if (action === 'wait') await new Promise((resolve) => setTimeout(resolve, Number(args[0])));
    else await hub.invoke(action, ...args);
  }
  for (const [name, events] of Object.entries(expected)) {
    // Invokes on the device, so one that a step disconnected must not appear among the expected
    // ones.
    const { hub, heard } = devices[name as Name];
    // Whatever the server sent before this answer has arrived with it; only lost connections take longer.
    await hub.invoke('GetActiveCall');
    await expect.poll(() => heard, { message: name }).toEqual(events);
  }
  expect((await callLines()).slice(linesBefore)).toEqual(line ? [line] : []);
  // Whatever still runs ends here, so that the next case finds everybody free.
  for (const { hub } of Object.values(devices)) await hub.stop();
  // Takes a new connection since all others are stopped. An answered call ends only after the kept
  // places and then the timer in follow() have run out, hence the poll.
  const free = await device(people.ada);
  await expect.poll(() => free.hub.invoke('GetActiveCall')).toBeNull();
  await free.hub.stop();
});

/**
 * Reads only the conversation of Ada and Ben, so a line in one of Dan's goes unseen.
 */
async function callLines(): Promise<string[]> {
  const messages = await people.ada.call<DirectMessage[]>('GET', `/api/dms/${withBen}/messages`);
  return messages
    .filter(({ systemType }) => systemType)
    .map(({ systemType, callDurationSeconds: seconds, authorId }) => {
      // The caller is the author of the line, even when the other declined. This holds because Ada
      // starts each call in this conversation that leaves a line.
      expect(authorId).toBe(people.ada.user.id);
      if (systemType !== 'call') return systemType ?? '';
      // An answered call lasts at least one second: 40 ms rounds to 0 and is raised to 1. So a
      // missing duration can only mean that nobody answered.
      return seconds ? `call of ${seconds} s` : 'call unanswered';
    });
}

test('a call also rings on a page that opens while it does, until it is answered', async () => {
  const ada = await device(people.ada);
  await ada.hub.invoke('StartCall', withBen, false);
  const ben = await device(people.ben);
  await expect.poll(() => ben.heard).toEqual(['IncomingCall']);
  await ben.hub.invoke('AcceptCall', withBen);
  // Opened after the answer, when ringingFrom is null again and arrived() has nothing to ring for.
  // Dan is not part of the conversation at all.
  const others = [await device(people.ben), await device(people.ada), await device(people.dan)];
  for (const { hub, heard } of others) {
    await hub.invoke('GetActiveCall');
    expect(heard).toEqual([]);
  }
  // Nobody has joined yet, so this ends the whole call instead of leaving Ben waiting in it, and
  // the next test starts free.
  await ada.hub.invoke('LeaveCall', withBen);
});

test('a call goes on after a lost connection, and can be found again by whoever left it', async () => {
  const [ada, ben, benElsewhere] = [
    await device(people.ada),
    await device(people.ben),
    await device(people.ben),
  ];
  await ada.hub.invoke('StartCall', withBen, true);
  await ben.hub.invoke('AcceptCall', withBen);
  for (const { hub } of [ada, ben]) expect(await hub.invoke('JoinCall', withBen)).toBe(true);
  const info = { conversationId: withBen, video: true, left: false };
  expect(await benElsewhere.hub.invoke('GetActiveCall')).toMatchObject(info);
  // Null although the call runs: only calls that go on without the asking device are reported.
  expect(await ben.hub.invoke('GetActiveCall')).toBeNull();

  const signal = { candidate: { candidate: 'candidate:1' } };
  // The same person is in the call, but on another connection, and talkWith() goes by the
  // connection.
  await expect(benElsewhere.hub.invoke('CallSignal', ada.id, signal)).rejects.toThrow('not in that call');

  await ben.hub.stop();
  const back = await device(people.ben);
  // Only the person's own earlier connection brings the place back. The right id has to follow
  // within the 150 ms that it is kept.
  expect(await back.hub.invoke('ResumeCall', withBen, ada.id)).toBe(false);
  expect(await back.hub.invoke('ResumeCall', withBen, ben.id)).toBe(true);
  await back.hub.invoke('CallState', withBen, true, false, false);
  await back.hub.invoke('LeaveCall', withBen);
  // Ada is still there, so the call goes on and Ben is marked as having left. He has to be back
  // before her 300 ms alone are over.
  expect(await back.hub.invoke('GetActiveCall')).toMatchObject({ ...info, left: true });
  // Listens before joining, or the event could pass unheard. It shows that the muting set before
  // hanging up is still known.
  const entry = next(back.hub, 'CallParticipants');
  expect(await back.hub.invoke('JoinCall', withBen)).toBe(true);
  expect(await entry).toMatchObject({ own: { muted: true, deafened: false } });

  // Away for longer than a place is kept: the device joins anew.
  const late = await device(people.ben);
  await back.hub.stop();
  // Turns true once the kept place has run out and Ben counts as lost.
  const isLost = async () => expect(await late.hub.invoke('GetActiveCall')).toMatchObject({ left: true });
  await vi.waitFor(isLost, { interval: 10 });
  // The place is gone, yet this succeeds: someone who was lost rather than hung up is joined anew
  // by resume().
  expect(await late.hub.invoke('ResumeCall', withBen, back.id)).toBe(true);
  await ada.hub.invoke('LeaveCall', withBen);
  await late.hub.invoke('LeaveCall', withBen);
  expect(await late.hub.invoke('JoinCall', withBen)).toBe(false);
});

test('whoever is signed out during a call has left it, and can be called again', async () => {
  // A session of its own, so that signing out closes this device and leaves benElsewhere
  // connected.
  const session = await signIn('ben');
  const [ada, ben, benElsewhere] = [
    await device(people.ada),
    await device(session),
    await device(people.ben),
  ];
  await ada.hub.invoke('StartCall', withBen, false);
  await ben.hub.invoke('AcceptCall', withBen);
  for (const { hub } of [ada, ben]) expect(await hub.invoke('JoinCall', withBen)).toBe(true);

  const left = next(ada.hub, 'CallPeerLeft');
  await session.call('POST', '/api/auth/logout', { refreshToken: session.refreshToken });
  // Not dropped, because a connection without a session leaves at once instead of having its place
  // kept.
  expect(await left).toMatchObject({ connectionId: ben.id, dropped: false });
  await ada.hub.invoke('LeaveCall', withBen);
  const ring = next(benElsewhere.hub, 'IncomingCall');
  // Rings only if the earlier call has really ended. One still running would be answered with
  // CallBusy.
  await ada.hub.invoke('StartCall', withBen, false);
  expect(await ring).toMatchObject({ conversationId: withBen });
  await ada.hub.invoke('CancelCall', withBen);
});

test('a running call survives a restart of the server', async () => {
  // Its own server and folder, since the shared server has to stay up for the other tests. Both
  // starts read the same folder.
  const dataFolder = temporaryFolder();
  const start = async () => {
    const { app, signIn } = await startServer(undefined, { dataFolder });
    return { app, ada: await signIn('ada'), ben: await signIn('ben') };
  };
  const before = await start();
  const id = await talkOf(before.ada, before.ben);
  const old = [await before.ada.openHub(), await before.ben.openHub()] as const;
  await old[0].invoke('StartCall', id, false);
  // A call is stored only when it is answered. One that still rang would not be found after the
  // restart.
  await old[1].invoke('AcceptCall', id);
  for (const hub of old) await hub.invoke('JoinCall', id);
  await before.app.server.close();

  const after = await start();
  for (const [index, person] of [after.ada, after.ben].entries()) {
    const hub = await person.openHub();
    // The new server knows none of the old connections. For a restored call resume() therefore
    // lets both join anew and still answers true.
    expect(await hub.invoke('ResumeCall', id, old[index]?.connectionId ?? 'gone')).toBe(true);
  }
});
