import { RotateCw } from 'lucide-react';
import { type CSSProperties, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { Bones } from '@/core/ui/Bones';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import styles from './HubCard.module.css';

const SEEN_SHARE = 0.12;

/** The entrance is for the first visit: whoever comes back from a conversation finds everything in its place. */
let hasEntered = false;

/** Whether the element has come into view; it stays so. */
function useSeen() {
  const element = useRef<HTMLElement>(null);
  const [enters] = useState(!hasEntered);
  const [isSeen, setSeen] = useState(hasEntered || typeof IntersectionObserver === 'undefined');
  useEffect(
    () => () => {
      hasEntered = true;
    },
    [],
  );
  useEffect(() => {
    if (isSeen || !element.current) return;
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setSeen(true), {
      threshold: SEEN_SHARE,
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [isSeen]);
  return { element, isSeen, enters };
}

interface HubCardProps {
  title: string;
  count?: number;
  /** With a light beside the title: this is happening now. */
  live?: boolean;
  /** In the upper row, which is a little lower. */
  upper?: boolean;
  /** Its turn in the entrance of the page. */
  index: number;
  /** What is shown may be out of date, because the last attempt to renew it failed. */
  onRetry?: () => void;
  className?: string;
  children: ReactNode;
}

/** One subject of the hub. Its height is fixed, so that nothing moves when data arrives. */
export function HubCard({ title, count, live, upper, index, onRetry, className, children }: HubCardProps) {
  const { element, isSeen, enters } = useSeen();
  const titleId = useId();
  return (
    <section
      ref={element}
      className={cx(
        'card2',
        styles.card,
        upper && styles.upper,
        isSeen && styles.seen,
        enters && styles.enters,
        className,
      )}
      style={{ '--i': index } as CSSProperties}
      aria-labelledby={titleId}
    >
      <header>
        {live && <i className="pulse" />}
        <h3 id={titleId}>{title}</h3>
        {onRetry && (
          <span className={styles.stale} role="status">
            Could not refresh
            <IconButton size="s" label={`Try again: ${title}`} icon={<RotateCw />} onClick={onRetry} />
          </span>
        )}
        {!!count && <span className="num">{count}</span>}
      </header>
      {children}
    </section>
  );
}

/** Rows that scroll within their card. */
export const HubRows = ({ children }: { children: ReactNode }) => (
  <ul ref={settleMoved} className={styles.rows}>
    {children}
  </ul>
);

/** As tall as the rows to come. */
export const HubSkeleton = ({ rows }: { rows: number }) => <Bones rows={rows} className={styles.bones} />;

interface HubEmptyStateProps {
  emoji: string;
  text: string;
  /** The next step. */
  children?: ReactNode;
}

export function HubEmptyState({ emoji, text, children }: HubEmptyStateProps) {
  return (
    <div className={styles.empty}>
      <i aria-hidden>{emoji}</i>
      <p>{text}</p>
      {children}
    </div>
  );
}
