import type { CSSProperties, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './SpeakingAvatar.module.css';
import { useVoiceMarks } from './voiceMarks';

interface SpeakingAvatarProps {
  uid: string;
  /** The colour behind the letters of someone without a picture. */
  accent?: string | null;
  /** Its style mark. */
  base?: string;
  children: ReactNode;
}

/** An avatar with a ring around it while its person speaks or plays a clip. */
export function SpeakingAvatar({ uid, accent, base = 'vm-avatar', children }: SpeakingAvatarProps) {
  return (
    <span
      ref={useVoiceMarks(uid)}
      className={cx('av', styles.avatar, base)}
      style={{ '--c': accent || undefined } as CSSProperties}
    >
      {children}
    </span>
  );
}
