import { wait } from '@/core/state/wait';

/** While messages stream into an open list, the server hears how far it is read at most this often. */
const POST_SPACING_MS = 500;

interface Mark {
  /** When it was last read here; endless while the server is being told. */
  at: number;
  posting: boolean;
  sent: Promise<unknown>;
  /** Read further while a post was under way. */
  next?: number;
}

/** Tells the server how far each list is read, and remembers it for judging older unread counts. */
export function createReadMarks(post: (id: string, messageId: number) => Promise<unknown>) {
  const marks = new Map<string, Mark>();

  async function postAll(id: string, mark: Mark): Promise<void> {
    mark.posting = true;
    while (mark.next !== undefined && marks.get(id) === mark) {
      const messageId = mark.next;
      mark.next = undefined;
      mark.at = Number.POSITIVE_INFINITY;
      mark.sent = post(id, messageId).catch(() => undefined);
      await mark.sent;
      mark.at = Date.now();
      await wait(POST_SPACING_MS);
    }
    mark.posting = false;
  }

  return {
    /** Without a message id nothing is sent. */
    mark(id: string, messageId?: number): void {
      const mark = marks.get(id) ?? { at: 0, posting: false, sent: Promise.resolve() };
      marks.set(id, mark);
      mark.at = Math.max(mark.at, Date.now());
      if (messageId === undefined) return;
      mark.next = messageId;
      if (!mark.posting) void postAll(id, mark);
    },
    /** Whether counts that were asked for at that time may miss a read made here. */
    isNewerThan(id: string, time: number): boolean {
      const mark = marks.get(id);
      return !!mark && (mark.next !== undefined || mark.at >= time);
    },
    /** Whether the server has yet to hear of a read made here. */
    isUnderway(id: string): boolean {
      const mark = marks.get(id);
      return !!mark && (mark.next !== undefined || mark.at === Number.POSITIVE_INFINITY);
    },
    /** Resolves once nothing that the server could still hear of is under way. */
    async forget(id: string): Promise<void> {
      const mark = marks.get(id);
      marks.delete(id);
      await mark?.sent;
    },
  };
}

/** Counts without those that a read made here has overtaken. */
export function withoutRead(
  counts: Record<string, number>,
  isRead: (id: string) => boolean,
): Record<string, number> {
  return Object.fromEntries(Object.entries(counts).filter(([id]) => !isRead(id)));
}
