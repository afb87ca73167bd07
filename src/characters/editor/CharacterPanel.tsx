/*
 * Loads the look when it mounts and lays the header, stage, editing column and footer around two
 * shared stores, one for the look and one for the preview stage. Both columns get the same retry:
 * it reloads the look every time, but raises the attempt number given to the stage column only
 * while the stage store reports trouble.
 */
import { type UIEvent, useEffect, useState } from 'react';
import styles from './CharacterPanel.module.css';
import { EditorColumn } from './EditorColumn';
import { EditorFooter } from './EditorFooter';
import { EditorHeader } from './EditorHeader';
import { useLookEdits } from './look/lookEdits';
import { usePreviewStage } from './stage/previewStage';
import { StageColumn } from './stage/StageColumn';

/** Pixels after which somebody is looking through the options. */
const BROWSING_FROM = 24;

/** The settings page on which people dress their 3D character. */
export function CharacterPanel() {
  const load = useLookEdits((state) => state.load);
  const needsNewStage = usePreviewStage(
    (state) => state.stageError !== null || state.isDark || state.isStandIn,
  );
  const [attempt, setAttempt] = useState(0);
  useEffect(() => void load(), [load]);

  const [isBrowsing, setIsBrowsing] = useState(false);
  function followScrolling({ target }: UIEvent<HTMLElement>) {
    const list = target as HTMLElement;
    // Scroll events don't bubble, so the section captures them, and those of other elements are
    // dropped here.
    if (list.role !== 'tabpanel') return;
    // Two limits prevent flicker: at 10 pixels a list not yet browsed stays so, but a browsed one
    // counts until it is back at 0.
    setIsBrowsing((was) => list.scrollTop > (was ? 0 : BROWSING_FROM));
  }

  /** Only for what failed: the rest is in use. */
  function retry() {
    void load();
    if (needsNewStage) setAttempt((count) => count + 1);
  }

  return (
    <section
      className={styles.page}
      aria-label="3D Character"
      data-browsing={isBrowsing || undefined}
      onScrollCapture={followScrolling}
    >
      <EditorHeader />
      <StageColumn attempt={attempt} onRetry={retry} />
      <EditorColumn onRetry={retry} />
      <EditorFooter />
    </section>
  );
}
