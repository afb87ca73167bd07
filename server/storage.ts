/**
 * Keeps the world in an embedded database. Nobody hears of a change before it is stored: what the server sends
 * waits in `afterSave`, and everything that changed meanwhile is written in one transaction. The cost follows
 * what has changed, not what there is.
 */
import { chmodSync, existsSync, mkdirSync, readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { open } from 'lmdb';
import { createWorld, type World } from './state';
import { keyAt, type Store } from './table';

export type AfterSave = (run: () => void) => void;

interface Storage {
  readonly world: World;
  /** True when the folder was empty and the world needs its first people. */
  readonly fresh: boolean;
  /** Runs something once every change made so far is stored. All of it runs in the order in which it came. */
  afterSave: AfterSave;
  /** Stores what is left. */
  close(): Promise<void>;
}

export function openStorage(folder: string): Storage {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const file = join(folder, 'world.mdb');
  const database = open<object, string>({ path: file, encoding: 'json' });
  chmodSync(file, 0o600);
  const changes = new Map<string, object | undefined>();
  let waiting: (() => void)[] = [];
  let isBusy = false;
  let isClosed = false;

  function wake(): void {
    if (isBusy || isClosed) return;
    isBusy = true;
    // What else comes in with this turn of the event loop shares the transaction.
    setImmediate(save);
  }

  async function save(): Promise<void> {
    const served = waiting;
    waiting = [];
    if (changes.size > 0) {
      // The database puts what one turn of the event loop writes into one transaction.
      const writes = [...changes].map(([key, record]) =>
        record ? database.put(key, record) : database.remove(key),
      );
      changes.clear();
      try {
        await Promise.all(writes);
      } catch (error) {
        // Nobody has been told of what is lost here, and the next start finds all they were told of.
        console.error('The state can’t be saved, so the server stops. Is the disk full?', error);
        process.exit(1);
      }
    }
    for (const run of served) {
      try {
        run();
      } catch (error) {
        console.error('What waited for a save failed', error);
      }
    }
    isBusy = false;
    if (changes.size > 0 || waiting.length > 0) wake();
  }

  const store: Store = {
    *read(table) {
      // "0" is the character after "/".
      for (const { key, value } of database.getRange({ start: `${table}/`, end: `${table}0` })) {
        yield [key, value];
      }
    },
    write(key, record) {
      changes.set(key, record);
      wake();
    },
  };
  const afterSave: AfterSave = (run) => {
    waiting.push(run);
    wake();
  };

  const isEmpty = database.getKeysCount({ limit: 1 }) === 0;
  const oldFile = join(folder, 'state.json');
  const isOld = isEmpty && existsSync(oldFile);
  const world = createWorld(isOld ? takeOver(oldFile, store) : store);
  if (isOld) afterSave(() => renameSync(oldFile, `${oldFile}.old`));

  return {
    world,
    fresh: isEmpty && !isOld,
    afterSave,
    async close() {
      await new Promise<void>(afterSave);
      isClosed = true;
      await database.close();
    },
  };
}

/** Earlier versions kept everything in one JSON file: its tables are read from there and written to the store. */
function takeOver(file: string, store: Store): Store {
  let saved: Record<string, unknown>;
  try {
    saved = JSON.parse(readFileSync(file, 'utf8'));
    if (saved.version !== 1) throw new Error(`unknown version ${saved.version}`);
  } catch (error) {
    throw new Error(`${file} can't be read; move it away to start afresh.`, { cause: error });
  }
  return {
    ...store,
    *read(table) {
      const records = (
        table === 'keys' ? [{ id: 'keys', ...(saved.keys as object) }] : (saved[table] ?? [])
      ) as object[];
      for (const [index, record] of records.entries()) {
        const key = keyAt(table, index + 1);
        store.write(key, record);
        yield [key, record];
      }
    },
  };
}
