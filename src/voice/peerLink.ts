import { isBot } from './session/isBot';
import type { TalkState, VoicePeer } from './session/talkState';

type Linked = Pick<VoicePeer, 'link'>;

/** Sound passes between this device and the peer. */
export const isLinked = ({ link }: Linked): boolean => link === 'connected' || link === 'poor';

/** The link is in trouble, and what is shown of the peer stands still. */
export const isLinkLost = (peer: Linked | undefined): boolean =>
  peer?.link === 'reconnecting' || peer?.link === 'failed';

/** The server's last word on who speaks outlives both the server and the link; only what can be heard counts. */
export const isHeardSpeaking = (peer: VoicePeer): boolean => peer.speaking && isLinked(peer);

/** The people talk over links of their own, which go on without the server until they break as well. */
export const isCutOff = ({ peers }: Pick<TalkState, 'peers'>): boolean => {
  const others = Object.entries(peers).filter(([connectionId]) => !isBot(connectionId));
  return others.length > 0 && !others.some(([, peer]) => isLinked(peer));
};
