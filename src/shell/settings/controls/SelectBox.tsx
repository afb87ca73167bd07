/*
 * Wraps a native select so that callers keep their own typed values: pairs of value and label come
 * in, and the chosen pair's value goes out through `onChange`.
 */
import { ChevronDown } from 'lucide-react';

interface SelectBoxProps<Value extends string | number> {
  label: string;
  options: readonly (readonly [value: Value, label: string])[];
  value: Value;
  onChange: (value: Value) => void;
}

/** A choice from a longer list. */
export function SelectBox<Value extends string | number>({
  label,
  options,
  value,
  onChange,
}: SelectBoxProps<Value>) {
  return (
    <span className="input settings-select">
      <select
        aria-label={label}
        value={value}
        onChange={(event) => {
          // The DOM hands back a string, so the option is looked up by its text form: "5" finds
          // the numeric option 5, and `onChange` gets the number.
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
