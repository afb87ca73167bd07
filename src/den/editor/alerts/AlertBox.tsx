import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { Button } from '@/core/ui/Button';
import styles from './AlertBox.module.css';

interface AlertBoxProps {
  /** Its name, where the title is not one. */
  label: string;
  sign: ReactNode;
  title: string;
  children: ReactNode;
}

/** Lies over the editor, which can be seen and used on. */
export function AlertBox({ label, sign, title, children }: AlertBoxProps) {
  return (
    <section className={styles.box} aria-label={label} role="status">
      <span className={styles.sign}>{sign}</span>
      <div className="grow">
        <b>{title}</b>
        {children}
      </div>
    </section>
  );
}

interface QuestionProps extends AlertBoxProps {
  /** The answer that changes nothing. It has the focus, and is what Escape means. */
  stay: string;
  onStay: () => void;
  /** The other answers. */
  answers: ReactNode;
}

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
