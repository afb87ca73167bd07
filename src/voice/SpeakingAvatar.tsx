import type { CSSProperties, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { useVoiceStore } from './voiceStore';

interface SpeakingAvatarProps {
  uid: string;
  isMe: boolean;
  /** The colour behind the letters of someone without a picture. */
  accent?: string | null;
  /** Its style mark. */
  base?: string;
  children: ReactNode;
}

/** An avatar with a ring around it while its person speaks. */
export function SpeakingAvatar({ uid, isMe, accent, base = 'vm-avatar', children }: SpeakingAvatarProps) {
  const isSpeaking = useVoiceStore(({ speaking, peers }) =>
    isMe ? speaking : Object.values(peers).some((peer) => peer.userId === uid && peer.speaking),
  );
  return (
    <span
      className={cx('av', base, isSpeaking && 'speaking')}
      style={{ '--c': accent || undefined } as CSSProperties}
    >
      {children}
    </span>
  );
}
