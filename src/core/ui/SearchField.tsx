import { Search, X } from 'lucide-react';
import type { ComponentProps } from 'react';
import { IconButton } from './IconButton';

interface SearchFieldProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange'> {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** For what was opened in order to search. */
  takesFocus?: boolean;
  /** A button and the Escape key empty it. Not for what Escape closes as a whole. */
  clearable?: boolean;
}

/** Narrows down what stands below it. */
export function SearchField({ label, onChange, takesFocus, clearable, ...input }: SearchFieldProps) {
  const canClear = clearable && input.value !== '';
  return (
    <label className="search">
      <Search className="s" aria-hidden />
      <input
        placeholder={label}
        autoComplete="off"
        spellCheck={false}
        onKeyDown={(event) => {
          if (event.key !== 'Escape' || !canClear) return;
          event.preventDefault();
          event.stopPropagation();
          onChange('');
        }}
        {...input}
        aria-label={label}
        // biome-ignore lint/a11y/noAutofocus: whoever opened it is about to type.
        autoFocus={takesFocus}
        onChange={(event) => onChange(event.target.value)}
      />
      {canClear && (
        <IconButton size="s" label="Clear search" icon={<X className="s" />} onClick={() => onChange('')} />
      )}
    </label>
  );
}
