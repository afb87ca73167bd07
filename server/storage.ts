/**
 * Keeps the world on disk as one JSON file. It is written beside the old one and renamed over it,
 * so a kill at any moment leaves a whole file that is at most a second old.
 */
import {
  closeSync,
  existsSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  writeFileSync,
} from 'node:fs';
import { open } from 'node:fs/promises';
import { join } from 'node:path';
import { createWorld, type Snapshot, type World } from './state';

const WRITE_DELAY_MS = 500;

export interface Storage {
  readonly world: World;
  /** True when the folder was empty and the world needs its first people. */
  readonly fresh: boolean;
  /** Something may have changed: write it soon. */
  touch(): void;
  /** Writes at once; for the end of the process. */
  flush(): void;
}

export function openStorage(folder: string): Storage {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const file = join(folder, 'state.json');
  const draft = `${file}.new`;
  const fresh = !existsSync(file);
  let written = fresh ? '' : readFileSync(file, 'utf8');
  const world = createWorld(fresh ? undefined : parse(written, file));
  let timer: NodeJS.Timeout | undefined;
  let writing = false;
  let closed = false;

  async function write(): Promise<void> {
    timer = undefined;
    const next = JSON.stringify(world.toSnapshot());
    if (next === written) return;
    writing = true;
    try {
      const handle = await open(draft, 'w', 0o600);
      try {
        await handle.writeFile(next);
        await handle.sync();
      } finally {
        await handle.close();
      }
      // A flush at the end of the process has written something newer meanwhile.
      if (closed) return;
      renameSync(draft, file);
      written = next;
    } catch (error) {
      console.error('Could not save the state; trying again.', error);
      if (!closed) timer = setTimeout(write, WRITE_DELAY_MS);
    } finally {
      writing = false;
    }
  }

  function touch(): void {
    if (timer || closed) return;
    timer = setTimeout(() => {
      timer = undefined;
      if (writing) touch();
      else void write();
    }, WRITE_DELAY_MS);
  }

  function flush(): void {
    closed = true;
    clearTimeout(timer);
    const next = JSON.stringify(world.toSnapshot());
    if (next === written) return;
    // Its own draft: an unfinished write may still hold the other one.
    const last = `${file}.last`;
    const handle = openSync(last, 'w', 0o600);
    writeFileSync(handle, next);
    fsyncSync(handle);
    closeSync(handle);
    renameSync(last, file);
    written = next;
  }

  return { world, fresh, touch, flush };
}

function parse(content: string, file: string): Snapshot {
  try {
    const saved = JSON.parse(content) as Snapshot;
    if (saved.version !== 1) throw new Error(`unknown version ${saved.version}`);
    return saved;
  } catch (error) {
    throw new Error(`${file} can't be read; move it away to start afresh.`, { cause: error });
  }
}
