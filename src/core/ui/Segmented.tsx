import type { ReactNode } from 'react';
import { cx } from './cx';
import { moveByArrows } from './moveByArrows';

interface SegmentedProps<Value extends string | number> {
  /** The accessible name, unless the element with the id `labelledBy` gives it. */
  label?: string;
  labelledBy?: string;
  options: readonly {
    value: Value;
    label: ReactNode;
    count?: number | string;
    /** The accessible name, where the label and its count do not say enough. */
    name?: string;
  }[];
  value: Value;
  /** Called for every press, also on the chosen option. */
  onChange: (value: Value) => void;
  /** Called with the option that the pointer comes to, and with null when it leaves. */
  onPoint?: (value: Value | null) => void;
  /** Spreads the options over the full width. */
  fill?: boolean;
  className?: string;
}

/** A choice between a few options, all in view. */
export function Segmented<Value extends string | number>(props: SegmentedProps<Value>) {
  const { label, labelledBy, options, value, onChange, onPoint, fill, className } = props;
  const chosen = options.findIndex((option) => option.value === value);

  return (
    <div
      className={cx('seg', fill && 'fill', className)}
      role="radiogroup"
      aria-label={label}
      aria-labelledby={labelledBy}
      onKeyDown={(event) => moveByArrows(event, '[role="radio"]', 'any')?.click()}
    >
      {options.map((option, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio cannot hold the styled content
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={index === chosen}
          aria-label={option.name}
          tabIndex={index === Math.max(chosen, 0) ? 0 : -1}
          className={cx(index === chosen && 'on')}
          onClick={() => onChange(option.value)}
          onPointerEnter={({ pointerType }) => pointerType !== 'touch' && onPoint?.(option.value)}
          onPointerLeave={() => onPoint?.(null)}
        >
          {option.label}
          {option.count !== undefined && <span className="num">{option.count}</span>}
        </button>
      ))}
    </div>
  );
}
