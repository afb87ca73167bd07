/*
 * Shows the media items as a row of buttons and reports the position of the one pressed. It keeps
 * no choice of its own: the parent passes the current position, and the strip marks that button
 * and scrolls it into view when the position changes.
 */
import { Play } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import styles from './GameMediaStrip.module.css';
import type { GameMediaItem } from './gameMedia';

interface GameMediaStripProps {
  items: readonly GameMediaItem[];
  labelOf: (item: GameMediaItem) => string;
  onPick: (position: number) => void;
  /** The one that is shown large. */
  current?: number;
  className?: string;
}

/** Trailers and pictures side by side, in small. */
export function GameMediaStrip({ items, labelOf, onPick, current, className }: GameMediaStripProps) {
  const marked = useRef<HTMLButtonElement>(null);
  // Effects run after the refs are set, so the ref already points at the newly marked button here.
  // "Nearest" scrolls no further than needed, and the second ?. covers environments without
  // scrollIntoView.
  useEffect(() => {
    marked.current?.scrollIntoView?.({ block: 'nearest', inline: 'nearest' });
  }, [current]);

  return (
    <div className={cx(styles.strip, className)}>
      {items.map((item, position) => {
        // A trailer's thumbnail may be null, and its button then shows just the play sign.
        const picture = item.kind === 'trailer' ? item.thumbnail : item.url;
        // Without a current position this is false for each item, so nothing is marked and the
        // effect has nothing to scroll to.
        const isCurrent = position === current;
        return (
          <button
            key={position}
            ref={isCurrent ? marked : undefined}
            type="button"
            aria-label={labelOf(item)}
            aria-current={isCurrent || undefined}
            title={item.kind === 'trailer' ? item.name : undefined}
            onClick={() => onPick(position)}
          >
            {picture && <img src={mediaUrl(picture)} alt="" loading="lazy" draggable={false} />}
            {item.kind === 'trailer' && (
              <i>
                <Play className="s" fill="currentColor" aria-hidden />
              </i>
            )}
          </button>
        );
      })}
    </div>
  );
}
