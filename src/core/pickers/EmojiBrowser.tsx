import { type KeyboardEvent, useState } from 'react';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { SearchField } from '@/core/ui/SearchField';
import { settleGone } from '@/core/ui/settleMoved';
import styles from './EmojiBrowser.module.css';
import { searchEmojis } from './emojis';

const BUTTONS = `.${styles.grid} button`;

interface EmojiBrowserProps {
  columns: number;
  onPick: (emoji: string) => void;
  /** What to say when the query, given as typed, finds nothing. */
  emptyText: (query: string) => string;
  /** Not for what opens with its search box first: see `ReactionPicker`. */
  takesFocus?: boolean;
}

/** The search box and grid that every emoji picker shows. */
export function EmojiBrowser({ columns, onPick, emptyText, takesFocus }: EmojiBrowserProps) {
  const [query, setQuery] = useState('');
  const shown = searchEmojis(query);

  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const [first] = shown;
    if (event.key === 'Enter' && !event.nativeEvent.isComposing && event.target instanceof HTMLInputElement) {
      event.preventDefault();
      if (query.trim() && first) onPick(first.e);
      return;
    }
    // From the search box only the way down leads into the grid; the other arrows move its caret.
    if (event.key === 'ArrowDown' && event.target instanceof HTMLInputElement) {
      event.preventDefault();
      event.currentTarget.querySelector<HTMLElement>(BUTTONS)?.focus();
    } else moveByArrows(event, BUTTONS, 'grid');
  };

  return (
    // It goes with the message it belongs to, which others may delete.
    // biome-ignore lint/a11y/noStaticElementInteractions: the arrows move between the buttons inside.
    <div ref={settleGone} className={styles.browser} onKeyDown={onKeyDown}>
      <SearchField label="Search emoji" value={query} takesFocus={takesFocus} onChange={setQuery} />
      {shown.length === 0 ? (
        <p className={styles.empty} role="status">
          {emptyText(query)}
        </p>
      ) : (
        <div className={styles.scroll}>
          <div className={styles.grid} style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
            {shown.map(({ e, k }, index) => (
              <button key={e} type="button" title={k} tabIndex={index ? -1 : 0} onClick={() => onPick(e)}>
                {e}
              </button>
            ))}
          </div>
        </div>
      )}
    </div>
  );
}
