/*
 * Draws a row of filter buttons: one for everything, then one for each kind of free game that has
 * an entry in `tabs`. It keeps no state; a press reports the key, and the parent's `filter`
 * decides which is marked.
 */
import { cx } from '@/core/ui/cx';
import styles from './DealTabs.module.css';
import { type DealFilter, type dealTabs, FREE_GAME_KINDS } from './dealKinds';

interface DealTabsProps {
  tabs: ReturnType<typeof dealTabs>;
  filter: DealFilter;
  onChange: (filter: DealFilter) => void;
}

/** Sorts the posts of a deals channel. */
export function DealTabs({ tabs, filter, onChange }: DealTabsProps) {
  const tab = (key: DealFilter, content: React.ReactNode) => (
    <button
      type="button"
      key={key}
      role="tab"
      aria-selected={filter === key}
      className={cx('chip', filter === key && 'active on')}
      onClick={() => onChange(key)}
    >
      {content}
    </button>
  );
  return (
    <div className={styles.tabs} role="tablist" aria-label="Kinds of deals">
      {tab('all', 'All')}
      {FREE_GAME_KINDS.map(({ key }) => {
        // `FREE_GAME_KINDS` sets the order. A kind without an entry gives undefined, which React
        // leaves out.
        const found = tabs.find((one) => one.key === key);
        return found && tab(key, `${found.emoji} ${found.label} ${found.count}`);
      })}
    </div>
  );
}
