import type { SignalPayload } from '@/core/wire/voice';
import { answersOffer } from './answerMark';
import { connectionOf, type MeshPeer, openOffer } from './meshPeer';

interface SignalContext {
  /** Sends the local description, unless the peer has been replaced meanwhile. */
  answer: (peer: MeshPeer) => Promise<void>;
  warn: (text: string, error: unknown) => void;
}

/** Takes in a session description or a candidate of one peer. */
export async function receiveSignal(
  peer: MeshPeer,
  payload: Exclude<SignalPayload, { reset: true }>,
  { answer, warn }: SignalContext,
): Promise<void> {
  const { pc } = peer;
  if (pc.signalingState === 'closed') return;
  try {
    if ('candidate' in payload) {
      if (!pc.remoteDescription) {
        if (!peer.ignoreOffer) peer.pending.push(payload.candidate);
        return;
      }
      await pc.addIceCandidate(payload.candidate).catch((error) => {
        if (!peer.ignoreOffer) warn('ICE candidate rejected', error);
      });
      return;
    }
    const { description } = payload;
    const remote = connectionOf(description);
    if (remote && remote === peer.endedRemote) return;
    peer.remote = remote;
    const isOffer = description.type === 'offer';
    const offer = openOffer(peer);
    const isExpected = offer && answersOffer(description.sdp ?? '', offer);
    // Answers an offer that a rebuild or a rollback has taken back.
    if (!isOffer && !isExpected) return;
    const collides = isOffer && (peer.makingOffer || offer || pc.signalingState !== 'stable');
    peer.ignoreOffer = !!collides && !peer.polite;
    if (peer.ignoreOffer) return;
    const { heldOffer } = peer;
    peer.heldOffer = undefined;
    if (heldOffer && !isOffer) await pc.setLocalDescription(heldOffer);
    await pc.setRemoteDescription(description);
    // One that was being made meanwhile is outdated too.
    if (isOffer) peer.heldOffer = undefined;
    for (const candidate of peer.pending.splice(0)) {
      await pc.addIceCandidate(candidate).catch((error) => warn('queued ICE candidate rejected', error));
    }
    if (isOffer) await answer(peer);
  } catch (error) {
    warn('signaling error', error);
  }
}
