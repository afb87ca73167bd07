import { getHubConnection, HubLinkState, onHubReconnected } from '@/core/hub/hub';
import type { ChatHubEvents, ChatHubMethods, HubEventName, HubMethodName } from '@/core/wire/hub';

type Handlers = { [E in HubEventName]?: ChatHubEvents[E] };

/** Attaches the handlers. Returns their remover. */
export function listenToHub(handlers: Handlers): () => void {
  const hub = getHubConnection();
  const entries = Object.entries(handlers) as [HubEventName, ChatHubEvents[HubEventName]][];
  for (const [event, handler] of entries) hub.on(event, handler);
  return () => {
    for (const [event, handler] of entries) hub.off(event, handler);
  };
}

/** Tells the server something; whether it was heard changes nothing here. */
export async function tellHub<M extends HubMethodName>(
  method: M,
  ...args: Parameters<ChatHubMethods[M]>
): Promise<void> {
  await getHubConnection()
    .invoke(method, ...args)
    .catch(() => undefined);
}

const underway = new Set<string>();

/** Not while the same is on its way: who presses again on a slow line would skip two songs, or play a sound twice. */
export async function tellHubOnce<M extends HubMethodName>(
  method: M,
  ...args: Parameters<ChatHubMethods[M]>
): Promise<void> {
  const call = JSON.stringify([method, args]);
  if (underway.has(call)) return;
  underway.add(call);
  await tellHub(method, ...args);
  underway.delete(call);
}

/** Tells it again once the line is back, if it was down: somebody rings or waits until the server hears of it. */
export async function tellHubSurely<M extends HubMethodName>(
  method: M,
  ...args: Parameters<ChatHubMethods[M]>
): Promise<void> {
  const hub = getHubConnection();
  try {
    await hub.invoke(method, ...args);
  } catch {
    if (hub.state === HubLinkState.Connected) return;
    const stopWaiting = onHubReconnected(() => {
      stopWaiting();
      void tellHub(method, ...args);
    });
  }
}
