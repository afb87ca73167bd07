/**
 * Keeps the world in an embedded database. Nobody hears of a change before it is stored: what the server sends
 * waits in `afterSave`, and everything that changed meanwhile is written in one transaction. The cost follows
 * what has changed, not what there is.
 */
import { chmodSync, existsSync, mkdirSync, readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import { open } from 'lmdb';
import { lockFolder } from './folderLock';
import { safely } from './safely';
import { createWorld, type World } from './state';
import { keyAt, type Store } from './table';

const RETRY_MS = 1000;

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

export async function openStorage(folder: string): Promise<Storage> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  // Each server knows the world by heart: of two, one would overwrite what the other has stored.
  const release = await lockFolder(folder);
  const file = join(folder, 'world.mdb');
  const database = open<object, string>({
    path: file,
    encoding: 'json',
    // Its own way of joining writes leaves a promise behind that nobody can catch when the disk is full.
    eventTurnBatching: false,
  });
  chmodSync(file, 0o600);
  const changes = new Map<string, object | undefined>();
  let waiting: (() => void)[] = [];
  let isBusy = false;
  let isClosing = false;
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
    // Until there is room again, nobody is told of anything: their pages show that they have lost the server.
    while (changes.size > 0 && !(await storeChanges()) && !isClosing) await delay(RETRY_MS);
    served.forEach(safely);
    isBusy = false;
    if (changes.size > 0 || waiting.length > 0) wake();
  }

  /** In one transaction. False when nothing was stored; it is all tried again then. */
  async function storeChanges(): Promise<boolean> {
    const tried = [...changes];
    changes.clear();
    try {
      await database.batch(() => {
        for (const [key, record] of tried) {
          // One that can't be written down must not hold up the others.
          safely(() => void (record ? database.put(key, record) : database.remove(key)));
        }
      });
      return true;
    } catch (error) {
      // The database logs the cause, and also rejects a promise with it, which somebody has to hear.
      (error as { commitError?: Promise<never> }).commitError?.catch(() => undefined);
      console.error('The state can’t be saved, so everybody waits. Is the disk full?');
      for (const [key, record] of tried) if (!changes.has(key)) changes.set(key, record);
      return false;
    }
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
      isClosing = true;
      await new Promise<void>(afterSave);
      isClosed = true;
      await database.close();
      await release();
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
