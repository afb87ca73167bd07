import type { ChatHubConnection } from './hub';

/** What a feature does to stay true while connections come and go. Every part is optional. */
export interface LiveFeature {
  /** Attaches the feature's hub handlers: once per page, before the first event can arrive. */
  attach?(hub: ChatHubConnection): void;
  /** The connection is now believed to be up, or to be down. May say the same again. */
  connectionChanged?(isUp: boolean): void;
  /**
   * After every connect: tells the server again what it forgets with a connection. Whatever happens between a load
   * and a join would be missed, so all features have joined before any of them catches up.
   */
  rejoin?(): unknown;
  /**
   * Loads what the page may have missed: after every connect, and when the person returns after a while. The first
   * connect is no exception, because whatever changed between a first load and that connect was never told.
   */
  catchUp?(): unknown;
  /** The person or the network is back, and connections of the feature's own may have died meanwhile. */
  wake?(): void;
}

const features = new Set<LiveFeature>();
let welcomeLate: ((feature: LiveFeature) => void) | undefined;

/**
 * Lets a feature follow the chat hub. Called once, beside the feature's store, which needs no other start; one that is
 * loaded late is brought up to the present, unless it is so already. Returns the way to leave out what comes later.
 */
export function addLiveFeature(feature: LiveFeature, { isUpToDate = false } = {}): () => void {
  features.add(feature);
  if (!isUpToDate) welcomeLate?.(feature);
  return () => features.delete(feature);
}

/** For the owner of the connection: all features, and from then on each new one. */
export function followFeatures(onLate: (feature: LiveFeature) => void): Iterable<LiveFeature> {
  welcomeLate = onLate;
  return features;
}
