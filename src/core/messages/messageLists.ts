/**
 * The rules of loaded message lists, for channels and direct conversations alike.
 * A list is always in ascending order of ids, so places are found by halving and nothing is sorted twice.
 */
import { keepSame } from '@/core/state/records';

export interface Identified {
  id: number;
}

const INACTIVE_LIST_SIZE = 50;
const STREAMING_LIST_MAX = 200;
const STREAMING_LIST_SIZE = 150;

export const newestId = (list: Identified[]): number => list.at(-1)?.id ?? 0;

/** The index of the first message with this id or a higher one. */
export function positionOf(list: Identified[], id: number): number {
  let low = 0;
  let high = list.length;
  // Nearly everything that is looked up is at the end.
  if (id > newestId(list)) return high;
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((list[middle] as Identified).id < id) low = middle + 1;
    else high = middle;
  }
  return low;
}

export function findMessage<M extends Identified>(list: M[], id: number): M | undefined {
  const found = list[positionOf(list, id)];
  return found?.id === id ? found : undefined;
}

/** The page replaces whatever the list holds between the page's lowest and highest id. */
export function mergeMessagePage<M extends Identified>(list: M[] | undefined, page: M[]): M[] {
  const old = list ?? [];
  const sorted = inOrder(page);
  const first = sorted[0];
  if (!first) return old;

  const from = positionOf(old, first.id);
  const to = positionOf(old, newestId(sorted) + 1);
  const fresh = sorted.map((message) => keepSame(findMessage(old, message.id) ?? message, message));
  const isSame = to - from === fresh.length && fresh.every((message, i) => message === old[from + i]);
  return isSame ? old : [...old.slice(0, from), ...fresh, ...old.slice(to)];
}

function inOrder<M extends Identified>(page: M[]): M[] {
  const isSorted = page.every((message, i) => i === 0 || (page[i - 1] as M).id < message.id);
  return isSorted ? page : [...page].sort((a, b) => a.id - b.id);
}

/** All lists of one kind, with whether each holds its oldest message. */
interface MessageLists<M> {
  lists: Record<string, M[]>;
  complete: Record<string, boolean>;
}

/** Cuts every list but one to its newest messages; null when there was nothing to cut. */
export function trimInactiveLists<M>(
  lists: Record<string, M[]>,
  complete: Record<string, boolean>,
  keptId: string | null,
): MessageLists<M> | null {
  const long = Object.entries(lists).filter(
    ([id, list]) => id !== keptId && list.length > INACTIVE_LIST_SIZE,
  );
  if (long.length === 0) return null;
  return {
    lists: {
      ...lists,
      ...Object.fromEntries(long.map(([id, list]) => [id, list.slice(-INACTIVE_LIST_SIZE)])),
    },
    complete: { ...complete, ...Object.fromEntries(long.map(([id]) => [id, false])) },
  };
}

/** Keeps a list that nobody looks at from growing while messages stream in. */
export function capMessageList<M>(list: M[], isOpen: boolean): { list: M[]; trimmed: boolean } {
  const trimmed = !isOpen && list.length > STREAMING_LIST_MAX;
  return { list: trimmed ? list.slice(-STREAMING_LIST_SIZE) : list, trimmed };
}

/** What is loaded of one history. */
export interface LoadedHistory<M> {
  list: M[];
  /** Whether the oldest message of all is loaded. */
  complete: boolean;
}

/**
 * Adds messages as they arrive. One that a page already brought is replaced, not repeated,
 * and only a new one counts as a reply to another.
 */
export function addLiveMessages<M extends Identified & { replyToId: number | null; replyCount: number }>(
  loaded: LoadedHistory<M>,
  arrived: M[],
  isOpen: boolean,
): LoadedHistory<M> {
  const list = [...loaded.list];
  for (const message of arrived) {
    const at = positionOf(list, message.id);
    if (list[at]?.id === message.id) {
      list[at] = message;
      continue;
    }
    // Older than all that is loaded: alone at the top it would hide the gap below it from paging.
    if (at === 0 && list.length > 0 && !loaded.complete) continue;
    if (at === list.length) list.push(message);
    else list.splice(at, 0, message);

    const root = message.replyToId === null ? undefined : findMessage(list, message.replyToId);
    if (root) list[positionOf(list, root.id)] = { ...root, replyCount: (root.replyCount ?? 0) + 1 };
  }
  const capped = capMessageList(list, isOpen);
  return { list: capped.list, complete: loaded.complete && !capped.trimmed };
}

/** Adds arrived messages to their lists, each found by its id. */
export function receiveMessages<M extends Identified & { replyToId: number | null; replyCount: number }>(
  old: MessageLists<M>,
  arrived: M[],
  listIdOf: (message: M) => string,
  openId: string | null,
): MessageLists<M> {
  const lists = { ...old.lists };
  const complete = { ...old.complete };
  for (const id of new Set(arrived.map(listIdOf))) {
    const loaded = addLiveMessages(
      { list: lists[id] ?? [], complete: complete[id] ?? false },
      arrived.filter((message) => listIdOf(message) === id),
      id === openId,
    );
    lists[id] = loaded.list;
    complete[id] = loaded.complete;
  }
  return { lists, complete };
}

export function changeMessage<M extends Identified>(list: M[], id: number, change: Partial<M>): M[] {
  const old = findMessage(list, id);
  if (!old) return list;
  return list.with(positionOf(list, id), { ...old, ...change });
}

export function removeMessage<M extends Identified>(list: M[], id: number): M[] {
  return findMessage(list, id) ? list.toSpliced(positionOf(list, id), 1) : list;
}
