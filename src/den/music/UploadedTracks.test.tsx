/*
 * Checks that the list of uploaded tracks never acts on the wrong track, although the server knows
 * tracks only by their index. The cases cover double clicks, lost answers, lists changed
 * elsewhere, and a “Play all” that is cut short or refused. Each passes its own small `action`,
 * whose `run` stands in for the player's, and watches the calls to the API and the hub.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { getHubConnection } from '@/core/hub/hub';
import '@/core/ui/secondPress';
import { useMusicStore } from '@/voice/musicStore';
import { useDenVisitStore } from '../denVisitStore';
import { UploadedTracks } from './UploadedTracks';

afterEach(cleanup);

test('a double click removes one of two tracks of the same name', async () => {
  // The first answer matches the two rows on screen, so the check before removal passes; later
  // ones show the list with one gone.
  vi.spyOn(api, 'denTracks')
    .mockResolvedValueOnce([{ title: 'Ferry' }, { title: 'Ferry' }])
    .mockResolvedValue([{ title: 'Ferry' }]);
  const remove = vi.spyOn(api, 'deleteDenTrack').mockResolvedValue(undefined);
  // The removal resolves to undefined, which `!` turns into the true that `run` gives for success.
  const action = { busy: false, run: async (task: () => unknown) => !(await task()) };
  const list = (...titles: string[]) => (
    <UploadedTracks
      ownerId="ada"
      tracks={titles.map((title) => ({ title }))}
      owner
      reload={vi.fn()}
      action={action}
    />
  );
  // `detail` is the browser's click count, so 2 marks the second half of a double click.
  const click = (detail: number) =>
    fireEvent.click(screen.getAllByRole('button', { name: 'Remove Ferry' })[0] as Element, { detail });
  const { rerender } = render(list('Ferry', 'Ferry'));
  click(1);
  // The remaining “Ferry” now matches the server's list in length and title. Comparing the lists
  // could not stop a second removal, so the click itself has to be ignored.
  rerender(list('Ferry'));
  click(2);
  await act(async () => undefined);
  expect(remove).toHaveBeenCalledOnce();
});

test('a removal whose answer is lost ends with the list as it is by then, before the next one can be removed', async () => {
  vi.spyOn(api, 'deleteDenTrack').mockRejectedValue(new TypeError('Failed to fetch'));
  // The first answer lets the removal begin. The second is for the look at the list after the
  // connection broke, when the track is in fact gone.
  const list = vi
    .spyOn(api, 'denTracks')
    .mockResolvedValueOnce([{ title: 'Tide' }])
    .mockResolvedValue([]);
  const reload = vi.fn();
  let removing: Promise<unknown> = Promise.resolve();
  const action = {
    busy: false,
    // The task's promise is kept aside so that the test can wait for its rejection, which `run`
    // does not pass on.
    run: async (task: () => unknown) => {
      removing = Promise.resolve(task());
      return true;
    },
  };
  render(<UploadedTracks ownerId="ada" tracks={[{ title: 'Tide' }]} owner reload={reload} action={action} />);
  fireEvent.click(screen.getByRole('button', { name: 'Remove Tide' }));
  await expect(removing).rejects.toThrow();
  // Vitest numbers calls across all mocks, so this compares the second fetch with the first
  // reload. Without a reload the fallback 0 makes the check fail.
  expect(list.mock.invocationCallOrder[1]).toBeLessThan(reload.mock.invocationCallOrder[0] ?? 0);
});

test.each([
  [
    'when somebody goes on to another Den',
    () => useDenVisitStore.setState({ open: { id: 'ben', name: 'Ben' } }),
  ],
  ['when somebody stops the music', () => useMusicStore.getState().control('ada', 'stop')],
])('tracks that are still to be queued %s are not', async (_, leave) => {
  useDenVisitStore.setState({ open: { id: 'ada', name: 'Ada' } });
  const invoke = vi.spyOn(getHubConnection(), 'invoke').mockReset();
  // `leave` runs while the first track is being queued, so the loop meets the change before it
  // gets to the second.
  invoke.mockImplementation(async (...[method]) => {
    if (method === 'DenMusicPlayTrack') leave();
    return undefined as never;
  });
  const done = vi.fn();
  const action = {
    busy: false,
    // `done` is called whether the task worked or threw, which gives the test one end to wait for.
    run: async (task: () => unknown) => !done(await Promise.resolve(task()).catch(() => undefined)),
  };
  const tracks = [{ title: 'Tide' }, { title: 'Ferry' }];
  render(<UploadedTracks ownerId="ada" tracks={tracks} owner={false} reload={vi.fn()} action={action} />);
  fireEvent.click(screen.getByRole('button', { name: /Play all/ }));
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  // Counted by method, so other calls to the hub do not matter.
  expect(invoke.mock.calls.filter(([method]) => method === 'DenMusicPlayTrack')).toHaveLength(1);
});

test.each(['Remove', 'Play'])('"%s" never takes a track for one that was removed elsewhere', async (name) => {
  const remove = vi.spyOn(api, 'deleteDenTrack').mockReset();
  const invoke = vi.spyOn(getHubConnection(), 'invoke').mockReset();
  // “Tide” is gone here, so index 1 is “Ferry” on screen but “Harbour” on the server.
  vi.spyOn(api, 'denTracks').mockResolvedValue([{ title: 'Ferry' }, { title: 'Harbour' }]);
  const reload = vi.fn();
  const done = vi.fn();
  const action = {
    busy: false,
    run: async (task: () => unknown) => !done(await Promise.resolve(task()).catch(() => 0)),
  };
  const tracks = ['Tide', 'Ferry', 'Harbour'].map((title) => ({ title }));
  render(<UploadedTracks ownerId="ada" tracks={tracks} owner reload={reload} action={action} />);
  fireEvent.click(screen.getByRole('button', { name: `${name} Ferry` }));
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  expect(reload).toHaveBeenCalled();
  expect(remove).not.toHaveBeenCalled();
  expect(invoke).not.toHaveBeenCalled();
});

test('"Play all" after a refusal queues the rest, and no track twice', async () => {
  // “Play all” goes on only while the open Den is that of the owner.
  useDenVisitStore.setState({ open: { id: 'ada', name: 'Ada' } });
  const queued: unknown[] = [];
  let isRefused = true;
  vi.spyOn(getHubConnection(), 'invoke').mockImplementation(async (_, ...[index]) => {
    // Thrown before the index is noted, so `queued` holds accepted tracks only.
    if (index === 1 && isRefused) throw new Error('That was quick.');
    queued.push(index);
    return undefined as never;
  });
  const action = {
    busy: false,
    run: async (task: () => unknown) => !(await Promise.resolve(task()).catch(() => undefined)),
  };
  const tracks = [{ title: 'Tide' }, { title: 'Ferry' }];
  render(<UploadedTracks ownerId="ada" tracks={tracks} owner={false} reload={vi.fn()} action={action} />);
  const playAll = () => act(async () => fireEvent.click(screen.getByRole('button', { name: /Play all/ })));
  await playAll();
  isRefused = false;
  await playAll();
  // The first press queued 0 and was refused at 1; the second went on from 1 instead of starting
  // over.
  expect(queued).toEqual([0, 1]);
  // A complete pass sets the position back to 0, so pressing again queues both tracks once more.
  await playAll();
  expect(queued).toEqual([0, 1, 0, 1]);
});
