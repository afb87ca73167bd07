import { useAuthStore } from '@/core/auth/authStore';
import { type AppNotification, notify } from '@/core/notifications/notify';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { createBurst } from '@/core/state/burst';
import { createKeyedTimers } from '@/core/state/keyedTimers';
import { keepSame, withEntry } from '@/core/state/records';
import { wait } from '@/core/state/wait';
import type { MessageRecord } from '@/core/wire/messages';
import { isNewsTo } from './callLines';
import { createMessageHistory } from './messageHistory';
import {
  changeMessage,
  newestId,
  positionOf,
  receiveMessages,
  removeMessage,
  trimInactiveLists,
} from './messageLists';
import { createReadMarks, mayPass, withoutRead } from './readMarks';

const TYPING_SHOWN_MS = 4000;
const MARK_AGAIN_AFTER_MS = 2000;

/** What a store holds of its places, each by the place's id. A place is a channel or a direct conversation. */
export interface PlaceState<M> {
  /** Loaded messages, oldest first. */
  messages: Record<string, M[]>;
  /** True when the oldest message is loaded. */
  complete: Record<string, boolean>;
  /** Only of places whose pins were loaded. */
  pinned: Record<string, M[]>;
  unread: Record<string, number>;
  /** The count that opening the place has cleared: what is new in it begins there. */
  unreadAtOpening: Record<string, number>;
}

/** What a message of somebody else asks of the person's attention. */
export interface Attention {
  counts?: boolean;
  notification?: AppNotification;
  /** Of its own, for a message that is on screen. */
  sound?: () => void;
}

/** In what channels and direct conversations differ. */
export interface MessagePlaces<M> {
  placeOf: (message: M) => string;
  read: () => PlaceState<M>;
  write: (state: PlaceState<M>) => void;
  setTyping: (placeId: string, userId: string, isTyping: boolean) => void;
  /** The place whose list is never cut. */
  keptId: () => string | null;
  /** The person looks at the place. */
  isSeen: (placeId: string) => boolean;
  /** The person wants it to stay unread although they look at it. */
  isKeptUnread?: (placeId: string) => boolean;
  attentionFor: (message: M) => Attention;
  isLive: () => boolean;
  fetchPage: (placeId: string, before?: number) => Promise<M[]>;
  fetchPins: (placeId: string) => Promise<M[]>;
  postRead: (placeId: string, messageId: number) => Promise<unknown>;
  /** Also a place of which nothing is loaded can be marked read, as from a menu. */
  readsUnloaded?: boolean;
}

export type MessageCore<M extends MessageRecord> = ReturnType<typeof createMessageCore<M>>;

/**
 * Everything that happens to messages, for channels and direct conversations alike: they arrive, change and go, are
 * pinned, counted and read. Events may be repeated, and whatever shows a message follows it at once.
 */
