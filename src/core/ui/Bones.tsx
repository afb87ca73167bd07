import { useEffect, useState } from 'react';
import { cx } from './cx';

/** What arrives sooner needs no placeholder: it would only flicker. */
const SHOW_AFTER_MS = 200;
/** Widths of the two lines of a row, in percent, uneven as real text is. */
const LINE_WIDTHS = [
  [40, 90],
  [22, 72],
  [31, 81],
  [27, 60],
] as const;

interface BonesProps {
  rows?: number;
  /** With a round shape for the person before each row. */
  faces?: boolean;
  label?: string;
  className?: string;
}

/** The shape of a list that is loading. */
export function Bones({ rows = 3, faces = true, label = 'Loading', className }: BonesProps) {
  const [shown, setShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), SHOW_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  if (!shown) return null;
  return (
    <div className={cx('bones', className)} role="status" aria-label={label}>
      {Array.from({ length: rows }, (_, row) => (
        <div className="bones-row" key={row}>
          {faces && <span className="bone" />}
          <span className="bones-lines">
            {LINE_WIDTHS[row % LINE_WIDTHS.length]?.map((width) => (
              <span className="bone" key={width} style={{ width: `${width}%` }} />
            ))}
          </span>
        </div>
      ))}
    </div>
  );
}
