/*
 * Shows how full the storage is. The page loads the status and shows a note with a retry, a
 * loading line or the usage, depending on how that went; the figures come from the status as they
 * are, and only the bar is capped.
 */
import { TriangleAlert } from 'lucide-react';
import { api } from '@/core/api/api';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { StorageStatus } from '@/core/wire/admin';
import { formatStorageSize } from './formatStorageSize';
import styles from './StoragePage.module.css';

/**
 * Keyed by the status level, which also names the CSS class. A level that is not listed here gets
 * neither text nor colouring.
 */
const WARNINGS: Readonly<Record<string, string>> = {
  warn: 'Storage is filling up.',
  critical: 'Storage almost full.',
};

export function StoragePage() {
  const storage = useLoaded(api.storageStatus);
  return (
    <SettingsCard title="Storage">
      {storage.state === 'ready' && <Usage {...storage.value} />}
      {storage.state === 'failed' && <ErrorNote onRetry={storage.reload}>{storage.error}</ErrorNote>}
      {storage.state === 'loading' && (
        <p className="dim" role="status">
          Checking storage usage…
        </p>
      )}
    </SettingsCard>
  );
}

/**
 * `percent` is not worked out from the two sizes. At 104, the text says 104% while the bar and its
 * `aria-valuenow` stop at 100, the default maximum of a progressbar.
 */
function Usage({ usedBytes, maxBytes, percent, level, fileCount }: StorageStatus) {
  const warning = WARNINGS[level];
  return (
    <div className={cx(styles.usage, warning && styles[level])}>
      <div className={styles.head}>
        <p>
          <b className="num">{formatStorageSize(usedBytes)}</b> of {formatStorageSize(maxBytes)} used
        </p>
        <strong className="num">{percent}%</strong>
      </div>
      <div
        className={styles.meter}
        role="progressbar"
        aria-label="Storage"
        aria-valuenow={Math.min(percent, 100)}
      >
        <i style={{ width: `${Math.min(percent, 100)}%` }} />
      </div>
      <p className={styles.foot}>
        <span className="num">{fileCount.toLocaleString()} files stored</span>
        {warning && (
          <strong>
            <TriangleAlert className="s" aria-hidden />
            {warning}
          </strong>
        )}
      </p>
    </div>
  );
}