export function createMessageCore<M extends MessageRecord>(places: MessagePlaces<M>) {
  const { read, placeOf } = places;

  function update(change: Partial<PlaceState<M>>): void {
    const old = read();
    const keys = Object.keys(change) as (keyof PlaceState<M>)[];
    if (keys.some((key) => change[key] !== old[key])) places.write({ ...old, ...change });
  }

  const history = createMessageHistory<M>({
    fetchPage: places.fetchPage,
    isLive: places.isLive,
    ids: () => Object.keys(read().messages),
    read: (id) => ({ list: read().messages[id] ?? [], complete: read().complete[id] ?? false }),
    write: (id, { list, complete }) => {
      const known = newestId(read().messages[id] ?? list);
      update({
        messages: withEntry(read().messages, id, list),
        complete: withEntry(read().complete, id, complete),
      });
      // After a lost line, the count of what was missed may have come, and been taken for read, before it.
      const hasMore = read().unread[id] || newestId(list) > known;
      if (!places.readsUnloaded && hasMore && isReadAtOnce(id)) look(id);
    },
  });
  const reads = createReadMarks(places.postRead);
  /** By place, the message from which the server has yet to count. */
  const beingMarkedUnread = new Map<string, number>();
  /**
   * Whoever opens a place on a slow or lost line has nothing to read there yet but what arrives just then, and may go
   * elsewhere before the rest comes.
   */
  const isReadable = (id: string) => places.readsUnloaded || history.isLoaded(id);
  const isReadAtOnce = (id: string) => isReadable(id) && places.isSeen(id) && !places.isKeptUnread?.(id);

  function markRead(id: string): void {
    beingMarkedUnread.delete(id);
    const newest = newestId(read().messages[id] ?? []);
    reads.mark(id, newest || places.readsUnloaded ? newest : undefined);
  }

  /** The newest message of each place that has been counted: a repeated event is nothing new. */
  const lastCounted = new Map<string, number>();
  function isFirstWordOf(placeId: string, messageId: number): boolean {
    if (messageId <= (lastCounted.get(placeId) ?? 0)) return false;
    lastCounted.set(placeId, messageId);
    return true;
  }

  const typingTimer = createKeyedTimers(TYPING_SHOWN_MS);

  const arrivals = createBurst<M>((arrived) => {
    const userId = useAuthStore.getState().user?.id;
    const unread = { ...read().unread };
    const seen = new Set<string>();
    const calls: Attention[] = [];
    for (const message of arrived) {
      const placeId = placeOf(message);
      history.changedLive(message.id);
      if (!userId || message.authorId === userId) continue;
      if (isReadAtOnce(placeId)) seen.add(placeId);
      if (!isFirstWordOf(placeId, message.id) || !isNewsTo(userId, message)) continue;
      const attention = places.attentionFor(message);
      if (attention.counts) unread[placeId] = (unread[placeId] ?? 0) + 1;
      calls.push(attention);
    }

    const { messages, complete } = read();
    const next = receiveMessages({ lists: messages, complete }, arrived, placeOf, places.keptId());
    update({
      messages: next.lists,
      complete: next.complete,
      ...(calls.some(({ counts }) => counts) && { unread }),
    });
    for (const message of arrived) {
      if (message.authorId !== userId) places.setTyping(placeOf(message), message.authorId, false);
    }
    for (const { notification } of calls) if (notification) notify(notification);
    calls.find(({ sound }) => sound)?.sound?.();
    seen.forEach(markRead);
  });

  /** Pins are copies in an order of their own. */
  function edit(placeId: string, list: (messages: M[]) => M[], pins: (messages: M[]) => M[]): void {
    const { messages, pinned } = read();
    const [loaded, loadedPins] = [messages[placeId], pinned[placeId]];
    update({
      ...(loaded && { messages: withEntry(messages, placeId, list(loaded)) }),
      ...(loadedPins && { pinned: withEntry(pinned, placeId, pins(loadedPins)) }),
    });
  }

  function changed(placeId: string, messageId: number, change: Partial<M>): void {
    arrivals.flush();
    history.changedLive(messageId);
    edit(
      placeId,
      (list) => changeMessage(list, messageId, change),
      (pins) =>
        pins.some(({ id }) => id === messageId)
          ? pins.map((pin) => (pin.id === messageId ? { ...pin, ...change } : pin))
          : pins,
    );
  }

  /** By place, the load begun last: a late answer to one before would bring back what was unpinned since. */
  const pinLoads = new Map<string, Promise<M[] | undefined>>();

  async function loadPins(placeId: string): Promise<void> {
    const load = places.fetchPins(placeId).catch(() => undefined);
    pinLoads.set(placeId, load);
    const pins = await load;
    if (pins && pinLoads.get(placeId) === load) update({ pinned: withEntry(read().pinned, placeId, pins) });
  }

  /** What was left unread until the person looked. */
  function seeUnread(placeId: string, count: number): void {
    const { unread, unreadAtOpening } = read();
    update({
      unread: withEntry(unread, placeId, 0),
      unreadAtOpening: withEntry(unreadAtOpening, placeId, count),
    });
  }

  /** The person looks at a place that has been open already. */
  function look(placeId: string): void {
    if (!isReadable(placeId)) return;
    const count = read().unread[placeId];
    if (count) seeUnread(placeId, count);
    markRead(placeId);
  }

  return {
    history,
    markRead,
    loadPins,

    // What the hub tells

    arrived: arrivals.add,
    changed,
    deleted(placeId: string, messageId: number): void {
      arrivals.flush();
      history.changedLive(messageId, 'deleted');
      edit(
        placeId,
        (list) => removeMessage(list, messageId),
        (pins) =>
          pins.some(({ id }) => id === messageId) ? pins.filter(({ id }) => id !== messageId) : pins,
      );
    },
    pinChanged(placeId: string, messageId: number, isPinned: boolean): void {
      changed(placeId, messageId, { isPinned } as Partial<M>);
      if (read().pinned[placeId]) void loadPins(placeId);
    },
    typed(placeId: string, userId: string): void {
      places.setTyping(placeId, userId, true);
      typingTimer(`${placeId} ${userId}`, () => places.setTyping(placeId, userId, false));
    },
    reacted(placeId: string, notification: AppNotification): void {
      const isWanted = useAuthStore.getState().user && useSettingsStore.getState().reactionNotifications;
      if (isWanted && !places.isSeen(placeId)) notify(notification);
    },
    /** News that does not come as a message. */
    countOne(placeId: string): void {
      const { unread } = read();
      update({ unread: withEntry(unread, placeId, (unread[placeId] ?? 0) + 1) });
    },
    isFirstWordOf,
    /** The server's count, after what it has told before. */
    unreadChanged(placeId: string, count: number): void {
      arrivals.flush();
      if (isReadAtOnce(placeId) || beingMarkedUnread.has(placeId)) return;
      const { unread } = read();
      const known = unread[placeId] ?? 0;
      // The server will count less still once it hears what was read here.
      const now = reads.isUnderway(placeId) ? Math.min(known, count) : count;
      if (now !== known) update({ unread: withEntry(unread, placeId, now) });
    },

    // What the person does

    /** Opens a place, or closes the open one: other lists are cut to their newest messages. */
    show(placeId: string | null): void {
      const { messages, complete, unread } = read();
      const trimmed = trimInactiveLists(messages, complete, placeId);
      if (trimmed) update({ messages: trimmed.lists, complete: trimmed.complete });
      if (placeId) seeUnread(placeId, unread[placeId] ?? 0);
    },
    look,
    /** Makes a message and all after it unread, and tells the server by `post`. */
    async markUnread(placeId: string, messageId: number, post: () => Promise<unknown>): Promise<void> {
      const { messages, unread } = read();
      const list = messages[placeId] ?? [];
      const userId = useAuthStore.getState().user?.id;
      const count = list.slice(positionOf(list, messageId)).filter((one) => isNewsTo(userId, one)).length;
      update({ unread: withEntry(unread, placeId, count) });
      // A read that is still on its way would undo this one.
      beingMarkedUnread.set(placeId, messageId);
      const isWanted = () => beingMarkedUnread.get(placeId) === messageId;
      await reads.forget(placeId);
      // On a lost line, whoever wants to answer later would no longer be reminded once it is back.
      while (isWanted() && (await post().then(() => false, mayPass))) await wait(MARK_AGAIN_AFTER_MS);
      if (isWanted()) beingMarkedUnread.delete(placeId);
    },
    /** Takes over the server's counts, which were asked for at the given time (ms). */
    setUnread(counts: Record<string, number>, askedAt: number): void {
      const unread = withoutRead(counts, (id) => reads.isNewerThan(id, askedAt));
      for (const id of beingMarkedUnread.keys())
        unread[id] = Math.max(unread[id] ?? 0, read().unread[id] ?? 0);
      let { unreadAtOpening } = read();
      for (const [id, count] of Object.entries(unread)) {
        if (!count || !isReadAtOnce(id)) continue;
        unreadAtOpening = withEntry(unreadAtOpening, id, count);
        delete unread[id];
        markRead(id);
      }
      update({ unread: keepSame(read().unread, unread), unreadAtOpening });
    },
  };
}
