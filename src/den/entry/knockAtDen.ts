/*
 * Asks for entry over the hub connection, passes on what becomes of that one request, and cancels
 * it when the visitor leaves. News comes as the reply to a call or as a pushed event, and both go
 * through the same function to the listener. Asking and taking back are chained in one promise per
 * connection, so a new knock starts only after the previous cancellation has settled.
 */
import { failureText } from '@/core/api/failureText';
import { type ChatHubConnection, getHubConnection, onHubReconnected, startHub } from '@/core/hub/hub';
import type { DenEntryRequest } from '@/core/wire/dens';

/** The last thing said at any door: the next request waits until the one before is taken back. */
const lastWords = new WeakMap<ChatHubConnection, Promise<void>>();

export const denEntryErrorText = (error: unknown): string =>
  failureText(error, 'Could not contact the room owner.');

interface Listener {
  onChange(request: DenEntryRequest): void;
  onFail(text: string): void;
}

/** Asks to be let in, and follows the answer until the returned function ends the visit. */
export function knockAtDen(ownerId: string, { onChange, onFail }: Listener): () => void {
  const hub = getHubConnection();
  /** The answer can arrive before the request's own id does. */
  const early = new Map<string, DenEntryRequest>();
  let current: DenEntryRequest | undefined;
  let isOver = false;

  // The request is remembered even after the end, because taking it back needs its id.
  function show(request: DenEntryRequest) {
    current = request;
    if (!isOver) onChange(request);
  }
  function hear(request: DenEntryRequest) {
    if (request.ownerId !== ownerId) return;
    // Until the reply names the own request, anything for this owner is kept by id; a later state
    // of the same request replaces the earlier one.
    if (!current) early.set(request.id, request);
    else if (request.id === current.id) show(request);
  }
  async function resume() {
    const asked = current;
    if (!asked) return;
    // undefined stands for a failed call and changes nothing, while null from the server is shown
    // as a cancelled visit.
    const answer = await hub.invoke('ResumeDenEntry', asked.id).catch(() => undefined);
    if (answer !== undefined && current?.id === asked.id) show(answer ?? { ...current, status: 'cancelled' });
  }
  async function ask() {
    try {
      await startHub();
      // Whoever left before their turn came has asked for nothing, so there is nothing to take
      // back either.
      if (isOver) return;
      const request = await hub.invoke('RequestDenEntry', ownerId);
      show(early.get(request.id) ?? request);
    } catch (error) {
      // Failures are caught here, so the promise that the next knock waits for still resolves.
      if (!isOver) onFail(denEntryErrorText(error));
    }
  }

  hub.on('DenEntryChanged', hear);
  const stopFollowing = onHubReconnected(() => void resume());
  const asking = (lastWords.get(hub) ?? Promise.resolve()).then(ask);
  lastWords.set(hub, asking);

  return () => {
    isOver = true;
    hub.off('DenEntryChanged', hear);
    stopFollowing();
    // The id is known only once the reply is there, so a request still on its way is cancelled
    // after it arrives.
    const takingBack = asking.then(async () => {
      if (!current) return;
      try {
        await hub.invoke('CancelDenEntry', current.id);
      } catch (error) {
        console.warn('Could not cancel room request.', error);
      }
    });
    lastWords.set(hub, takingBack);
  };
}
