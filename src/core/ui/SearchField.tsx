import { Search } from 'lucide-react';
import type { ComponentProps } from 'react';

interface SearchFieldProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange'> {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** For what was opened in order to search. */
  takesFocus?: boolean;
}

/** Narrows down what stands below it. */
export function SearchField({ label, onChange, takesFocus, ...input }: SearchFieldProps) {
  return (
    <label className="search">
      <Search className="s" aria-hidden />
      <input
        placeholder={label}
        {...input}
        aria-label={label}
        // biome-ignore lint/a11y/noAutofocus: whoever opened it is about to type.
        autoFocus={takesFocus}
        onChange={(event) => onChange(event.target.value)}
      />
    </label>
  );
}
