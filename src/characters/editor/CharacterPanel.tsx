import { useEffect, useState } from 'react';
import styles from './CharacterPanel.module.css';
import { EditorColumn } from './EditorColumn';
import { EditorFooter } from './EditorFooter';
import { EditorHeader } from './EditorHeader';
import { useLookEdits } from './look/lookEdits';
import { usePreviewStage } from './stage/previewStage';
import { StageColumn } from './stage/StageColumn';

/** The settings page on which people dress their 3D character. */
export function CharacterPanel() {
  const load = useLookEdits((state) => state.load);
  const hasNoStage = usePreviewStage((state) => state.stageError !== null || state.isDark);
  const [attempt, setAttempt] = useState(0);
  useEffect(() => void load(), [load]);

  /** Only for what failed: the rest is in use. */
  function retry() {
    void load();
    if (hasNoStage) setAttempt((count) => count + 1);
  }

  return (
    <section className={styles.page} aria-label="3D Character">
      <EditorHeader />
      <StageColumn attempt={attempt} onRetry={retry} />
      <EditorColumn onRetry={retry} />
      <EditorFooter />
    </section>
  );
}
