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
const MESSAGES_PER_PART = 200;

interface Storage {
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
  let written: Buffer = fresh ? Buffer.alloc(0) : readFileSync(file);
  const world = createWorld(fresh ? undefined : parse(written.toString(), file));
  let timer: NodeJS.Timeout | undefined;
  let writing = false;
  /** A write came due while the one before it was still under way. */
  let overdue = false;
  let closed = false;

  async function write(): Promise<void> {
    timer = undefined;
    if (writing) {
      overdue = true;
      return;
    }
    const next = encode(world.toSnapshot());
    if (next.equals(written)) return;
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
      touch();
    } finally {
      writing = false;
    }
    if (overdue && !closed) {
      overdue = false;
      void write();
    }
  }

  function touch(): void {
    if (!closed) timer ??= setTimeout(write, WRITE_DELAY_MS);
  }

  function flush(): void {
    closed = true;
    clearTimeout(timer);
    const next = encode(world.toSnapshot());
    if (next.equals(written)) return;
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

/**
 * The world as JSON. Turning one long string into bytes would hold up everybody's messages for a moment;
 * many short ones take a fraction of the time.
 */
function encode({ messages, ...tables }: Snapshot): Buffer {
  const parts = [`${JSON.stringify(tables).slice(0, -1)},"messages":[`];
  for (let at = 0; at < messages.length; at += MESSAGES_PER_PART) {
    const part = JSON.stringify(messages.slice(at, at + MESSAGES_PER_PART)).slice(1, -1);
    parts.push(at > 0 ? `,${part}` : part);
  }
  return Buffer.concat([...parts, ']}'].map((part) => Buffer.from(part)));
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
