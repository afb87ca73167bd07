/*
 * Draws a chip from a text, an icon or both, in the given colour or else the accent colour;
 * without text and icon it draws nothing.
 */
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import styles from './NameBadge.module.css';

interface NameBadgeProps {
  text: string | null;
  /** An emoji, or the address of a picture. */
  icon: string | null;
  color: string | null;
}

export function isBadgePicture(icon: string): boolean {
  // Tested at the start of the string. Whatever does not match, such as an emoji, is shown as
  // text.
  return /^(https?:|\/api\/uploads\/)/.test(icon);
}

/** The chip that a person wears beside the name. */
export function NameBadge({ text, icon, color }: NameBadgeProps) {
  if (!text && !icon) return null;
  return (
    <span
      className={cx('tag badge-name', styles.badge)}
      title={text || undefined}
      style={{ '--c': color || 'var(--accent)' } as CSSProperties}
    >
      {icon && (isBadgePicture(icon) ? <img className={styles.picture} src={mediaUrl(icon)} alt="" /> : icon)}
      {text && <span className={styles.text}>{text}</span>}
    </span>
  );
}
