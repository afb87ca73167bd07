/*
 * Puts offers and answers through the same Opus tuning before they are set or returned. The
 * signaling state decides which is made: an answer only while a remote offer waits.
 */
import { tuneOpusSdp } from './tuneOpusSdp';

/** Answers an offer that waits, else makes one. */
export async function createLocalDescription(pc: RTCPeerConnection): Promise<void> {
  if (pc.signalingState !== 'have-remote-offer') {
    await pc.setLocalDescription(await createOffer(pc));
    return;
  }
  await pc.setLocalDescription(tuned(await pc.createAnswer()));
}

export async function createOffer(pc: RTCPeerConnection): Promise<RTCSessionDescriptionInit> {
  return tuned(await pc.createOffer());
}

const tuned = ({ type, sdp }: RTCSessionDescriptionInit): RTCSessionDescriptionInit => ({
  type,
  sdp: tuneOpusSdp(sdp ?? ''),
});
