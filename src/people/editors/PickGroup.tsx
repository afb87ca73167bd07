import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { moveByArrows } from '@/core/ui/moveByArrows';

interface PickGroupProps<Value extends string | null> {
  label: string;
  options: readonly { value: Value; name?: string; content: ReactNode; className?: string }[];
  value: string | null;
  /** Also called for the option that is chosen already. */
  onPick: (value: Value) => void;
  className?: string;
}

/**
 * Richly drawn options of which one may be chosen, or none. The arrow keys only move the focus: choosing on the way
 * would take the current option off.
 */
export function PickGroup<Value extends string | null>(props: PickGroupProps<Value>) {
  const { label, options, value, onPick, className } = props;
  const chosen = options.findIndex((option) => option.value === value);

  return (
    <div
      className={className}
      role="radiogroup"
      aria-label={label}
      onKeyDown={(event) => moveByArrows(event, '[role="radio"]', 'any')}
    >
      {options.map((option, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio can neither be taken off nor hold a drawing.
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={index === chosen}
          aria-label={option.name}
          tabIndex={index === Math.max(chosen, 0) ? 0 : -1}
          className={cx(option.className, index === chosen && 'on')}
          onClick={() => onPick(option.value)}
        >
          {option.content}
        </button>
      ))}
    </div>
  );
}
