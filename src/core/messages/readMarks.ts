import { ApiError } from '@/core/api/apiError';
import { wait } from '@/core/state/wait';

/** While messages stream into an open list, the server hears how far it is read at most this often. */
const POST_SPACING_MS = 500;
const MAX_RETRY_DELAY_MS = 10_000;

/** Another try may succeed: the server was not reached, or was in trouble. */
export const mayPass = (error: unknown) =>
  !(error instanceof ApiError) || error.status === 0 || error.status === 429 || error.status >= 500;

interface Mark {
  /** When it was last read here; endless while the server is being told. */
  at: number;
  posting: boolean;
  sent: Promise<unknown>;
  /** Read further while a post was under way. */
  next?: number;
}

/** Tells the server how far each list is read, and remembers it for judging older unread counts. */
export function createReadMarks(tell: (id: string, messageId: number) => Promise<unknown>) {
  const marks = new Map<string, Mark>();

  async function postAll(id: string, mark: Mark): Promise<void> {
    mark.posting = true;
    let delay = POST_SPACING_MS;
    while (mark.next !== undefined && marks.get(id) === mark) {
      const messageId = mark.next;
      mark.next = undefined;
      mark.at = Number.POSITIVE_INFINITY;
      const sending = tell(id, messageId).then(
        () => false,
        // Id 0 stands for the newest message, which may be another one by the next try.
        (error: unknown) => messageId !== 0 && mayPass(error),
      );
      mark.sent = sending;
      const isMissing = await sending;
      if (isMissing) mark.next ??= messageId;
      delay = isMissing ? Math.min(delay * 2, MAX_RETRY_DELAY_MS) : POST_SPACING_MS;
      mark.at = Date.now();
      await wait(delay);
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
