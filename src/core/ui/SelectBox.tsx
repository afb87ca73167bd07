import { ChevronDown } from 'lucide-react';
import styles from './SelectBox.module.css';

interface SelectBoxProps<Value extends string | number> {
  /** The accessible name, unless a `label` element names the list by its `id`. */
  label?: string;
  id?: string;
  options: readonly (readonly [value: Value, label: string])[];
  value: Value;
  onChange: (value: Value) => void;
  title?: string;
  disabled?: boolean;
  /** What is chosen is done at once. */
  acts?: boolean;
}

/** These would choose in a closed list, and nobody gets past its first entries without doing what they say. */
const CHOOSES = /^(Arrow(Up|Down)|Home|End|Page(Up|Down)|[^ ])$/;

/** A choice from a longer list. */
export function SelectBox<Value extends string | number>({
  label,
  id,
  options,
  value,
  onChange,
  title,
  disabled,
  acts,
}: SelectBoxProps<Value>) {
  return (
    <span className={`input ${styles.box}`}>
      <select
        id={id}
        aria-label={label}
        value={value}
        title={title}
        disabled={disabled}
        onKeyDown={(event) => {
          // In a 3D room, the key after a choice by mouse is for walking.
          if (!acts || event.defaultPrevented || event.ctrlKey || event.metaKey) return;
          if (!CHOOSES.test(event.key)) return;
          event.preventDefault();
          event.currentTarget.showPicker();
        }}
        onChange={(event) => {
          const chosen = options.find(([option]) => String(option) === event.target.value);
          if (chosen) onChange(chosen[0]);
        }}
      >
        {options.map(([option, text]) => (
          <option key={option} value={option}>
            {text}
          </option>
        ))}
      </select>
      <ChevronDown className="s" aria-hidden />
    </span>
  );
}
