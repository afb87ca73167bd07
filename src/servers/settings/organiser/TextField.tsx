import type { Ref } from 'react';
import styles from './TextField.module.css';

interface TextFieldProps {
  ref?: Ref<HTMLInputElement>;
  label: string;
  value: string;
  onChange: (value: string) => void;
  maxLength?: number;
  /** Shows how much of the length is used. */
  counted?: boolean;
  takesFocus?: boolean;
}

const MAX_NAME_LENGTH = 64;

export function TextField(props: TextFieldProps) {
  const { ref, label, value, onChange, maxLength = MAX_NAME_LENGTH, counted, takesFocus } = props;
  return (
    <span className="input grow">
      <input
        ref={ref}
        placeholder={label}
        aria-label={label}
        maxLength={maxLength}
        autoComplete="off"
        // biome-ignore lint/a11y/noAutofocus: whoever opened it is about to type.
        autoFocus={takesFocus}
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
