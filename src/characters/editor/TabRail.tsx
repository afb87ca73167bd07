import { cx } from '@/core/ui/cx';
import { moveByArrows } from '@/core/ui/moveByArrows';
import styles from './TabRail.module.css';
import type { EditorTab, EditorTabId } from './tabs/editorTabs';

interface TabRailProps {
  tabs: readonly EditorTab[];
  shown: EditorTabId;
  onSelect: (tab: EditorTabId) => void;
  /** The id of the element that shows the tab. */
  panelId: string;
}

export function TabRail({ tabs, shown, onSelect, panelId }: TabRailProps) {
  return (
    <div
      className={styles.rail}
      role="tablist"
      aria-label="Character editor"
      aria-orientation="vertical"
      // It stands upright, and lies in narrow windows.
      onKeyDown={(event) => moveByArrows(event, '[role="tab"]', 'any')}
    >
      {tabs.map(({ id, label, Icon }) => (
        <button
          key={id}
          type="button"
          role="tab"
          id={`${panelId}-${id}`}
          aria-selected={id === shown}
          aria-controls={panelId}
          tabIndex={id === shown ? 0 : -1}
          className={cx(id === shown && styles.on)}
          onClick={() => onSelect(id)}
        >
          <Icon aria-hidden />
          {label}
        </button>
      ))}
    </div>
  );
}
