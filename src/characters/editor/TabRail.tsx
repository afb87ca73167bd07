/*
 * Draws the tabs as a tablist with a single tab stop, the shown tab, and leaves the arrow keys to
 * `moveByArrows`. The parent owns the selection: a click reports an id through `onSelect`, and the
 * result comes back as `shown`. Button ids join `panelId` and the tab's id, which the panel in
 * `EditorColumn` relies on for its label.
 */
import { useLayoutEffect, useRef } from 'react';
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
  const rail = useRef<HTMLDivElement>(null);
  // Starts as the shown tab, so the first run of the effect never takes the focus.
  const last = useRef(shown);
  // By now the DOM has the new `aria-selected`, so the query finds the new tab. Focus moves only
  // if it had fallen back to the body, never away from an element that still holds it.
  useLayoutEffect(() => {
    const isOther = last.current !== shown;
    last.current = shown;
    // What was chosen on the tab before led here, and went with it.
    if (isOther && document.activeElement === document.body)
      rail.current?.querySelector<HTMLElement>('[aria-selected="true"]')?.focus();
  }, [shown]);

  return (
    <div
      ref={rail}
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
