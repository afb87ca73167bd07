import { useEffect, useRef } from 'react';
import { useAutoGrowTextarea } from '@/chat/text/useAutoGrowTextarea';
import { isOwnDoing } from '@/core/ui/settleMoved';
import { isComposingText } from '../isComposingText';
import type { MessageEdit } from '../useMessageEdits';
import styles from './EditBox.module.css';

interface EditBoxProps {
  edit: MessageEdit;
  onChange: (text: string) => void;
  onSave: () => void;
  onCancel: () => void;
}

/** The text of a message while its author changes it. */
export function EditBox({ edit, onChange, onSave, onCancel }: EditBoxProps) {
  const input = useRef<HTMLTextAreaElement>(null);
  const isRefused = useRef(edit.error !== undefined);
  const isNew = useRef(edit.text === edit.original || isRefused.current);
  useAutoGrowTextarea(input, edit.text);
  useEffect(() => {
    const { current } = input;
    // A half-written edit may only have been scrolled back to.
    if (!isNew.current) return;
    // A menu that closes gives the focus back to its button first.
    const frame = requestAnimationFrame(() => {
      // A refused edit comes back while its writer may be at work on the next message, or about to begin one.
      const { activeElement } = document;
      const isLate = isRefused.current && !isOwnDoing();
      if (activeElement instanceof HTMLTextAreaElement && (activeElement.value || isLate)) return;
      current?.focus({ preventScroll: true });
      current?.setSelectionRange(current.value.length, current.value.length);
    });
    return () => cancelAnimationFrame(frame);
  }, []);

  return (
    <div className={styles.box}>
      <textarea
        ref={input}
        className="input"
        dir="auto"
        rows={1}
        aria-label="Edit message"
        value={edit.text}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={(event) => {
          if (isComposingText(event)) return;
          if (event.key === 'Escape') {
            event.stopPropagation();
            onCancel();
          }
          if (event.key !== 'Enter' || event.shiftKey) return;
          event.preventDefault();
          onSave();
        }}
      />
      {edit.error && (
        <p className={styles.error} role="alert">
          {edit.error}
        </p>
      )}
      <small>
        enter to save •{' '}
        <button type="button" onClick={onCancel}>
          esc to cancel
        </button>
      </small>
    </div>
  );
}
