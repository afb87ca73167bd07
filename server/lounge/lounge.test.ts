// @vitest-environment node
import { afterAll, expect, test, vi } from 'vitest';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import {
  type GameTable,
  LOUNGE_HUB_PATH,
  type LoungeHubEvents,
  type LoungeHubMethods,
  type RoomAvatar,
  type TableMoved,
} from '@/core/wire/lounge';
import type { Channel, RoomTheme } from '@/core/wire/servers';
import { firstChannel, next, type Person, startServer, temporaryFolder } from '../testServer';
import { TableGame } from './tableGame';

/**
 * The tests share this server and these people, except the last, which starts servers of its own.
 * A new channel for each test keeps the rooms apart.
 */
const { signIn } = await startServer(afterAll, { talkTimes: { holdMs: 100 } });
const [ada, ben, dan] = [await signIn('ada'), await signIn('ben'), await signIn('dan')];
const { server } = await firstChannel(ada);

/**
 * The satisfies check ties each name to a real hub event, while "as const" keeps the exact names
 * from which last() takes its payload types.
 */
const EVENTS = [
  'RoomChatHistory',
  'RoomChat',
  'RoomChatDeleted',
  'RoomVideo',
  'RoomQueue',
  'RoomTables',
  'RoomLayout',
  'AvatarChanged',
  'AvatarLeft',
  'TableChanged',
  'TableMoved',
  'LoungeSessionEnded',
  'LoungeSessionReplaced',
] as const satisfies (keyof LoungeHubEvents)[];

const setTheme = (channelId: string, roomTheme: RoomTheme): Promise<Channel> =>
  ada.call('PATCH', `/api/servers/${server.id}/channels/${channelId}`, { roomTheme });

async function openRoom(theme: RoomTheme): Promise<Channel> {
  const channel = await ada.call<Channel>('POST', `/api/servers/${server.id}/channels`, {
    name: theme,
    type: 'Voice',
  });
  // The channel is created as a plain voice channel; its theme comes with a second request,
  // through the same route that later tests use to change it.
  return setTheme(channel.id, theme);
}

/** Somebody in voice whose page has opened the room, and what it heard. */
async function visitor(person: Person, channelId: string) {
  const voice = await person.openHub();
  await voice.invoke('JoinVoice', channelId);
  const heard: [string, unknown][] = [];
  // Handlers are attached while the hub opens, before Join, so what the server sends upon entry,
  // such as RoomChatHistory, is heard too. The order of arrival is kept, because some tests look
  // at the very last event.
  const hub = await person.openHub((opening) => {
    for (const event of EVENTS) opening.on(event, (payload) => heard.push([event, payload]));
  }, LOUNGE_HUB_PATH);
  // Typed by the hub's methods. Tests that send wrong types on purpose go round it with
  // hub.invoke.
  const call = <M extends keyof LoungeHubMethods>(method: M, ...args: Parameters<LoungeHubMethods[M]>) =>
    hub.invoke<ReturnType<LoungeHubMethods[M]>>(method, ...args);
  const avatars = await call('Join', channelId);
  return {
    voice,
    hub,
    call,
    avatars,
    /** The last payload of each kind that came. */
    last: <E extends (typeof EVENTS)[number]>(event: E) =>
      heard.findLast(([name]) => name === event)?.[1] as Parameters<LoungeHubEvents[E]>[0] | undefined,
    heard,
  };
}

type Visitor = Awaited<ReturnType<typeof visitor>>;

function sit(who: Visitor, seat: number) {
  // The move names the chair's own position, since a seat is refused to somebody too far from it.
  const [x, z] = ROOM_LAYOUTS.GameRoom.seats[seat] ?? [0, 0];
  return who.call('MoveAt', x, z, 0, seat, 1);
}

const self = (avatars: RoomAvatar[], person: Person) =>
  avatars.find(({ userId }) => userId === person.user.id) as RoomAvatar;

