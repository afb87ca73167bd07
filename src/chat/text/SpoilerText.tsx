import { type KeyboardEvent, type ReactNode, type SyntheticEvent, useState } from 'react';
import './richText.css';

/** Hides its content under a bar until it is clicked; it then stays revealed while it is on screen. */
export function SpoilerText({ children }: { children: ReactNode }) {
  const [revealed, setRevealed] = useState(false);
  if (revealed) return <span className="spoiler-text revealed">{children}</span>;

  // The click must reach neither what is hidden (a mention opens a card) nor the message around it.
  const reveal = (event: SyntheticEvent) => {
    event.preventDefault();
    event.stopPropagation();
    setRevealed(true);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter' || event.key === ' ') reveal(event);
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a <button> does not break across lines as text does.
    <span
      className="spoiler-text"
      role="button"
      tabIndex={0}
      title="Spoiler — click to reveal"
      onClickCapture={reveal}
      onKeyDown={onKeyDown}
    >
      <span className="spoiler-text-hidden" inert>
        {children}
      </span>
    </span>
  );
}
