import { type RefObject, useCallback } from 'react';
import styles from './TextField.module.css';

interface TextFieldProps {
  ref?: RefObject<HTMLInputElement | null>;
  label: string;
  value: string;
  onChange: (value: string) => void;
  maxLength?: number;
  /** Shows how much of the length is used. */
  counted?: boolean;
  takesFocus?: boolean;
  /** Names the field where others may move it while somebody writes. */
  movesAs?: string;
}

const MAX_NAME_LENGTH = 64;

/** Fields that are being taken out, and where somebody writes in them: others may have moved what they belong to. */
const leaving = new Map<string, [number | null, number | null] | null>();

/** Whoever writes in a field that is moved goes on at the same letter, and whoever writes elsewhere goes on there. */
function useMovingField({ ref, movesAs: key, takesFocus }: TextFieldProps) {
  return useCallback((field: HTMLInputElement) => {
    if (!key) return;
    if (ref) ref.current = field;
    const caret = leaving.get(key);
    if (caret || (takesFocus && !leaving.has(key))) field.focus();
    if (caret) field.setSelectionRange(...caret);
    return () => {
      if (ref) ref.current = null;
      const isWritten = document.activeElement === field;
      leaving.set(key, isWritten ? [field.selectionStart, field.selectionEnd] : null);
      queueMicrotask(() => leaving.delete(key));
    };
  }, []);
}

export function TextField(props: TextFieldProps) {
  const { ref, label, value, onChange, maxLength = MAX_NAME_LENGTH, counted, takesFocus, movesAs } = props;
  const moving = useMovingField(props);
  return (
    <span className="input grow">
      <input
        ref={movesAs ? moving : ref}
        placeholder={label}
        aria-label={label}
        maxLength={maxLength}
        autoComplete="off"
        // biome-ignore lint/a11y/noAutofocus: whoever opened it is about to type.
        autoFocus={takesFocus && !movesAs}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
      {counted && (
        <small className={`num ${styles.count}`} aria-hidden>
          {value.length}/{maxLength}
        </small>
      )}
    </span>
  );
}
