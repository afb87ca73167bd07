/*
 * Shows how much memory is in use and offers to clear the caches. `useMemoryUse` reads two figures
 * every three seconds, one from the browser and one from the desktop bridge; either may be missing
 * and is then left out. Clearing drops the link previews and, where the bridge has `clearCache`,
 * the cached files too.
 */
import { useEffect, useState } from 'react';
import { clearUnfurlCache } from '@/chat/embeds/linkPreviews';
import { desktopBridge } from '@/core/api/desktopBridge';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { StatusLine } from '../controls/StatusLine';
import { formatMegabytes } from './formatMegabytes';
import styles from './MemorySection.module.css';

const READ_EVERY_MS = 3000;

/** Only some browsers tell a page how much memory its scripts use. */
function scriptHeapBytes(): number | undefined {
  // The cast is needed because TypeScript's own `Performance` type has no `memory`.
  return (performance as Performance & { memory?: { usedJSHeapSize: number } }).memory?.usedJSHeapSize;
}

function useMemoryUse() {
  // Passed uncalled, so React runs it for the first render only and the figure is there from the
  // start.
  const [heap, setHeap] = useState(scriptHeapBytes);
  const [total, setTotal] = useState<number>();

  useEffect(() => {
    let open = true;
    const read = () => {
      setHeap(scriptHeapBytes());
      // The bridge counts in kilobytes, the page in bytes: 2048 becomes 2,097,152. A failed read
      // keeps the last figure.
      desktopBridge()
        ?.performance?.memory?.()
        .then(
          ({ totalKb }) => open && setTotal(totalKb * 1024),
          () => {},
        );
    };
    // The interval first fires after three seconds, so one read is made at once.
    read();
    const timer = setInterval(read, READ_EVERY_MS);
    return () => {
      open = false;
      clearInterval(timer);
    };
  }, []);

  return { heap, total };
}

export function MemorySection() {
  const { heap, total } = useMemoryUse();
  const [done, setDone] = useState('');
  const { busy, error, run } = useAction();
  const clearFiles = desktopBridge()?.performance?.clearCache;

  function clear() {
    setDone('');
    return run(
      async () => {
        // Comes first and needs no bridge, so the previews are gone even when clearing the files
        // fails. In that case `done` stays empty and only the error shows.
        clearUnfurlCache();
        setDone(
          clearFiles
            ? `Cleared ${formatMegabytes(await clearFiles())} of cached files.`
            : 'Cleared cached link previews.',
        );
      },
      () => 'Could not clear the cached files. Try again.',
    );
  }

  return (
    <SettingsCard title="Memory">
      {/* Read out on request only: the figures change every few seconds. */}
      <div className={`num ${styles.figures}`} role="status" aria-live="off">
        {total !== undefined && (
          <span>
            <b>{formatMegabytes(total)}</b> used by Velmora
          </span>
        )}
        {heap !== undefined && (
          <span>
            <b>{formatMegabytes(heap)}</b> used by this window's scripts
          </span>
        )}
        {total === undefined && heap === undefined && 'This browser does not report memory use.'}
      </div>
      <Button busy={busy} onClick={clear}>
        Clear cache
      </Button>
      {done && <StatusLine>{done}</StatusLine>}
      {error && <StatusLine failed>{error}</StatusLine>}
      <SettingsHint>
        Removes {clearFiles && 'cached images and '}link previews. You stay signed in and your settings are
        kept.
      </SettingsHint>
    </SettingsCard>
  );
}
