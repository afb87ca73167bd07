/**
 * Keeps a data folder to one server at a time. Node.js has no file locks, so the database lends one: the file beside
 * the world has room for a single reader, and a server reads it for as long as it runs. The system ends that together
 * with the process, however it dies, and wherever the database can work at all, this works too.
 */
import { join } from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import { open } from 'lmdb';

/** Enough for a server that is just closing. */
const PATIENCE_MS = 5000;
const RETRY_MS = 100;

/** Gives what releases the folder. Fails with `EBUSY` when another server keeps it. */
export async function lockFolder(folder: string): Promise<() => Promise<void>> {
  const lock = open({ path: join(folder, 'lock.mdb'), maxReaders: 1 });
  const patientUntil = performance.now() + PATIENCE_MS;
  for (;;) {
    try {
      const reading = lock.useReadTransaction();
      return () => {
        reading.done();
        return lock.close();
      };
    } catch (cause) {
      if (performance.now() > patientUntil) {
        await lock.close();
        throw Object.assign(new Error(`${folder} is in use by another server.`, { cause }), {
          code: 'EBUSY',
        });
      }
    }
    await delay(RETRY_MS);
  }
}
