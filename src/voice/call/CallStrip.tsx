/*
 * Frames the small tiles handed in by the parent, with buttons to hide them or to go back to all
 * side by side. Position and pointer handlers come from `useStripDrag`, which gets the ref of the
 * strip's element. Whether it is hidden is known here alone.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './CallStrip.module.css';
import { useStripDrag } from './useStripDrag';

interface CallStripProps {
  tiles: ReactNode;
  /**
   * Only for the label of the button, so it has to match the number of `tiles`.
   */
  count: number;
  isPhone: boolean;
  onShowAll: () => void;
}

/** Everyone but the one shown large. It can be hidden, and drawn out of the way. */
export function CallStrip({ tiles, count, isPhone, onShowAll }: CallStripProps) {
  // Hiding takes the tiles out of the page, while the strip with its button stays so that they can
  // come back.
  const [isHidden, setHidden] = useState(false);
  const strip = useRef<HTMLDivElement>(null);
  const { handlers, className, style } = useStripDrag(strip, isPhone);
  return (
    <div ref={strip} className={cx('cv-strip', styles.strip, className)} style={style} {...handlers}>
      <div className={cx('cv-strip-btns', styles.buttons)}>
        {isPhone && !isHidden && (
          <button type="button" title="Show everyone side by side" onClick={onShowAll}>
            Show all
          </button>
        )}
        <button
          type="button"
          title={isHidden ? 'Show other participants' : 'Hide other participants'}
          onClick={() => setHidden(!isHidden)}
        >
          {isHidden ? `Show ${count} ${count === 1 ? 'other' : 'others'}` : 'Hide'}
          {!isPhone && (isHidden ? <ChevronDown aria-hidden /> : <ChevronUp aria-hidden />)}
        </button>
      </div>
      {!isHidden && <div className={styles.tiles}>{tiles}</div>}
    </div>
  );
}