test('only who is in the voice channel comes in, and people share seats and walls', async () => {
  const { id } = await openRoom('GameRoom');
  // Dan has not joined voice here, so he is refused entry, and without entry he cannot move
  // either.
  const outside = await dan.openHub(undefined, LOUNGE_HUB_PATH);
  await expect(outside.invoke('Join', id)).rejects.toThrow('Join the voice channel first.');
  await expect(outside.invoke('MoveAt', 0, 0, 0, null, 1)).rejects.toThrow('You are not in a room.');

  const one = await visitor(ada, id);
  const two = await visitor(ben, id);
  expect(two.avatars).toHaveLength(2);
  const [x, z] = ROOM_LAYOUTS.GameRoom.seats[6] ?? [0, 0];
  // One unit beside the chair is near enough to sit down. The answer carries back the sentAt of 5
  // that was sent.
  expect(await one.call('MoveAt', x + 1, z, 0, 6, 5)).toMatchObject({ seat: 6, sentAt: 5 });
  await vi.waitFor(() => expect(two.last('AvatarChanged')).toMatchObject({ userId: ada.user.id, seat: 6 }));
  // Taken; too far away; not there at all.
  expect(await two.call('MoveAt', x, z, 0, 6, 1)).toBeNull();
  // Seat 7 is free, unlike seat 6, so here the distance alone is the reason for null.
  expect(await two.call('MoveAt', x - 5, z, 0, 7, 1)).toBeNull();
  expect(await two.call('MoveAt', x, z, 0, 99, 1)).toBeNull();
  // Walking without a seat is not refused for going too far: the position is cut back to the edge
  // of the room, here from 1e9 to bounds.x.
  expect(await two.call('MoveAt', 1e9, z, 0, null, 1)).toMatchObject({ x: ROOM_LAYOUTS.GameRoom.bounds.x });
  await expect(two.hub.invoke('MoveAt', 'x', 0, 0, null, 1)).rejects.toThrow('must be a number');

  // Saved over HTTP and not through the room, yet it reaches the others there as a changed avatar
  // that has kept its seat.
  await ada.call('PUT', '/api/me/character', { skinColor: '#a1b2c3' });
  await vi.waitFor(() =>
    expect(two.last('AvatarChanged')).toMatchObject({ seat: 6, appearance: { skinColor: '#a1b2c3' } }),
  );

  // A lost line finds its chair again.
  await one.hub.stop();
  // Waiting for the departure makes sure the server has let the old connection go before Ada comes
  // back.
  await vi.waitFor(() => expect(two.last('AvatarLeft')).toBe(self(one.avatars, ada).connectionId));
  const back = await visitor(ada, id);
  expect(self(back.avatars, ada).seat).toBe(6);

  // Seats belong to a layout, so a new theme makes everybody stand up: Ada loses seat 6 and both
  // avatars report null.
  await setTheme(id, 'Cinema');
  await vi.waitFor(() => expect(two.last('RoomLayout')?.map(({ seat }) => seat)).toEqual([null, null]));
  // Leaving voice also ends the stay in the room, though the lounge connection itself is still
  // open.
  await two.voice.invoke('LeaveVoice', id);
  await vi.waitFor(() => expect(two.heard.at(-1)?.[0]).toBe('LoungeSessionEnded'));
  // Ada is still connected as "back", so this second entry takes over. Ben has left, which leaves
  // a single avatar.
  const elsewhere = await visitor(ada, id);
  await vi.waitFor(() => expect(back.heard.at(-1)?.[0]).toBe('LoungeSessionReplaced'));
  expect(elsewhere.avatars).toHaveLength(1);
});

test('what is written stays in the room, and only its author takes it back', async () => {
  const { id } = await openRoom('Lounge');
  const [one, two] = [await visitor(ada, id), await visitor(ben, id)];
  // Blanks at both ends are cut off before the text is sent on, so a message of blanks alone
  // counts as missing.
  await one.call('SendChat', ' Hello ');
  await expect(one.call('SendChat', '  ')).rejects.toThrow('Message is missing.');
  await vi.waitFor(() => expect(two.last('RoomChat')).toMatchObject({ content: 'Hello' }));
  const message = two.last('RoomChat')?.id ?? 0;
  await expect(two.call('DeleteRoomChat', message)).rejects.toThrow('not allowed');
  await two.call('MarkRoomMessagesSeen', [message]);
  // Matching an array also compares its length, so there is exactly one receipt, Ben's, and none
  // for the author.
  expect(await one.call('GetRoomReceipts', [message])).toMatchObject([{ userId: ben.user.id }]);
  // Dan enters after the message was written and gets it from the history.
  expect((await visitor(dan, id)).last('RoomChatHistory')).toMatchObject([{ id: message }]);
  await one.call('DeleteRoomChat', message);
  await vi.waitFor(() => expect(two.last('RoomChatDeleted')).toBe(message));
});

