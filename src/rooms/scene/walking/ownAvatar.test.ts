// @vitest-environment node
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { SceneSession } from '@/rooms/session/sceneSession';
import { SILENT_ROOM } from '../roomSounds';
import type { SceneState } from '../sceneState';
import { createOwnAvatar } from './ownAvatar';

type Answer = Awaited<ReturnType<SceneSession['move']>>;

/**
 * `adopt` copies what it takes over, so a test that moves `state.self` leaves these values as the
 * server's place to compare with.
 */
const me: RoomAvatar = {
  ...{ connectionId: 'a', userId: 'ada', x: 3, z: 4, heading: 0, seat: null },
  ...{ usingTablet: false, decorating: false },
};
const chair = { x: 4.5, z: 2.6, heading: 1, seat: 7 };

/**
 * Each call of `move` leaves its promise open and puts its resolver here, so index 0 answers the
 * first call and a test decides when.
 */
let answers: ((answer: Answer) => void)[];
let session: { self?: RoomAvatar; layoutVersion: number; move: ReturnType<typeof vi.fn> };
let state: SceneState;
let own: ReturnType<typeof createOwnAvatar>;

beforeEach(() => {
  answers = [];
  session = { self: me, layoutVersion: 1, move: vi.fn(() => new Promise((done) => answers.push(done))) };
  // `disposed`, `theme` and `view` stay undefined: answers count, seats are looked up with
  // `seatOf`, and `onPlaced` isn't called.
  state = { session, layout: ROOM_LAYOUTS.Lounge, self: null, pending: null } as unknown as SceneState;
  own = createOwnAvatar(state, SILENT_ROOM, () => {});
  // Without this first `sync`, `state.self` would still be null and `request` would do nothing.
  own.sync();
});

/**
 * The awaits let the code behind `await session.move` run before the test looks at the state.
 */
const answer = async (place: number, value: Answer) => {
  answers[place]?.(value);
  await Promise.resolve();
  await Promise.resolve();
};

describe('taking a seat over a slow connection', () => {
  it('asks once, however many frames pass, and sits when the server agrees', async () => {
    own.request(chair);
    // The first `send` marks the request as sent before it waits, so the other 19 return at once.
    for (let i = 0; i < 20; i++) own.send();
    expect(session.move).toHaveBeenCalledTimes(1);
    expect(state.self?.seat).toBeNull();
    await answer(0, { ...me, ...chair });
    expect(state.self).toMatchObject(chair);
    expect(state.pending).toBeNull();
  });

  it('asks again when the session had no time for it, and stays standing when somebody was faster', async () => {
    own.request(chair);
    own.send();
    // 'notSent' keeps the request pending and only lifts its mark, so the next `send` asks for the
    // same seat. The null after it drops the request.
    await answer(0, 'notSent');
    own.send();
    await answer(1, null);
    expect(session.move).toHaveBeenCalledTimes(2);
    expect([state.self?.seat, state.pending]).toEqual([null, null]);
  });

  it('takes no notice of an answer from before everybody was placed anew', async () => {
    own.request(chair);
    own.send();
    // The new version makes `sync` drop the pending request. The late answer then belongs to a
    // request that `state.pending` no longer holds.
    session.layoutVersion++;
    own.sync();
    await answer(0, { ...me, ...chair });
    expect(state.self?.seat).toBeNull();
  });
});

it('stands inside a new room while its place is still that of another, and then exactly where it was put', () => {
  session.self = { ...me, x: 25, z: -25, seat: 40 };
  // A fresh `createOwnAvatar` starts at version -1, so its first `sync` clamps the place to the
  // room's bounds: z goes from -25 to -12.6. After the next version change, the same place is
  // taken as it is.
  own = createOwnAvatar(state, SILENT_ROOM, () => {});
  own.sync();
  expect(state.self).toMatchObject({ ...ROOM_LAYOUTS.Lounge.bounds, z: -12.6, seat: null });
  session.layoutVersion++;
  own.sync();
  expect(state.self).toMatchObject({ x: 25, z: -25, seat: null });
});

it('goes back to where the server has it only when that refused its way', async () => {
  // 9 is 6 metres from the held x of 3, well over the 1.5 allowed, so only the kind of answer
  // decides whether the avatar goes back.
  Object.assign(state.self ?? {}, { x: 9 });
  own.send();
  await answer(0, 'notSent');
  expect(state.self?.x).toBe(9);
  own.send();
  await answer(1, null);
  expect(state.self?.x).toBe(3);
});
