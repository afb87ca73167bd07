/** The television that everybody in a room watches together, and what comes next on it. */
import type { RoomQueueEntry, RoomVideoEvent, RoomVideoState } from '@/core/wire/lounge';
import { badRequest, forbidden, notFound } from '../refusal';
import { newId, now } from '../state';
import type { LoungeHub } from './movement';
import type { Room } from './room';
import type { Rooms } from './rooms';

/**
 * Keeps one television and its queue for each room id and sends the whole state to the room after
 * a change. A playing video isn't ticked forward: its position is stored with the time it was
 * taken, and the present position is worked out from both when needed. Changes to the video go
 * through one function that takes that position afresh and raises the revision. The queue hands
 * over its best entry when the television is empty or when somebody asks for the next one.
 */
const MAX_QUEUE = 200;

interface Tv {
  video: RoomVideoState;
  queue: RoomQueueEntry[];
}

/** Seconds into the video, by now. */
const positionNow = ({ playing, position, updatedAt }: RoomVideoState): number =>
  position + (playing ? (Date.now() - Date.parse(updatedAt)) / 1000 : 0);

export function roomTvMethods({ method }: LoungeHub, rooms: Rooms): void {
  // Held in memory under the room's id, so a television stays as it was while a room is empty, and
  // also when the Room object is replaced.
  const tvs = new Map<string, Tv>();

  function tvOf({ place }: Room): Tv {
    const tv = tvs.get(place.id) ?? {
      video: { videoId: null, playing: false, position: 0, updatedAt: now(), revision: 0 },
      queue: [],
    };
    tvs.set(place.id, tv);
    return tv;
  }
  const eventOf = ({ video }: Tv): RoomVideoEvent => ({ state: video, serverTime: now() });

  function show(room: Room, change: Partial<RoomVideoState>): void {
    const tv = tvOf(room);
    const { video } = tv;
    // Has to be worked out from the old state before the time is renewed below. If a video was at
    // 10 seconds and has played for 5 since, pausing it stores 15. Positions below zero become 0.
    const position = Math.max(0, change.position ?? positionNow(video));
    tv.video = { ...video, ...change, position, updatedAt: now(), revision: video.revision + 1 };
    room.toAll('RoomVideo', eventOf(tv));
  }
  // Loading null switches the television off: nothing plays and the position goes back to 0.
  const load = (room: Room, videoId: string | null, position = 0) =>
    show(room, { videoId, position, playing: videoId !== null });

  /** The entry with the most votes; among equals the oldest. */
  function playNext(room: Room): void {
    const { queue } = tvOf(room);
    const next = queue.reduce<RoomQueueEntry | undefined>(
      (best, entry) => (best && best.voterIds.length >= entry.voterIds.length ? best : entry),
      undefined,
    );
    // With nothing left to play, this clears the television instead of leaving the finished video
    // on it.
    load(room, next?.videoId ?? null);
    if (next)
      setQueue(
        room,
        queue.filter((entry) => entry !== next),
      );
  }
  function setQueue(room: Room, queue: RoomQueueEntry[]): void {
    tvOf(room).queue = queue;
    room.toAll('RoomQueue', queue);
  }
  function enqueue(room: Room, addedBy: string, videoIds: string[]): void {
    const { queue, video } = tvOf(room);
    // All or nothing: with 195 entries waiting, a list of 6 is refused as a whole and the queue
    // stays as it is.
    if (queue.length + videoIds.length > MAX_QUEUE) throw badRequest('The queue is full.');
    setQueue(room, [
      ...queue,
      ...videoIds.map((videoId) => ({ id: newId(), videoId, addedBy, voterIds: [] })),
    ]);
    // Nobody could press "next" on a television that shows nothing.
    if (!video.videoId) playNext(room);
  }
  function entryIn(room: Room, id: string): RoomQueueEntry {
    const entry = tvOf(room).queue.find((one) => one.id === id);
    if (!entry) throw notFound('That entry');
    return entry;
  }

  rooms.onEnter((room, visitor) => {
    const tv = tvOf(room);
    room.toOne(visitor, 'RoomVideo', eventOf(tv));
    room.toOne(visitor, 'RoomQueue', tv.queue);
  });

  method('GetVideo', ({ connection }) => eventOf(tvOf(rooms.visit(connection).room)));
  method('ControlVideo', ({ connection }, action, videoId, position) => {
    const { room } = rooms.visit(connection);
    const { video } = tvOf(room);
    if (action === 'load') {
      if (!videoId) throw badRequest('That is no video.');
      return load(room, videoId, position);
    }
    // Without a video there is nothing to stop, seek or play, so the call ends quietly.
    if (!video.videoId) return;
    if (action === 'stop') return load(room, null);
    // The position is a step from the present one here, not a target: at 40 seconds, -15 leads to
    // 25. For a load it is the starting point.
    if (action === 'seek') return show(room, { position: positionNow(video) + position });
    // Any action left over other than "play" pauses the video.
    show(room, { playing: action === 'play' });
  });

  method('QueueAdd', ({ connection, user }, videoId) =>
    enqueue(rooms.visit(connection).room, user.id, [videoId]),
  );
  method('QueueAddMany', ({ connection, user }, videoIds) =>
    enqueue(rooms.visit(connection).room, user.id, videoIds),
  );
  method('QueueVote', ({ connection, user }, id) => {
    const { room } = rooms.visit(connection);
    const entry = entryIn(room, id);
    const others = entry.voterIds.filter((voter) => voter !== user.id);
    // A second vote takes the first one back. With voters "a" and "b", a vote by "b" leaves "a",
    // while one by "c" makes it three.
    entry.voterIds = others.length < entry.voterIds.length ? others : [...others, user.id];
    // The entry was changed in place, so the same queue is simply sent out again.
    setQueue(room, tvOf(room).queue);
  });
  method('QueueRemove', ({ connection, user }, id) => {
    const { room } = rooms.visit(connection);
    const entry = entryIn(room, id);
    if (entry.addedBy !== user.id) throw forbidden();
    setQueue(
      room,
      tvOf(room).queue.filter((one) => one !== entry),
    );
  });
  // If three players report the end at revision 7, the first one raises it to 8 and the other two
  // do nothing. Null skips the comparison and always moves on.
  method('QueueNext', ({ connection }, revision) => {
    const { room } = rooms.visit(connection);
    // Everybody's player reports the same end; only the first may move on.
    if (revision === null || revision === tvOf(room).video.revision) playNext(room);
  });
}
