import { tuneOpusSdp } from './tuneOpusSdp';

/** Answers an offer that waits, else makes one. */
export async function createLocalDescription(pc: RTCPeerConnection): Promise<void> {
  const { type, sdp } = await (pc.signalingState === 'have-remote-offer'
    ? pc.createAnswer()
    : pc.createOffer());
  await pc.setLocalDescription({ type, sdp: tuneOpusSdp(sdp ?? '') });
}
