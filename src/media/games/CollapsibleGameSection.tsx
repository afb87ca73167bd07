/*
 * A titled section that folds and unfolds at a press on its heading. What was folded before is
 * read once, on mounting; from then on the state here leads, and each press is written back under
 * the section's id. The children aren't mounted while it is folded, so they lose any state of
 * their own.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import styles from './CollapsibleGameSection.module.css';
import { keepFolded, readFolded } from './foldedSections';

interface CollapsibleGameSectionProps {
  /** Under which this device remembers whether it is folded. */
  id: string;
  title: string;
  note?: string;
  count?: number;
  /** The accessible name. */
  label: string;
  children: ReactNode;
}

export function CollapsibleGameSection(props: CollapsibleGameSectionProps) {
  const { id, title, note, count, label, children } = props;
  const [isOpen, setIsOpen] = useState(() => !readFolded().includes(id));
  return (
    <section className={styles.section} aria-label={label}>
      <h2>
        <button
          type="button"
          className={styles.head}
          aria-expanded={isOpen}
          onClick={() => {
            setIsOpen(!isOpen);
            // isOpen still has its value from before the press, which is just the new folded
            // state: an open section passes true.
            keepFolded(id, isOpen);
          }}
        >
          <ChevronDown className="s" aria-hidden />
          <b>{title}</b>
          {note && <small>{note}</small>}
          {count !== undefined && <small className="num">{count}</small>}
        </button>
      </h2>
      {isOpen && children}
    </section>
  );
}