test('the television plays what most want next, and one end counts once', async () => {
  const { id } = await openRoom('Cinema');
  const [one, two] = [await visitor(ada, id), await visitor(ben, id)];
  const showing = () => two.last('RoomVideo')?.state;
  // Nothing is playing yet, so the first video starts at once and two remain in the queue.
  await one.call('QueueAddMany', ['aaaaaaaaaaa', 'bbbbbbbbbbb', 'ccccccccccc']);
  await vi.waitFor(() => expect(showing()).toMatchObject({ videoId: 'aaaaaaaaaaa', playing: true }));
  await expect(one.call('QueueAdd', '../evil')).rejects.toThrow('That is no video.');
  await vi.waitFor(() => expect(two.last('RoomQueue')).toHaveLength(2));
  // The queue is now b, c, so index 1 is the c video. Ben may vote for it but not remove it, as
  // Ada put it there.
  const favourite = two.last('RoomQueue')?.[1]?.id ?? '';
  await expect(two.call('QueueRemove', favourite)).rejects.toThrow('not allowed');
  await two.call('QueueVote', favourite);
  const ended = showing()?.revision ?? 0;
  // Both pages report the end of the same revision. The first report moves on to c, which the vote
  // put ahead of b; the second names a revision that has passed and does nothing. If both counted,
  // b would be showing and the queue would be empty.
  await Promise.all([one.call('QueueNext', ended), two.call('QueueNext', ended)]);
  await vi.waitFor(() => expect(showing()?.videoId).toBe('ccccccccccc'));
  expect(two.last('RoomQueue')).toHaveLength(1);
  await two.call('ControlVideo', 'pause', null, 0);
  await two.call('ControlVideo', 'seek', null, 10);
  // At least 10 and not exactly 10, so the check does not hang on a precise position.
  await vi.waitFor(() => expect(showing()?.position).toBeGreaterThanOrEqual(10));
  // Null names no revision, so each call skips whatever is on: the first brings b, the second
  // finds the queue empty and leaves the screen blank.
  await one.call('QueueNext', null);
  await one.call('QueueNext', null);
  await vi.waitFor(() => expect(showing()).toMatchObject({ videoId: null, playing: false }));
});

test('a game is played by its rules, whatever a player claims', async () => {
  const { id } = await openRoom('GameRoom');
  const [white, black] = [await visitor(ada, id), await visitor(ben, id)];
  await expect(white.call('SetupTable', 0, 'chess', 'fast', true)).rejects.toThrow(
    'Sit down at the table first.',
  );
  await sit(white, 6);
  // With one player the table waits; the game starts by itself once seat 7 is taken.
  expect(await white.call('SetupTable', 0, 'chess', 'fast', true)).toMatchObject({ status: 'waiting' });
  await sit(black, 7);
  await vi.waitFor(() => expect(white.last('TableChanged')?.status).toBe('playing'));

  await expect(setTheme(id, 'Lounge')).rejects.toThrow('while a game is being played');
  // Each move claims that seat 1 is next and that white has won by checkmate, whoever moves. The
  // server must work out both for itself, or the first move would end the game.
  const play = (who: typeof white, index: number, from: number, to: number) =>
    who.call('TableMove', 0, index, { from, to }, 1, { kind: 'win', winner: 0, reason: 'checkmate' });
  // The move number 0 is right here, so the turn alone is what gets black refused.
  await expect(play(black, 0, 52, 36)).rejects.toThrow('Illegal move: not your turn');
  // A square in text would be counted with as text.
  await expect(white.hub.invoke('TableMove', 0, 0, { from: '8', to: '88' }, 1, null)).rejects.toThrow(
    'Illegal move: no square "8"',
  );
  // The extra note must not travel on with the move: the strict toEqual below would find it.
  await white.hub.invoke('TableMove', 0, 0, { from: 13, to: 21, note: [[['kept by nobody']]] }, 1, null);
  // One move has been made, so number 0 is out of date and 1 is expected. This keeps a page that
  // missed a move from playing on an old board.
  await expect(play(black, 0, 52, 36)).rejects.toThrow('The game has moved on.');
  await vi.waitFor(() => expect(black.last('TableMoved')).toMatchObject({ outcome: null, nextSeat: 1 }));
  expect(black.last('TableMoved')?.move).toEqual({ from: 13, to: 21 });
  // A claim that seat 1 has run out of time is checked and not believed, so black can still play
  // the next move.
  await white.call('TableTimeout', 0, 1);
  // Squares count from 0 at a1, row by row, so the game runs f2-f3, e7-e5, g2-g4, d8-h4: 59 is 7 ×
  // 8 + 3, and 31 is 3 × 8 + 7. That is the shortest checkmate, and black gives it.
  await play(black, 1, 52, 36);
  await play(white, 2, 14, 30);
  await play(black, 3, 59, 31);
  // Winner 1 although every move claimed winner 0: the outcome comes from the board.
  const end: Partial<TableMoved> = {
    nextSeat: null,
    outcome: { kind: 'win', winner: 1, reason: 'checkmate' },
  };
  await vi.waitFor(() => expect(white.last('TableMoved')).toMatchObject(end));
  const [table] = await white.call('GetTables');
  expect(table).toMatchObject<Partial<GameTable>>({ status: 'finished', result: end.outcome ?? null });

  // The theme may be set again once the game is over. Setting the same one leaves people seated,
  // which SetupTable needs just below.
  expect(await setTheme(id, 'GameRoom')).toMatchObject({ roomTheme: 'GameRoom' });
  // The loser's rematch, given up at once.
  await white.call('SetupTable', 0, 'chess', 'slow', false);
  // Given up before any move, the game counts as abandoned, with seat 0 as the loser, and not as a
  // win for the other side.
  await white.call('TableResign', 0);
  await vi.waitFor(() =>
    expect(black.last('TableChanged')?.result).toMatchObject({ kind: 'abandoned', loser: 0 }),
  );

  // Pages take no older table than they have, so another room's first one must be newer.
  const played = black.last('TableChanged') as GameTable;
  await setTheme(id, 'Campfire');
  await vi.waitFor(() => expect(black.last('RoomTables')?.[0]?.revision).toBeGreaterThan(played.revision));
});

