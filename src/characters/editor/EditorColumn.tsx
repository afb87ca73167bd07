import { useEffect, useId } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { FigureFamily } from '@/core/wire/characters';
import styles from './EditorColumn.module.css';
import { useLookEdits } from './look/lookEdits';
import { TabRail } from './TabRail';
import { type EditorTab, editorTabs } from './tabs/editorTabs';
import { useTabState } from './tabs/tabState';

/** Everything that changes the look, or why there is nothing to change yet. */
export function EditorColumn({ onRetry }: { onRetry: () => void }) {
  const family = useLookEdits((state) => state.working?.family);
  const loadError = useLookEdits((state) => state.loadError);
  if (family) return <EditorTabs family={family} />;
  return (
    <div className={styles.nothing}>
      {loadError ? (
        <ErrorNote onRetry={onRetry} retryLabel="Retry loading">
          {loadError}
        </ErrorNote>
      ) : (
        <p role="status">Loading your saved character...</p>
      )}
    </div>
  );
}

function EditorTabs({ family }: { family: FigureFamily }) {
  const wanted = useTabState((state) => state.tab);
  const selectTab = useTabState((state) => state.selectTab);
  const panelId = useId();
  const tabs = editorTabs(family);
  // One that this family lacks is remembered for when the family comes back that has it.
  const shown = tabs.find((tab) => tab.id === wanted) ?? tabs[0];
  if (!shown) return null;
  return (
    <>
      <TabRail tabs={tabs} shown={shown.id} onSelect={selectTab} panelId={panelId} />
      <div
        // Each tab begins at its top; another figure leaves it where it was.
        key={shown.id}
        className={styles.panel}
        role="tabpanel"
        id={panelId}
        aria-labelledby={`${panelId}-${shown.id}`}
      >
        <TabPanel key={family} tab={shown} />
      </div>
    </>
  );
}

function TabPanel({ tab: { Panel } }: { tab: EditorTab }) {
  const saving = useLookEdits((state) => state.saving);
  const tryOn = useLookEdits((state) => state.tryOn);
  // A card that goes away under the pointer never says that the pointer has left it.
  useEffect(() => () => tryOn(null), [tryOn]);
  return (
    // What comes or goes directly in a fieldset ends the drag of a slider in it.
    <fieldset className={styles.fields} disabled={saving}>
      <div className={styles.options}>
        <Panel />
      </div>
    </fieldset>
  );
}
