/*
 * Checks the record player as a whole, with the server list and the hub replaced by spies. The
 * cases follow a song name through tab changes, closing, a late refusal and a failed call, and
 * then check that presses are ignored just after the layout moves. The stores are real and are not
 * reset between cases, so each case sets the state it relies on.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { getHubConnection } from '@/core/hub/hub';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { MusicState } from '@/core/wire/voice';
import { useMusicStore } from '@/voice/musicStore';
import { RecordPlayer } from './RecordPlayer';

afterEach(cleanup);

test('a half-written song name outlasts a look at the uploaded tracks, and at the room', () => {
  vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  const open = () => render(<RecordPlayer ownerId="ada" owner version={0} onClose={() => undefined} />);
  const player = open();
  // Looked up anew each time, since changing tabs or opening the player again makes another input.
  const song = () => screen.getByLabelText<HTMLInputElement>('Song name or link');
  fireEvent.change(song(), { target: { value: 'Night fer' } });
  fireEvent.click(screen.getByText(/Uploaded tracks/));
  fireEvent.click(screen.getByText(/Ask the DJ/));
  expect(song().value).toBe('Night fer');
  player.unmount();
  open();
  expect(song().value).toBe('Night fer');
});

test('a song that the DJ turns down after a while is in its field again', async () => {
  vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  vi.spyOn(getHubConnection(), 'invoke').mockResolvedValue(undefined as never);
  render(<RecordPlayer ownerId="ada" owner version={0} onClose={() => undefined} />);
  const song = screen.getByLabelText<HTMLInputElement>('Song name or link');
  fireEvent.change(song, { target: { value: 'Night ferry' } });
  // The async `act` lets the hub's answer and the state changes after it settle, so the field is
  // already empty on the next line.
  await act(async () => fireEvent.submit(song));
  expect(song.value).toBe('');
  // A complaint counts only if its time is not before the moment of asking, so it is stamped with
  // the present.
  act(() => useMusicStore.setState({ errors: { ada: { message: 'Not found.', at: Date.now() } } }));
  expect(song.value).toBe('Night ferry');
});

test('a song that did not get to the DJ is told of to whoever has closed the record player', async () => {
  vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  let refuse = (_reason: Error) => {};
  // The promise runs its function at once, which puts the real `reject` into `refuse`. The call
  // then stays open until the test ends it, after the player has closed.
  vi.spyOn(getHubConnection(), 'invoke').mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  const player = render(<RecordPlayer ownerId="ada" owner version={0} onClose={() => undefined} />);
  const song = screen.getByLabelText('Song name or link');
  fireEvent.change(song, { target: { value: 'Night ferry' } });
  fireEvent.submit(song);
  player.unmount();
  await act(async () => refuse(new Error('Too many at once.')));
  const [notice] = usePageNotices.getState().notices;
  expect(notice).toMatchObject({ title: '“Night ferry” was not queued', body: 'Too many at once.' });
});

test('as others start and stop the music, a press on what that moves goes nowhere', () => {
  vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  render(<RecordPlayer ownerId="ada" owner version={0} onClose={() => undefined} />);
  // `fireEvent` returns false when a handler cancels the event, so false means that the press was
  // swallowed.
  const isTaken = () => fireEvent.pointerDown(screen.getByText(/Uploaded tracks/));
  const now = vi.spyOn(performance, 'now');
  const current = { title: 'Night ferry' } as MusicState['current'];
  // The clock jumps from 1,000 to 2,000 seconds between the rounds, so the pause after the first
  // change is over before the second begins.
  for (const [at, song] of [[1e6, current] as const, [2e6, null] as const]) {
    now.mockReturnValue(at);
    expect(isTaken()).toBe(true);
    act(() =>
      useMusicStore.setState({ byChannel: { ada: { channelId: 'ada', current: song, queue: [] } as never } }),
    );
    expect(isTaken()).toBe(false);
  }
  now.mockRestore();
});
