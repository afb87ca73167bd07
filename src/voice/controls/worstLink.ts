import type { VoicePeer } from '../session/talkState';

/**
 * The connection that the signal bars of a voice channel stand for. Bots and people still being dialled have no link
 * to judge, and would hide a weak one.
 */
export function worstLink(peers: Readonly<Record<string, VoicePeer>>): string | undefined {
  const barsOf = (peerId: string) => peers[peerId]?.bars ?? 4;
  const linked = Object.keys(peers).filter((peerId) => peers[peerId]?.link);
  return linked.reduce<string | undefined>(
    (worst, peerId) => (worst === undefined || barsOf(peerId) < barsOf(worst) ? peerId : worst),
    undefined,
  );
}
