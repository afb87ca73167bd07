import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { Button } from '@/core/ui/Button';
import styles from './Question.module.css';

interface QuestionProps {
  /** Its name. */
  label: string;
  sign: ReactNode;
  title: string;
  children: ReactNode;
  /** The answer that changes nothing. It has the focus, and is what Escape means. */
  stay: string;
  onStay: () => void;
  /** The other answers. */
  answers: ReactNode;
}

/** Lies over the editor until it is answered. */
export function Question({ label, sign, title, children, stay, onStay, answers }: QuestionProps) {
  const first = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    const before = document.activeElement;
    first.current?.focus();
    return () => {
      if (before instanceof HTMLElement) before.focus();
    };
  }, []);

  function hearKey(event: KeyboardEvent) {
    // None of them is for the furniture.
    event.stopPropagation();
    if (event.key === 'Escape') onStay();
  }

  return (
    <section className={styles.box} role="alertdialog" aria-label={label} onKeyDown={hearKey}>
      <span className={styles.sign}>{sign}</span>
      <div className="grow">
        <b>{title}</b>
        {children}
        <footer>
          <Button ref={first} onClick={onStay}>
            {stay}
          </Button>
          {answers}
        </footer>
      </div>
    </section>
  );
}
