import { type ReactNode, useEffect, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { useHoldsUnsaved } from '@/core/ui/leaveDialog';
import styles from './InlineForm.module.css';

interface InlineFormProps {
  label: string;
  /** Something in it has been changed. */
  unsaved: boolean;
  onSubmit: () => void;
  onCancel: () => void;
  className?: string;
  children: ReactNode;
}

/** Fields in place of a text: Enter saves, Escape leaves them. */
export function InlineForm({ label, unsaved, onSubmit, onCancel, className, children }: InlineFormProps) {
  const form = useRef<HTMLFormElement>(null);
  useHoldsUnsaved(unsaved);

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing || !form.current?.contains(event.target as Node))
        return;
      event.preventDefault();
      event.stopPropagation();
      onCancel();
    };
    // Ahead of every other listener: Escape would otherwise close the settings as well.
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, [onCancel]);

  return (
    <form
      ref={form}
      aria-label={label}
      className={cx(styles.form, className)}
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
    </form>
  );
}
