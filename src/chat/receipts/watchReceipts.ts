/*
 * Exchanges read receipts for one chat with the server in both directions: it reports which
 * messages of others are in view, and fetches who has read those in `ownIds`. Nothing happens
 * until `follow` has handed over a list, since `record` and `load` return early without ids. From
 * then on scrolling, resizing, a regained focus and two timers start them. An id moves from
 * `unseenIds` to `recorded` after the server has taken its batch, so a failed one is tried again.
 * `stop` has to be called at the end to release timers and listeners.
 */
import { api } from '@/core/api/api';
import { HubLinkState } from '@/core/hub/hub';
import { getForceDesktopNotifications } from '@/core/notifications/coverFlags';
import { isWindowFocused, onWindowFocusChange } from '@/core/notifications/windowFocus';
import { isPageCovered } from '@/core/ui/hooks/useCoversPage';
import type { ReadReceipt } from '@/core/wire/messages';
import { addedAtEnd } from '../messages/list/addedAtEnd';
import { isInView } from './isInView';

const BATCH_SIZE = 100;
const RECORD_EVERY_MS = 1000;
/** In a lively channel, every frame would bring a request of its own. */
const REST_AFTER_RECORDING_MS = 250;
const LOAD_EVERY_MS = 5000;

export type ReceiptScope = 'channel' | 'direct' | 'room';

/** The open 3D room, whose messages live on a connection of its own. */
export interface ReceiptSession {
  connection: {
    readonly state: HubLinkState;
    invoke(method: 'GetRoomReceipts', messageIds: number[]): Promise<ReadReceipt[]>;
    invoke(method: 'MarkRoomMessagesSeen', messageIds: number[]): Promise<unknown>;
  };
}

export interface ListedMessage {
  id: number;
  authorId: string;
}

interface Watched {
  scope: ReceiptScope;
  scopeId: string;
  currentUserId: string;
  list: () => HTMLElement | null;
  session: () => ReceiptSession | null | undefined;
  /** Records although a full-size call or a 3D room covers the chat. */
  seenEvenIfCovered: boolean;
  /**
   * Called after every complete load, also when the answer is the same as before.
   */
  onReceipts: (receipts: ReadReceipt[]) => void;
}

/**
 * 250 ids go out as 100, 100 and 50; no ids give no batch at all.
 */
export function* inBatches(ids: readonly number[]): Generator<number[]> {
  for (let start = 0; start < ids.length; start += BATCH_SIZE) yield ids.slice(start, start + BATCH_SIZE);
}

