import { type KeyboardEvent, useState } from 'react';
import { SearchField } from '@/core/ui/SearchField';
import { searchEmojis } from './emojis';
import './emoji.css';

interface EmojiBrowserProps {
  columns: number;
  onPick: (emoji: string) => void;
  /** What to say when the query, given as typed, finds nothing. */
  emptyText: (query: string) => string;
}

/** The search box and grid that every emoji picker shows. */
export function EmojiBrowser({ columns, onPick, emptyText }: EmojiBrowserProps) {
  const [query, setQuery] = useState('');
  const shown = searchEmojis(query);

  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const [first] = shown;
    if (event.key === 'Enter' && !event.nativeEvent.isComposing && event.target instanceof HTMLInputElement) {
      event.preventDefault();
      if (query.trim() && first) onPick(first.e);
      return;
    }
    const buttons = [...event.currentTarget.querySelectorAll<HTMLElement>('.emoji-grid button')];
    const at = buttons.indexOf(event.target as HTMLElement);
    const step = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns }[event.key];
    // From the search box only the way down leads into the grid; the other arrows move its caret.
    const next = at < 0 ? (event.key === 'ArrowDown' ? 0 : -1) : step ? at + step : -1;
    if (!buttons[next]) return;
    event.preventDefault();
    buttons[next].focus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the arrows move between the buttons inside.
    <div className="emoji-browser" onKeyDown={onKeyDown}>
      <SearchField label="Search emoji" value={query} takesFocus onChange={setQuery} />
      {shown.length === 0 ? (
        <p className="emoji-browser-empty" role="status">
          {emptyText(query)}
        </p>
      ) : (
        <div className="emoji-browser-scroll">
          <div className="emoji-grid" style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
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
