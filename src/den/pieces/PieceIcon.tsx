import { memo } from 'react';
import { kindOf } from '@/core/den/itemCatalog';
import { drawFront, drawPiece } from './drawPiece';
import styles from './PieceIcon.module.css';

interface PieceIconProps {
  type: string;
  color?: string | null;
  /** In CSS pixels. */
  size?: number;
}

/** A piece of furniture on a card or in a list. Needs `PieceLight` on the page. */
export const PieceIcon = memo(function PieceIcon({ type, color, size = 56 }: PieceIconProps) {
  const { w = 1, d = 1 } = kindOf(type) ?? {};
  const front = drawFront(type, { color });
  const side = front ? 112 : Math.max(w, d) * 110 + 8;
  return (
    <svg
      className={styles.icon}
      width={size}
      height={size}
      viewBox={`${-side / 2} ${-side / 2} ${side} ${side}`}
      aria-hidden="true"
      dangerouslySetInnerHTML={{ __html: front || drawPiece(type, { color }) }}
    />
  );
});