/** Records which of other people's messages have been on screen, and loads who has seen one's own. */
export function watchReceipts(watched: Watched) {
  const { scope, scopeId, currentUserId, onReceipts } = watched;
  const attribute = scope === 'room' ? 'data-room-message' : 'data-mid';
  let alive = true;
  let listed: readonly ListedMessage[] = [];
  let ownIds: number[] = [];
  let unseenIds = new Set<number>();
  // Outlives a change of the list: `follow` may build `unseenIds` anew, and this keeps ids that
  // were already told from being told again.
  const recorded = new Set<number>();

  const room = () => {
    const connection = watched.session()?.connection;
    return connection?.state === HubLinkState.Connected ? connection : undefined;
  };
  // Both give nothing while the room is not connected.
  const askReceipts = (ids: number[]) =>
    scope === 'room' ? room()?.invoke('GetRoomReceipts', ids) : api.getReceipts(scope, scopeId, ids);
  const tellSeen = (ids: number[]) =>
    scope === 'room' ? room()?.invoke('MarkRoomMessagesSeen', ids) : api.recordReceipts(scope, scopeId, ids);

  let loading = false;
  let loadAgain = false;
  // Hands out the receipts of all batches together or none, so a connection lost halfway can't
  // make readers vanish from the screen.
  async function load(): Promise<void> {
    if (!alive || loading || ownIds.length === 0) return;
    loading = true;
    loadAgain = false;
    try {
      const receipts: ReadReceipt[] = [];
      for (const ids of inBatches(ownIds)) {
        // `alive` is asked before each batch, because `stop` may be called while an earlier one is
        // awaited.
        const answer = alive && askReceipts(ids);
        if (!answer) return;
        receipts.push(...(await answer));
      }
      if (alive) onReceipts(receipts);
    } catch (error) {
      console.warn('Unable to load message read receipts', error);
    } finally {
      loading = false;
      // `loading` has to be false by now, or this call would return at once.
      if (loadAgain) void load();
    }
  }

  let recording = false;
  let recordedAt = Number.NEGATIVE_INFINITY;
  async function record(): Promise<void> {
    if (!alive || recording || unseenIds.size === 0 || !isWindowFocused() || isPageCovered()) return;
    // `seenEvenIfCovered` lifts this condition alone, not `isPageCovered` above.
    if (getForceDesktopNotifications() && !watched.seenEvenIfCovered) return;
    const seen = idsInView();
    if (seen.length === 0) return;
    recording = true;
    try {
      for (const ids of inBatches(seen)) {
        const told = alive && tellSeen(ids);
        if (!told) return;
        await told;
        // If the second of three batches fails, the first stays recorded and the rest wait for the
        // next tick. `follow` may have replaced `unseenIds` during the wait, so the ids leave
        // whichever set is current.
        for (const id of ids) {
          recorded.add(id);
          unseenIds.delete(id);
        }
      }
    } catch (error) {
      console.warn('Unable to record message read receipts', error);
    } finally {
      recording = false;
      recordedAt = performance.now();
    }
  }

  /** Goes through the rows that are drawn: a long history has many more messages than those. */
  function idsInView(): number[] {
    const list = watched.list();
    const box = list?.getBoundingClientRect();
    if (!list || !box?.width || !box.height) return [];
    return [...list.querySelectorAll(`[${attribute}]`)].flatMap((row) => {
      // A mark that is no number, like `scheduled 5`, becomes NaN and is not in the set.
      const id = Number(row.getAttribute(attribute));
      return unseenIds.has(id) && isInView(row, box) ? [id] : [];
    });
  }

  let frame = 0;
  function scheduleRecord(): void {
    // Many scroll events before the next frame lead to one recording.
    cancelAnimationFrame(frame);
    // What is skipped here is caught by the clock.
    if (performance.now() - recordedAt < REST_AFTER_RECORDING_MS) return;
    frame = requestAnimationFrame(() => void record());
  }

  // Kept for `stop`, which must take the listener off the same element, while `idsInView` asks for
  // the list afresh.
  const list = watched.list();
  list?.addEventListener('scroll', scheduleRecord, { passive: true });
  window.addEventListener('resize', scheduleRecord);
  const stopFocus = onWindowFocusChange((focused) => {
    if (!focused) return;
    scheduleRecord();
    void load();
  });
  const loadIfShown = () => {
    if (!document.hidden) void load();
  };
  const timers = [setInterval(record, RECORD_EVERY_MS), setInterval(loadIfShown, LOAD_EVERY_MS)];

  return {
    /** Takes over the list as it is shown now. */
    follow(messages: readonly ListedMessage[], askedId?: number | null): void {
      if (messages === listed || haveSameAuthors(messages, listed)) return;
      const added = addedAtEnd(listed, messages);
      const fresh = added ?? messages;
      listed = messages;
      const isOwn = ({ authorId }: ListedMessage) => authorId === currentUserId;
      // Without `askedId` all own messages count; null gives an empty list, so nothing is loaded;
      // 42 gives [42].
      const own =
        askedId === undefined
          ? [...(added ? ownIds : []), ...fresh.filter(isOwn).map(({ id }) => id)]
          : [askedId ?? []].flat();
      const hasNewOwn = own.length !== ownIds.length || own.some((id, index) => id !== ownIds[index]);
      ownIds = own;
      if (!added) unseenIds = new Set();
      for (const message of fresh)
        if (!isOwn(message) && !recorded.has(message.id)) unseenIds.add(message.id);
      scheduleRecord();
      // What others write changes nothing about who has seen one's own messages.
      if (!hasNewOwn) return;
      // A running load still works through the old ids. It is told to start over when done, and
      // the call below then does nothing.
      loadAgain = loading;
      void load();
    },
    stop(): void {
      alive = false;
      cancelAnimationFrame(frame);
      for (const timer of timers) clearInterval(timer);
      stopFocus();
      list?.removeEventListener('scroll', scheduleRecord);
      window.removeEventListener('resize', scheduleRecord);
    },
  };
}

/**
 * Compares by position and ignores all other fields, so a list in which just the text of a message
 * changed counts as the same.
 */
function haveSameAuthors(one: readonly ListedMessage[], other: readonly ListedMessage[]): boolean {
  return (
    one.length === other.length &&
    one.every(({ id, authorId }, index) => id === other[index]?.id && authorId === other[index]?.authorId)
  );
}
