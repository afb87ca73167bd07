import type { PeerMesh } from '../mesh/peerMesh';
import type { TalkRules } from './talkRules';

/** What the person's own camera and screen need of the talk that they are sent to. */
export interface LocalTalk extends Pick<TalkRules, 'store' | 'notice'> {
  mesh: PeerMesh;
  /** True from the moment of leaving: whatever a device or picker still delivers is to be stopped. */
  isOver(): boolean;
  /** Tells the others which of the streams is the camera and which the screen. */
  announceVideo(): void;
}
