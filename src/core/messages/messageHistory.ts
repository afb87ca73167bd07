import { HISTORY_PAGE_SIZE } from '@/core/wire/messages';
import {
  findMessage,
  type Identified,
  type LoadedHistory,
  mergeMessagePage,
  newestId,
  positionOf,
} from './messageLists';

interface HistorySource<M> {
  /** The newest page, or the one just before a message. */
  fetchPage: (id: string, before?: number) => Promise<M[]>;
  /** The ids of all lists that have been loaded or begun. */
  ids: () => string[];
  read: (id: string) => LoadedHistory<M>;
  write: (id: string, loaded: LoadedHistory<M>) => void;
  /** Whether new messages arrive by themselves at the moment. */
  isLive: () => boolean;
}

/** What events changed while a page was on its way, by message id. */
type LiveChanges = Map<number, 'changed' | 'deleted'>;

export type MessageHistory = ReturnType<typeof createMessageHistory>;

/**
 * Loads histories page by page while live events change them, and sees to it that no list has a hole:
 * paging back starts at a list's oldest message, so whatever is missing above it would never be loaded.
 */
export function createMessageHistory<M extends Identified>(source: HistorySource<M>) {
  /** Lists whose newest page is loaded or on its way; resolves to false when that fails. */
  const opened = new Map<string, Promise<boolean>>();
  /** The last message before live events stopped, until a page has covered what was missed. */
  const lastBeforeGap = new Map<string, number>();
  const underway = new Set<LiveChanges>();
  let clock = 0;
  /** When each list's newest page was asked for, so that a slow answer cannot undo a later one. */
  const newestAskedAt = new Map<string, number>();

  async function ask(id: string, before?: number) {
    const changes: LiveChanges = new Map();
    underway.add(changes);
    try {
      return { page: await source.fetchPage(id, before), changes };
    } finally {
      underway.delete(changes);
    }
  }

  async function loadNewest(id: string): Promise<void> {
    const wasLive = source.isLive();
    const askedAt = ++clock;
    const { page, changes } = await ask(id);
    if (askedAt < (newestAskedAt.get(id) ?? 0)) return;
    newestAskedAt.set(id, askedAt);
    const old = source.read(id);
    const lastKnown = lastBeforeGap.get(id) ?? newestId(old.list);
    const loaded = mergeNewestPage(old, page, lastKnown, changes);
    source.write(id, loaded);
    if (!wasLive) lastBeforeGap.set(id, newestId(loaded.list));
    // Nobody who opens the list, or waits for others, has to wait for this. A lost line brings it again.
    else if (lastBeforeGap.delete(id)) readAgain(id, loaded.list).catch(() => undefined);
  }

  /** What is loaded above the newest page may have been changed or deleted during a gap as well. */
  async function readAgain(id: string, list: M[]): Promise<void> {
    const oldestId = list[0]?.id ?? 0;
    let next = list.at(-HISTORY_PAGE_SIZE);
    while (next && next.id > oldestId) {
      await loadBefore(id, next);
      // Counted from there: somebody who scrolls up meanwhile adds messages above.
      const now = source.read(id).list;
      next = now[positionOf(now, next.id) - HISTORY_PAGE_SIZE];
    }
  }

  /** Loads the page before a message of the list; gives the number of messages added. */
  async function loadBefore(id: string, next: M): Promise<number> {
    const { page, changes } = await ask(id, next.id);
    const { list, complete } = source.read(id);
    const at = positionOf(list, next.id);
    const now = list[at];
    // The list was cut or replaced meanwhile, and the page would no longer join on to it.
    if (now?.id !== next.id) return 0;
    const isWhole = page.length < HISTORY_PAGE_SIZE;
    // Together with the message, the page also tells what was deleted between the two.
    const fresh = asItIsNow([...page, now], list, changes);
    const merged = mergeMessagePage(isWhole ? list.slice(at) : list, fresh);
    // Where the newest page failed, this one joins on to what has arrived live, unless a lost line has left out more.
    if (!newestAskedAt.has(id) && !lastBeforeGap.has(id)) newestAskedAt.set(id, 0);
    source.write(id, { list: merged, complete: isWhole || complete });
    return merged.length - list.length;
  }

  /** Remembers how far the list is without a gap. */
  function noteGap(id: string): void {
    if (!lastBeforeGap.has(id)) lastBeforeGap.set(id, newestId(source.read(id).list));
  }

  /** One that fails is read anew when it is next opened. */
  const refresh = (id: string) => loadNewest(id).catch(() => opened.delete(id));

  return {
    /** Loads the newest page once; gives whether this call did. After a failure the next call tries again. */
    async open(id: string): Promise<boolean> {
      const earlier = opened.get(id);
      if (earlier) {
        await earlier;
        return false;
      }
      const page = loadNewest(id).then(
        () => true,
        () => {
          if (opened.get(id) === page) opened.delete(id);
          return false;
        },
      );
      opened.set(id, page);
      return page;
    },

    /** Whether any page has ever come: until then, a list holds only what has arrived live. */
    isLoaded: (id: string): boolean => newestAskedAt.has(id),

    /** Gives the number of messages added. */
    async loadOlder(id: string): Promise<number> {
      const { list, complete } = source.read(id);
      return complete || !list[0] ? 0 : loadBefore(id, list[0]);
    },

    /** Catches up with one list, if anybody has opened it. */
    async refresh(id: string): Promise<void> {
      if (opened.has(id)) await refresh(id);
    },

    /** Catches up with all lists, the given one first. */
    async refreshAll(firstId: string | null): Promise<void> {
      const ids = source.ids();
      // The first may have failed to load before.
      const ordered = firstId ? [firstId, ...ids.filter((id) => id !== firstId)] : ids;
      for (const id of ordered) await refresh(id);
    },

    /** Live events have stopped for all lists. */
    interrupted(): void {
      for (const id of source.ids()) noteGap(id);
    },

    /** Live events have stopped for one list, which is loaded anew when it is next opened. */
    leftBehind(id: string): void {
      opened.delete(id);
      noteGap(id);
    },

    /** To be called with every message that an event brings, changes or deletes. */
    changedLive(messageId: number, change: 'changed' | 'deleted' = 'changed'): void {
      for (const changes of underway) changes.set(messageId, change);
    },
  };
}

/** The page with what events have changed since it was asked for. */
function asItIsNow<M extends Identified>(page: M[], list: M[], changes: LiveChanges): M[] {
  return page
    .filter(({ id }) => changes.get(id) !== 'deleted')
    .map((message) => (changes.has(message.id) ? (findMessage(list, message.id) ?? message) : message));
}

/**
 * The newest page is the truth from its first message on. Messages before it stay only when the list
 * is known to reach the page without a gap; else paging brings them again.
 */
function mergeNewestPage<M extends Identified>(
  old: LoadedHistory<M>,
  page: M[],
  lastKnownId: number,
  changes: LiveChanges,
): LoadedHistory<M> {
  const ids = page.map(({ id }) => id);
  const first = Math.min(...ids);
  const last = Math.max(...ids);
  if (page.length === 0) return { list: old.list, complete: true };

  const isWhole = page.length < HISTORY_PAGE_SIZE;
  const joinsOn = !isWhole && lastKnownId >= first;
  // Above the page, only what has arrived since it was asked for can still exist.
  const kept = old.list.filter(({ id }) => (joinsOn || id >= first) && (id <= last || changes.has(id)));
  return {
    list: mergeMessagePage(
      kept.length < old.list.length ? kept : old.list,
      asItIsNow(page, old.list, changes),
    ),
    complete: isWhole || (joinsOn && old.complete),
  };
}
