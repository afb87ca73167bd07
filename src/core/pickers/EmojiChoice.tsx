import { type ReactNode, useState } from 'react';
import styles from './EmojiChoice.module.css';
import { EMOJIS } from './emojis';

interface EmojiChoiceProps {
  label?: string;
  /** What stands for the choice so far. */
  shown: string;
  /** How many of the usual emojis can be chosen. */
  count: number;
  onChoose: (emoji: string) => void;
  /** What stands beside the button. */
  children: ReactNode;
}

/** One emoji for something that a form describes: a button, and below its row the emojis that it opens. */
export function EmojiChoice({ label = 'Pick an emoji', shown, count, onChoose, children }: EmojiChoiceProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <div className="wrap">
        <button
          type="button"
          className={styles.button}
          title="Pick an emoji"
          aria-label={label}
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
        >
          {shown}
        </button>
        {children}
      </div>
      {isOpen && (
        <div className={styles.offered}>
          {EMOJIS.slice(0, count).map(({ e, k }) => (
            <button
              key={e}
              type="button"
              aria-label={k}
              onClick={() => {
                onChoose(e);
                setOpen(false);
              }}
            >
              {e}
            </button>
          ))}
        </div>
      )}
    </>
  );
}
