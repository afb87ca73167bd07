import { useEffect, useState } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './DenNotice.module.css';

const SHOWN_MS = 3200;

/** A short line over the room. It goes by a timer, because with reduced motion no fade ever ends. */
export function useDenNotice() {
  const [notice, setNotice] = useState<{ text: string; at: number }>();
  useEffect(() => {
    if (!notice) return;
    const timer = setTimeout(() => setNotice(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [notice]);
  return {
    say: (text: string) => setNotice({ text, at: performance.now() }),
    line: notice && (
      <p key={notice.at} className={cx('den-notice', styles.notice)} role="status">
        {notice.text}
      </p>
    ),
  };
}
