import { ApiError } from '@/core/api/apiError';
import { answerOf } from './assuredDelivery';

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
  // The hub says nothing of requests: they may get through while it still waits to connect again.
  const wasOnline = navigator.onLine;
  try {
    return await add();
  } catch (reason) {
    if (!wasOnline || !known || reason instanceof ApiError) throw reason;
    const isNew = ({ id }: One) => !known.some((one) => one.id === id);
    const added = (await answerOf(load))?.find((one) => isNew(one) && isThis(one));
    if (!added) throw reason;
    return added;
  }
}
