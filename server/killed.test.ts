// @vitest-environment node
import { execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { request as openRequest } from 'node:http';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, onTestFinished, test, vi } from 'vitest';
import { defaultDen } from '@/core/den/presets';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { DenLayout } from '@/core/wire/den';
import { type GameTable, LOUNGE_HUB_PATH, type RoomAvatar } from '@/core/wire/lounge';
import type { OwnGame } from '@/core/wire/rooms';
import type { Channel } from '@/core/wire/servers';
import { client, firstChannel, next, PASSWORD, type Person, temporaryFolder } from './testServer';

const START = ['--import', 'tsx', 'server/main.ts'];
/**
 * Port 0 lets the system choose a free port. A restart passes the former port instead, so that
 * addresses handed out before still work.
 */
const settings = (dataFolder: string, port = '0') => ({
  ...process.env,
  PORT: port,
  VELMORA_DATA: dataFolder,
  VELMORA_DEMO_PASSWORD: PASSWORD,
});

/** A server in a process of its own, which can be killed without a warning. */
async function startProcess(dataFolder: string, port?: string) {
  // Output is piped because the address is read from it below; errors go straight to the output of
  // the test run.
  const running = spawn(process.execPath, START, {
    env: settings(dataFolder, port),
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const kill = async () => {
    // Listening starts before the signal is sent, so the exit cannot slip by unheard.
    const ended = once(running, 'exit');
    running.kill('SIGKILL');
    await ended;
  };
  onTestFinished(async () => {
    // A process the test has killed itself has a signalCode. Killing it again would wait for an
    // exit event that has already passed.
    if (running.signalCode === null) await kill();
  });
  // Output arrives in chunks, so it is gathered and the address is sought in all of it.
  let said = '';
  running.stdout.on('data', (text) => {
    said += text;
  });
  // While the address is missing the callback throws, which makes vi.waitFor try again, for up to
  // a minute.
  const base = await vi.waitFor(() => {
    const [address] = /http:\S+/.exec(said) ?? [];
    if (!address) throw new Error('The server has not started');
    return address;
  }, 60_000);
  return { base, kill };
}

/** In the room of a channel, on one of its seats. */
async function player(person: Person, channelId: string) {
  // Voice comes first, as the room's Join refuses people who are not in its voice channel.
  const voice = await person.openHub();
  await voice.invoke('JoinVoice', channelId);
  const hub = await person.openHub(undefined, LOUNGE_HUB_PATH);
  const avatars = await hub.invoke<RoomAvatar[]>('Join', channelId);
  // This is the seat the server itself gives on entry. After a restart it shows whether the old
  // chair was remembered.
  const seat = avatars.find(({ userId }) => userId === person.user.id)?.seat;
  return { hub, seat };
}

/** Sends the first half of a file, and waits until it has arrived. */
async function beginUpload(base: string, { accessToken }: Person, folder: string) {
  const half = `--x\r\nContent-Disposition: form-data; name="file"; filename="a.txt"\r\n\r\n${'a'.repeat(200_000)}`;
  // Content-Length promises twice what is written and the closing boundary is missing, so the
  // server goes on waiting and the upload is still open when the kill comes.
  const upload = openRequest(`${base}/api/uploads`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${accessToken}`,
      'Content-Type': 'multipart/form-data; boundary=x',
      'Content-Length': half.length * 2,
    },
  });
  // Asked for 'error' itself, once() resolves with it, so the broken connection becomes something
  // to await and not an uncaught exception.
  const failed = once(upload, 'error');
  upload.write(half);
  await vi.waitFor(() => expect(readdirSync(folder).some((name) => name.endsWith('.part'))).toBe(true));
  // The promise is wrapped in an object because an async function that returned it bare would wait
  // for the failure, which comes only after the kill.
  return { failed };
}

test('a server killed in the midst of things goes on where it was', { timeout: 120_000 }, async () => {
  const dataFolder = temporaryFolder();
  const uploadFolder = join(dataFolder, 'uploads');
  const { base, kill } = await startProcess(dataFolder);
  const { signIn } = client(base);
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { server } = await firstChannel(ada);
  const channels = await ada.call<Channel[]>('GET', `/api/servers/${server.id}/channels`);
  const room = channels.find(({ roomTheme }) => roomTheme === 'GameRoom') as Channel;

  const [white, black] = [await player(ada, room.id), await player(ben, room.id)];
  // Seat 6 sets up the table once it is taken; seat 7 is filled in the next round, which gives the
  // game its second player.
  for (const [{ hub }, seat] of [[white, 6] as const, [black, 7] as const]) {
    const [x, z] = ROOM_LAYOUTS.GameRoom.seats[seat] ?? [0, 0];
    await hub.invoke('MoveAt', x, z, 0, seat, 1);
    if (seat === 6) await hub.invoke('SetupTable', 0, 'chess', 'slow', true);
  }
  // The arguments are the table, the number of moves made so far, the move, the seat to play next
  // and the outcome, here none.
  await white.hub.invoke('TableMove', 0, 0, { from: 12, to: 28 }, 1, null);

  // Listed before the upload begins, so the comparison after the restart fails if a .part file is
  // left behind.
  const files = readdirSync(uploadFolder);
  const upload = await beginUpload(base, ada, uploadFolder);
  const former = await ada.call<DenLayout>('GET', `/api/dens/${ada.user.id}`);
  const latter = { ...defaultDen(), items: [{ type: 'confettiCannon', x: 0, z: 0, rot: 0 }] };
  // Not awaited, so the kill may come before or after the save. Both handlers are attached at
  // once, which turns a lost connection into false and not an unhandled rejection.
  const saved = ada.call('PUT', '/api/dens/me', latter).then(
    () => true,
    () => false,
  );
  await kill();
  await upload.failed;

  // The same port keeps the address that ada and ben were signed in with, so they carry on without
  // signing in again.
  await startProcess(dataFolder, new URL(base).port);
  const den = await ada.call<DenLayout>('GET', `/api/dens/${ada.user.id}`);
  // An answered save must have survived. An unanswered one may have been stored or not, but the
  // Den has to be wholly the old or wholly the new one.
  expect((await saved) ? [latter] : [former, latter]).toContainEqual(den);
  expect(readdirSync(uploadFolder)).toEqual(files);

  let waiting: Promise<OwnGame | null> | undefined;
  // The listener is set while the hub is being opened, so an event sent right upon connecting is
  // not missed.
  await ben.openHub((hub) => {
    waiting = next(hub, 'OwnGameChanged');
  });
  expect(await waiting).toEqual({ roomId: room.id, name: room.name, serverId: server.id });
  const [whiteAgain, blackAgain] = [await player(ada, room.id), await player(ben, room.id)];
  expect([whiteAgain.seat, blackAgain.seat]).toEqual([6, 7]);
  // Move number 1 fits only if the first move outlived the kill; a number that is out of step is
  // refused.
  await blackAgain.hub.invoke('TableMove', 0, 1, { from: 52, to: 36 }, 0, null);
  const [table] = await whiteAgain.hub.invoke<GameTable[]>('GetTables');
  expect(table).toMatchObject({ status: 'playing', ranked: true, nextSeat: 0, moves: [{}, {}] });
});

test('a second server leaves a folder alone that is in use', { timeout: 120_000 }, async () => {
  const dataFolder = temporaryFolder();
  await startProcess(dataFolder);
  // Port 0 rules out a clash of ports, so the shared folder is what ends the second process.
  const second = promisify(execFile)(process.execPath, START, { env: settings(dataFolder), timeout: 60_000 });
  await expect(second).rejects.toMatchObject({ code: 1, stderr: expect.stringContaining('VELMORA_DATA') });
});
