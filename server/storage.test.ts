// @vitest-environment node
import type * as lmdb from 'lmdb';
import { expect, test, vi } from 'vitest';
import { openStorage } from './storage';
import { temporaryFolder } from './testServer';

/** Makes the next transactions fail as on a full disk. */
const full = vi.hoisted(() => ({ times: 0 }));
vi.mock('lmdb', async (load) => {
  const real = await load<typeof lmdb>();
  return {
    ...real,
    open(options: lmdb.RootDatabaseOptionsWithPath) {
      const database = real.open(options);
      const batch = database.batch.bind(database);
      // A refused batch never calls `run`, so nothing reaches the database. With `times` at 1 the
      // first call fails and leaves 0; the second finds 0 and goes through.
      database.batch = (run) => (full.times-- > 0 ? Promise.reject(new Error('Commit failed')) : batch(run));
      return database;
    },
  };
});

test('nobody hears of what a full disk did not take, and all of it is stored once there is room', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const folder = temporaryFolder();
  const { world, afterSave, close } = await openStorage(folder);
  full.times = 1;
  const told = vi.fn();
  world.denFame.add({ id: 'ada', likedBy: [], visits: 1 });
  afterSave(told);
  await vi.waitFor(() => expect(log).toHaveBeenCalled());
  // The failure is logged before the pause, while `save` still holds back the callbacks it took.
  expect(told).not.toHaveBeenCalled();
  // The retry comes after a pause of 1000 ms, as long as `waitFor` waits by default, so it needs
  // more time.
  await vi.waitFor(() => expect(told).toHaveBeenCalled(), 5000);

  // A record that can't be written down leaves the others alone.
  const circle: unknown[] = [];
  // A list that contains itself can't be turned into JSON, so storing this record throws inside
  // the transaction.
  circle.push(circle);
  world.denFame.add({ id: 'broken', likedBy: circle as string[], visits: 1 });
  world.denFame.add({ id: 'ben', likedBy: [], visits: 1 });
  await close();
  const again = await openStorage(folder);
  expect([...again.world.denFame.keys()]).toEqual(['ada', 'ben']);
  await again.close();
});
