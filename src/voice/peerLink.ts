import type { VoicePeer } from './session/talkState';

type Linked = Pick<VoicePeer, 'link'>;

/** Sound passes between this device and the peer. */
export const isLinked = ({ link }: Linked): boolean => link === 'connected' || link === 'poor';

/** The link is in trouble, and what is shown of the peer stands still. */
export const isLinkLost = (peer: Linked | undefined): boolean =>
  peer?.link === 'reconnecting' || peer?.link === 'failed';

/** The server's last word on who speaks outlives both the server and the link; only what can be heard counts. */
export const isHeardSpeaking = (peer: VoicePeer): boolean => peer.speaking && isLinked(peer);
