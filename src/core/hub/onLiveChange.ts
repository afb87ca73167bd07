import type { ChatHubEvents } from '@/core/wire/hub';
import { getHubConnection } from './hub';
import { addLiveFeature } from './liveFeatures';

/**
 * For views that come and go: calls back when one of the events comes, and whenever some may have been missed. The
 * caller loads by itself at first. Returns the way to stop.
 */
export function onLiveChange(events: readonly (keyof ChatHubEvents)[], reload: () => void): () => void {
  const hub = getHubConnection();
  for (const event of events) hub.on(event, reload);
  const stopCatchingUp = addLiveFeature({ catchUp: reload }, { isUpToDate: true });
  return () => {
    for (const event of events) hub.off(event, reload);
    stopCatchingUp();
  };
}
