import type { SignalPayload } from '@/core/wire/voice';
import type { LinkState } from './linkHealth';

/** The local media slots, in the order in which connections carry them. */
export const TRACK_KINDS = ['mic', 'camera', 'screen', 'screenAudio'] as const;
export type TrackKind = (typeof TRACK_KINDS)[number];

/** What the owner of a mesh supplies. Peers are known by their hub connection ids. */
export interface MeshOptions {
  /** Stands before the mesh's console warnings. */
  tag: string;
  /** My hub connection id; empty while there is none. */
  myId: () => string;
  /** Relays a payload to one peer; nobody waits for it. */
  send: (peerId: string, payload: SignalPayload) => void;
  onTrack: (peerId: string, track: MediaStreamTrack, stream: MediaStream, receiver: RTCRtpReceiver) => void;
  /** The link's state or its signal bars (0 to 4) changed. */
  onLink: (peerId: string, state: LinkState, bars: number) => void;
  /** Every repair was tried. `reconnect` starts over; otherwise the peer stays as it is, failed. */
  onGiveUp: (peerId: string) => void;
  /** Sets the encoding of what a sender carries. */
  tune?: (kind: TrackKind, sender: RTCRtpSender, peerCount: number) => void;
  /** Peers that get no stall test and no repairs. */
  passive?: (peerId: string) => boolean;
  /** A new connection took the place of the old one, whose remote streams are dead. */
  onRebuilt?: (peerId: string) => void;
  now?: () => number;
  /** Creates and sets the local description. */
  describe?: (pc: RTCPeerConnection) => Promise<void>;
  createPc?: (configuration: RTCConfiguration) => RTCPeerConnection;
}
