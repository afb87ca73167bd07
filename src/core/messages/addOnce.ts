import { ApiError } from '@/core/api/apiError';
import { answerOf, isConnected } from './assuredDelivery';

interface List<One> {
  /** What stood there before; nothing is looked for where that is unknown. */
  known: readonly One[] | undefined;
  load: () => Promise<readonly One[]>;
  /** Whether it says the same. */
  isThis: (one: One) => boolean;
}

/**
 * Adds something to a list. When the line breaks, the server may have it all the same, and another try would add it
 * twice, for everybody to see: it then settles only when the list tells.
 */
export async function addOnce<One extends { id: string | number }, Answer>(
  add: () => Promise<Answer>,
  { known, load, isThis }: List<One>,
): Promise<Answer | One> {
  const wasConnected = navigator.onLine && isConnected();
  try {
    return await add();
  } catch (reason) {
    if (!known || reason instanceof ApiError) throw reason;
    const isNew = ({ id }: One) => !known.some((one) => one.id === id);
    // Requests may get through while the hub still waits to connect again. When the list does not, the server was away
    // before: a window that waits for it cannot be closed, and would lie over a call for as long.
    const list = await (wasConnected ? answerOf(load) : load().catch(() => null));
    const added = list?.find((one) => isNew(one) && isThis(one));
    if (!added) throw reason;
    return added;
  }
}
