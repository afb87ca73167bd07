/*
 * Checks how long `createPeers` keeps somebody who is missing from the server's list or has
 * dropped out. Fake timers move the grace periods and the clock together, while mesh and media are
 * stubs.
 */
import { expect, it, vi } from 'vitest';
import { create } from 'zustand';
import type { LinkState } from '../mesh/linkHealth';
import type { PeerMesh } from '../mesh/peerMesh';
import { createPeers } from './peers';
import type { RemoteMedia } from './remoteMedia';
import type { TalkState } from './talkState';

/**
 * The mesh reports the hang-up by the clock, counted from here; without a time it never comes.
 */
function openPeers(hangsUpAfterMs = Number.POSITIVE_INFINITY, stayedAway = vi.fn()) {
  const openedAt = Date.now();
  const hasHungUp = () => Date.now() - openedAt >= hangsUpAfterMs;
  const store = create(() => ({ peers: {}, videoStreams: {}, screenStreams: {} }) as unknown as TalkState);
  const mesh = { has: () => true, hasHungUp, remove: vi.fn() } as unknown as PeerMesh;
  const media = { remove: vi.fn() } as unknown as RemoteMedia;
  const peers = createPeers(store, mesh, media, { sizeChanged: vi.fn(), isOnline: () => true, stayedAway });
  peers.joined({ connectionId: 'ben-1', userId: 'ben', resumes: null });
  return peers;
}

// One grace lasts 18 seconds, and up to five follow each other while the link works. So 70 seconds
// falls within the fourth, and 100 is past the end at 90. A hang-up after 17 seconds is noticed at
// 18, when the first runs out.
it.each<[string, LinkState, number, boolean, hangsUpAfterMs?: number]>([
  ['goes on hearing whoever is a minute behind', 'connected', 70_000, true],
  ['lets go of whoever left meanwhile', 'reconnecting', 20_000, false],
  ['lets go in the end also of who stays connected but never returns', 'connected', 100_000, false],
  ['does not wait for whoever hung up meanwhile', 'connected', 0, false, 0],
  ['lets go of whoever hangs up later', 'connected', 20_000, false, 17_000],
])('the first to find a restarted server %s', (_, link, afterMs, isKept, hangsUpAfterMs) => {
  vi.useFakeTimers();
  const peers = openPeers(hangsUpAfterMs);
  peers.update('ben-1', { link });

  peers.listed([]);
  vi.advanceTimersByTime(afterMs);
  expect(peers.has('ben-1')).toBe(isKept);
  vi.useRealTimers();
});

it('whoever drops out and then hangs up leaves only once', () => {
  vi.useFakeTimers();
  const stayedAway = vi.fn();
  const peers = openPeers(undefined, stayedAway);
  peers.hold('ben-1');
  // Removing also cancels the grace timer, which would otherwise run out at 18 seconds and report
  // the person again.
  peers.remove('ben-1');
  vi.advanceTimersByTime(20_000);
  expect(stayedAway).not.toHaveBeenCalled();
  vi.useRealTimers();
});
