import type { ReactNode } from 'react';
import { Button } from './Button';
import { cx } from './cx';

interface LoadFailedProps {
  /** What could not be loaded, in one sentence. */
  children: ReactNode;
  onRetry: () => void;
  className?: string;
}

/** Stands where something would be, had it come. Where older content is still shown, an `ErrorNote` above it does. */
export function LoadFailed({ children, onRetry, className }: LoadFailedProps) {
  return (
    <div className={cx('empty load-failed', className)} role="alert">
      <LanternOut />
      <p>{children}</p>
      <div className="row">
        <Button onClick={onRetry}>Retry</Button>
      </div>
    </div>
  );
}

const LanternOut = () => (
  <svg className="art" viewBox="0 0 160 120" aria-hidden="true" fill="none" strokeLinecap="round">
    <ellipse cx="80" cy="108" rx="62" ry="7" fill="var(--shadow-color)" opacity=".25" />
    <path d="M62 34a18 18 0 0 1 36 0" stroke="var(--text-dim)" strokeWidth="4" strokeLinecap="butt" />
    <path d="M54 38h52l-5 12H59zM52 96h56l4 10H48z" fill="#7b5a98" />
    <rect x="60" y="50" width="40" height="46" rx="6" fill="#8f78a8" opacity=".45" />
    <path d="M60 50v46M100 50v46" stroke="#7b5a98" strokeWidth="4" strokeLinecap="butt" />
    <path d="M80 88V76q-5-4 1-8" stroke="var(--text-muted)" strokeWidth="3" />
    <path d="M82 62q-7-7 0-13t0-13" stroke="var(--text-dim)" strokeWidth="2.5" opacity=".7" />
    <path d="M74 96h12v-8H74z" fill="#f0d8c0" />
  </svg>
);
