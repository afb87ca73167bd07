import type { LinkState } from '../mesh/linkHealth';
import type { TalkState } from '../session/talkState';

const TROUBLE: Partial<Record<LinkState, string>> = {
  connecting: 'Connecting',
  reconnecting: 'Reconnecting',
  failed: 'Connection lost',
  poor: 'Weak connection',
};

/** How a voice channel or call is doing, in two words. */
export const talkStateLabel = (
  link: LinkState,
  { cameraOn, screenOn }: Pick<TalkState, 'cameraOn' | 'screenOn'>,
): string =>
  TROUBLE[link] ?? (cameraOn ? 'Video Connected' : screenOn ? 'Screen Sharing' : 'Voice Connected');