test('nobody wins by removing the opponent', async () => {
  const { id } = await openRoom('GameRoom');
  const [white, black] = [await visitor(ada, id), await visitor(ben, id)];
  await sit(white, 6);
  await sit(black, 7);
  await white.call('SetupTable', 0, 'chess', 'fast', true);
  await vi.waitFor(() => expect(white.last('TableChanged')?.status).toBe('playing'));
  const timeout = `/api/servers/${server.id}/moderation/members/${ben.user.id}/timeout`;
  // The timeout takes Ben out of the room in the middle of a game. It ends as abandoned with no
  // loser, so whoever can moderate gains nothing by it.
  await ada.call('PUT', timeout, { minutes: 1 });
  await vi.waitFor(
    () => expect(white.last('TableChanged')?.result).toMatchObject({ kind: 'abandoned', loser: null }),
    4000,
  );
});

test('a game that an update has changed is over, and its players read why', async () => {
  const dataFolder = temporaryFolder();
  const before = await startServer(undefined, { dataFolder });
  const player = await before.signIn('ada');
  const channels = await player.call<Channel[]>(
    'GET',
    `/api/servers/${(await firstChannel(player)).server.id}/channels`,
  );
  const { id: roomId } = channels.find(({ roomTheme }) => roomTheme === 'GameRoom') as Channel;
  // Built directly, outside any room, to get a record of a running game that can then be altered
  // by hand.
  const kept = new TableGame(0, tableLayoutsForTheme('GameRoom')[0] as RoomTableLayout);
  kept.setUp({ game: 'chess', speed: 'slow', ranked: true }, 6);
  kept.beginWith((seat) => (seat === 6 ? player.user.id : 'ben'));
  // No piece can go from square 0 to 63 as the first move of a chess game, so replaying the record
  // has to fail, as it would after a change of rules.
  const unknown = { index: 0, seat: 0, move: { from: 0, to: 63 }, nextSeat: 1 };
  const table = { ...kept.record, moves: [unknown] };
  // The id joins the room and the index of the table, as table 0 is part of the record as well.
  before.app.world.gameTables.add({ id: `${roomId}:0`, roomId, table });
  // Closing must be finished before the next server opens the same folder, because a folder in use
  // is refused.
  await before.app.server.close();

  const { signIn: signInAgain } = await startServer(undefined, { dataFolder });
  const again = await signInAgain('ada');
  let game: Promise<unknown> | undefined;
  // The listener has to be there before the connection is made, as the event comes upon
  // connecting. Null tells the player that there is no game to go back to.
  await again.openHub((hub) => {
    game = next(hub, 'OwnGameChanged');
  });
  expect(await game).toBeNull();
  const [found] = await (await visitor(again, roomId)).call('GetTables');
  // The table is free again, and its last result carries the reason for the players to read.
  expect(found).toMatchObject({ status: 'idle', result: { reason: 'An update has changed this game' } });
});
